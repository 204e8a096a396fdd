/*
 * Collects the type and expiry date of an ID and leaves them in the job service for the signature
 * page. The constructor empties that slot, and onCompleted fills it only after the form has
 * passed, just before it opens the next page. The latest birthday to accept is worked out once,
 * when the page opens, and kept in parts and as text.
 */
import { ChangeDetectionStrategy, Component, ElementRef } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { format } from 'date-fns';
import { VerificationDocTypes } from '@core/models/reference-tables';
import { JobService } from '@core/services/jobs/job.service';
import { AcceptRowComponent } from '@shared/accept-row/accept-row.component';
import { checkForm } from '@shared/field-warning/field-warning';
import { HDataTimeModalComponent } from '@shared/h-data-time-modal/h-data-time-modal.component';
import { HDatePickerComponent } from '@shared/h-date-picker/h-date-picker.component';
import { HInputComponent } from '@shared/h-input/h-input.component';
import { PageFrame } from '@shared/page-frame';
import { PyloBtnChatComponent } from '../pylo-btn-chat/pylo-btn-chat.component';
import { RoutePlace } from '../route-place';
import { StopPage } from '../stop-page';

const ADULT_AGE = 21;

/** The first step of a delivery: the driver looks at the recipient's ID. The signature page sends what is entered. */
@Component({
  selector: 'pylo-success-wp-step1-page',
  templateUrl: './pylo-success-wp-step1-page.component.html',
  styleUrl: './pylo-success-wp-step1-page.component.scss',
  host: { class: 'scenery has-chat' },
  imports: [
    PageFrame,
    FormsModule,
    AcceptRowComponent,
    HDataTimeModalComponent,
    HDatePickerComponent,
    HInputComponent,
    PyloBtnChatComponent,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class PyloSuccessWpStep1PageComponent extends StopPage {
  readonly titlePage = 'Verification';
  dateThatIdentificationExpires: Date | null = null;
  iDDocValue?: string;
  isOpenIdCard = false;
  hasAcceptedCheckCard = false;

  /**
   * The moment of opening, time of day included. The expiry date is compared with it, and the
   * fields below derive from it, so it has to stand before them.
   */
  private readonly minDateId = new Date();
  private readonly minAcceptDateM = lastAdultBirthday(this.minDateId);
  /**
   * getMonth counts from 0: March comes as 2 and is kept as 3.
   */
  protected readonly minAcceptMonthM = this.minAcceptDateM.getMonth() + 1;
  protected readonly minAcceptDayM = this.minAcceptDateM.getDate();
  protected readonly minAcceptYearM = this.minAcceptDateM.getFullYear();
  /**
   * The birthday limit in words, not the present day.
   */
  protected readonly stringNowDate = format(this.minAcceptDateM, 'EEEE MMMM d yyyy');
  /**
   * These names are also the keys by which onCompleted finds the id, so the picked value has to be
   * one of them.
   */
  protected readonly docTypes = Object.keys(VerificationDocTypes);
  protected readonly place = new RoutePlace();

  constructor(
    private readonly jobService: JobService,
    private readonly element: ElementRef<HTMLElement>,
  ) {
    super();
    // An ID check left from an earlier visit must not count for this one. While the slot is empty,
    // the signature page sends nothing.
    jobService.pyloTmpConfirmDelivery = null;
  }

  get iDDocText(): string {
    return this.iDDocValue ?? 'Select ID type';
  }

  onOpenGender(): void {
    this.app.hideKeyboard();
    this.isOpenIdCard = true;
  }

  onDatePickerDoneGender({ value }: { value: string }): void {
    this.iDDocValue = value;
    this.isOpenIdCard = false;
  }

  onDatePickerCloseGender(): void {
    this.isOpenIdCard = false;
  }

  onCompleted(): void {
    this.app.hideKeyboard();
    const { dateThatIdentificationExpires: expiry, iDDocValue: type } = this;
    // The two rules for the expiry date exclude each other: the first fails only without a date,
    // the second only with one.
    const isChecked = checkForm(
      this.element.nativeElement,
      [
        { at: 'expiry', fails: !expiry, text: 'Please select identification expiry date' },
        { at: 'expiry', fails: !!expiry && expiry < this.minDateId, text: 'This identification date has been expired' },
        { at: 'type', fails: !type, text: 'Please select ID type' },
        { at: 'checked', fails: !this.hasAcceptedCheckCard, text: 'Please check identification', yellow: true },
      ],
      60,
    );
    // A passed form already implies both values, but the compiler can't see that; the test narrows
    // their types for the lines below.
    if (!isChecked || !expiry || !type) return;
    this.jobService.pyloTmpConfirmDelivery = {
      verificationDocExpiry: expiry,
      verificationDocTypeId: VerificationDocTypes[type],
    };
    // Has to follow the assignment, because the signature page reads the ID check as soon as it
    // starts.
    void this.place.open('driver-pylo-sigh-comfirm-scheduled-customer-modal');
  }

  tabMessageBox(): void {
    void this.place.openChat();
  }
}

/** Both steps back are taken at once: one after the other they end a day too early on 29 February. */
function lastAdultBirthday(today: Date): Date {
  // On 15 March this gives 14 March, 21 years back. On 1 January the day becomes 0, which Date
  // turns into 31 December of the year before that.
  return new Date(today.getFullYear() - ADULT_AGE, today.getMonth(), today.getDate() - 1);
}
