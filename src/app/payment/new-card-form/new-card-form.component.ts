/*
 * Holds the details of a new card in a reactive form whose controls match the keys of
 * `NewCardDetails`, so that a card typed earlier can be put back as it is. Each change of the
 * number looks up the brand, which in turn limits the length of the security code. The expiry
 * isn't typed: a month picker answers with month and year, and these fill three controls at once.
 */
import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  type AbstractControl,
  NonNullableFormBuilder,
  ReactiveFormsModule,
  type ValidationErrors,
  Validators,
} from '@angular/forms';
import { type NewCardDetails, PaymentService } from '@core/services/money/payment.service';
import { SessionService } from '@core/services/session/session.service';
import { AppService } from '@core/services/ui/app.service';
import { HButtonComponent } from '@shared/h-button/h-button.component';
import { HCheckBoxComponent } from '@shared/h-check-box/h-check-box.component';
import { HDataTimeModalComponent, type MonthAnswer } from '@shared/h-data-time-modal/h-data-time-modal.component';
import { HInputComponent } from '@shared/h-input/h-input.component';
import {
  type CardData,
  HCardNumberMaskedTextFieldComponent,
} from '../h-card-number-masked-text-field/h-card-number-masked-text-field.component';

/**
 * Looks for a space as the sign of a first and a last name: 'Ann Lee' passes, 'Ann' doesn't.
 */
function validateNameOnCard({ value }: AbstractControl<string>): ValidationErrors | null {
  return value.includes(' ') ? null : { payCcNameOnCardValidator: true };
}

/** It shows no error texts: its button stays grey until all is filled in. */
@Component({
  selector: 'new-card-form',
  templateUrl: './new-card-form.component.html',
  styleUrl: './new-card-form.component.scss',
  imports: [
    ReactiveFormsModule,
    HButtonComponent,
    HCardNumberMaskedTextFieldComponent,
    HCheckBoxComponent,
    HDataTimeModalComponent,
    HInputComponent,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class NewCardFormComponent {
  @Input({ required: true }) label = '';
  /**
   * Null leaves the form alone, with the user's name filled in. `setValue` throws if a control has
   * no value in `details`, so a new control needs a key there as well. It also sets off
   * `valueChanges`, which finds the brand of the restored number.
   */
  @Input() set details(details: NewCardDetails | null) {
    if (details) this.form.setValue(details);
  }
  @Output() readonly confirmed = new EventEmitter<NewCardDetails>();

  /**
   * The length limits accept 15 or 16 characters. The three expiry controls are required one by
   * one, though `onDoneDataTimeModal` fills them together.
   */
  readonly form = this.builder.group({
    pay_cc_name_on_card: [this.userName, [Validators.required, validateNameOnCard]],
    pay_cc_number: ['', [Validators.required, Validators.minLength(15), Validators.maxLength(16)]],
    pay_cc_exp_month_year: ['', Validators.required],
    pay_cc_exp_month: ['', Validators.required],
    pay_cc_exp_year: ['', Validators.required],
    pay_cvv: ['', Validators.required],
    save_the_card: true,
  });
  /** A brand without an icon counts as none. */
  cardData: CardData | null = null;
  isOpenPayCcExpMonthYear = false;

  constructor(
    private readonly builder: NonNullableFormBuilder,
    private readonly appService: AppService,
    paymentService: PaymentService,
    private readonly sessionService: SessionService,
  ) {
    // Subscribed in the constructor because `takeUntilDestroyed` without an argument needs an
    // injection context.
    this.form.controls.pay_cc_number.valueChanges.pipe(takeUntilDestroyed()).subscribe((number) => {
      const brand = paymentService.getTypePaymentCard(number);
      this.cardData = brand?.icon ? brand : null;
    });
  }

  /**
   * Without a known brand the answer is 4, so that a four-digit code isn't cut short.
   */
  get getPayCvvMaxLength(): number {
    return this.cardData?.card.cvcLength === 3 ? 3 : 4;
  }

  private get userName(): string {
    const user = this.sessionService.currentUser;
    return `${user?.firstName ?? ''} ${user?.lastName ?? ''}`;
  }

  onOpenPayCcExpMonthYear(): void {
    this.appService.hideKeyboard();
    this.isOpenPayCcExpMonthYear = true;
  }

  /**
   * '04' and '2031' give '04/2031' for the combined control and are also kept apart, as the
   * payment body needs them. `patchValue` leaves the other controls as they are.
   */
  onDoneDataTimeModal({ month, year }: MonthAnswer): void {
    this.isOpenPayCcExpMonthYear = false;
    this.form.patchValue({ pay_cc_exp_month_year: `${month}/${year}`, pay_cc_exp_month: month, pay_cc_exp_year: year });
  }
}
