/*
 * Shows the welcome disclosure, asks for a middle name where one is needed, and then opens the
 * consents page in the same mode. The boxes belong to the form in DriverService, while the typed
 * name stays here until the driver goes on. Going on first checks the form, the name and the
 * boxes, then saves a changed name, and only then navigates.
 */
import { ChangeDetectionStrategy, Component, ElementRef } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { take } from 'rxjs';
import type { ConsentCheckbox, Disclosure } from '@core/services/drivers/consent-form';
import { DriverService } from '@core/services/drivers/driver.service';
import { SessionService } from '@core/services/session/session.service';
import { UserService } from '@core/services/session/user.service';
import { AppService } from '@core/services/ui/app.service';
import { PageContext } from '@platform/page-stack';
import { checkForm } from '@shared/field-warning/field-warning';
import { hideLoaderOnEntry } from '@shared/hide-loader-on-entry';
import { OutsideHtmlComponent } from '@shared/outside-html/outside-html.component';
import { PageFrame } from '@shared/page-frame';
import { ConsentChain } from '../consent-chain';
import { ConsentRowComponent } from '../consent-row/consent-row.component';

/** The form's welcome disclosure, with the driver's middle name or the tick that there is none. */
@Component({
  selector: 'terms-welcome-v2-page',
  templateUrl: './terms-welcome-v2-page.component.html',
  styleUrl: './terms-welcome-v2-page.component.scss',
  host: { class: 'scenery' },
  imports: [PageFrame, ConsentRowComponent, OutsideHtmlComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class TermsWelcomeV2PageComponent {
  readonly titlePage = 'WELCOME';
  readonly firstName = this.sessionService.currentUser?.firstName;
  readonly lastName = this.sessionService.currentUser?.lastName;
  /**
   * The empty text lets a missing name fail the check below in the same way as a cleared field.
   */
  middleName = this.sessionService.currentUser?.middleName ?? '';

  private readonly chain = new ConsentChain();

  constructor(
    private readonly element: ElementRef<HTMLElement>,
    private readonly page: PageContext,
    private readonly appService: AppService,
    private readonly driverService: DriverService,
    private readonly sessionService: SessionService,
    private readonly userService: UserService,
  ) {
    hideLoaderOnEntry();
    // Checks on the first entry only, so coming back to this page does not ask for the form again;
    // a tap on next still does if none is held.
    page.entered.pipe(take(1), takeUntilDestroyed()).subscribe(() => this.chain.checkFormIsHeld());
  }

  get termHtml(): string | undefined {
    return this.welcome?.copy_html;
  }

  get checkBoxsText(): ConsentCheckbox[] {
    return this.welcome?.checkboxes ?? [];
  }

  /**
   * Undefined when the form has no such box, which needsMiddleName treats as no name needed.
   */
  get noMiddleName(): ConsentCheckbox | undefined {
    return this.checkBoxsText.find(({ nameValue }) => nameValue === 'no_middle_name');
  }

  async onGoNext(): Promise<void> {
    // The checks stop at the first that fails, so a missing name is pointed at before an open box.
    if (!this.chain.checkFormIsHeld() || this.warningMiddleName() || this.warningChekbox()) return;
    await this.chain.once(async () => {
      // Awaited before moving on, so a save that fails keeps the driver on this page.
      if (this.needsMiddleName) await this.saveMiddleName();
      // The driver may have left while the name was being saved; the chain must not then open a
      // page over another.
      if (this.page.inView) await this.chain.goOn('terms-v2');
    });
  }

  /** Points at the field if a name is missing there, and tells whether it is. */
  warningMiddleName(): boolean {
    const fails = this.needsMiddleName && !this.middleName;
    const text = 'Please enter middle name or checking this box';
    return !checkForm(this.element.nativeElement, [{ at: 'middleName', fails, text }]);
  }

  /** Points at the first mandatory box that is open, and tells whether there is one. */
  warningChekbox(): boolean {
    const checks = this.checkBoxsText.map(({ mandatory, value }, index) => ({
      at: `box-${index}`,
      fails: mandatory && !value,
      text: 'You must accept Terms of Use to continue',
    }));
    return !checkForm(this.element.nativeElement, checks);
  }

  goPrev(): void {
    this.appService.goBack();
  }

  private get needsMiddleName(): boolean {
    // Strictly false: the box has to exist and be open. With a tick, or without the box, the name
    // is neither required nor sent.
    return this.noMiddleName?.value === false;
  }

  private get welcome(): Disclosure | undefined {
    // Looked up at each read, so the getters above follow the form as soon as it is held.
    return this.driverService.turnGetFormData?.disclosures[this.driverService.getTurnFormByKey('welcome')];
  }

  private async saveMiddleName(): Promise<void> {
    const { firstName, middleName, lastName, landline, email, phone } = this.sessionService.currentUser!;
    // An unchanged name costs no request.
    if (this.middleName === middleName) return;
    // The other profile fields go along with their current values, and just the middle name comes
    // from this page.
    await this.userService.updateProfile({ firstName, landline, lastName, email, phone, middleName: this.middleName });
    // Runs after the update has finished, so that the reload can bring back the new name.
    await this.userService.reloadProfile();
  }
}
