/*
 * Checks the code typed by the user and goes on to the driver's or the customer's registration.
 * The phone number and the account type are read from secure storage when the page is built, so
 * they can outlive a restart. Checking and resending share one runOnce runner. The resend
 * countdown starts on the first entry and again after each successful resend. A refused code
 * leaves the stored values in place; an accepted one removes them before the route changes.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, ElementRef, ViewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { interval, map, Subscription, take, takeWhile } from 'rxjs';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { UserService } from '@core/services/session/user.service';
import { PageContext } from '@platform/page-stack';
import { wait } from '@platform/time';
import { warnField } from '@shared/field-warning/field-warning';
import { PageFrame } from '@shared/page-frame';

const RESEND_SECONDS = 30;
/** One less than the codes have: whether a short one is right is for the back end to say. */
const SHORTEST_CODE = 5;

/** The second step of every sign-up: the code that came by SMS. */
@Component({
  selector: 'phone-confirmation-code-send-page',
  templateUrl: './phone-confirmation-code-send-page.component.html',
  styleUrl: '../phone-confirmation.scss',
  host: { class: 'scenery' },
  imports: [ReactiveFormsModule, PageFrame],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class PhoneConfirmationCodeSendPageComponent {
  readonly form = new FormGroup({
    phoneConfirmationCode: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  readonly typeReg: string | null;
  /** Seconds until the code can be sent again. */
  timer = RESEND_SECONDS;

  @ViewChild('field') private readonly field!: ElementRef<HTMLElement>;
  private readonly once = runOnce(this.loadingIndicator);
  private countdown?: Subscription;

  constructor(
    private readonly appService: AppService,
    private readonly userService: UserService,
    private readonly loadingIndicator: LoadingIndicatorService,
    page: PageContext,
    private readonly destroyRef: DestroyRef,
  ) {
    const phone = this.appService.onlyNumber(this.appService.getSyncSecureStorage({ key: 'phoneConfirmation' }));
    // An empty result must not overwrite a number that the user service already holds, since the
    // phone getter reads it from there.
    if (phone) this.userService.phoneConfirmationReg = phone;
    this.typeReg = this.appService.getSyncSecureStorage({ key: 'phoneConfirmationType' });
    // Only the first entry counts; without take(1), a further one would set a running countdown
    // back to 30.
    page.entered.pipe(take(1), takeUntilDestroyed(destroyRef)).subscribe(() => this.startCountdown());
  }

  get labelRepeatCodeBtn(): string {
    return `Resend code in ${this.timer} seconds`;
  }

  get formatPhoneNumber(): string {
    // Reads the first ten digits and ignores what follows: 2125550147 becomes (212)555-0147. With
    // fewer than ten, exec gives null, area stays undefined and the placeholder is shown.
    const [, area, office, line] = /^(\d{3})(\d{3})(\d{4})/.exec(this.phone) ?? [];
    return area ? `(${area})${office}-${line}` : '(XXX)XXXXXXX';
  }

  async onGoSignUp(): Promise<void> {
    this.appService.hideKeyboard();
    const code = this.form.controls.phoneConfirmationCode.value;
    if (code.length < SHORTEST_CODE) return this.warn('Please enter code number');

    // The callback's result comes back through the runner: true for a refused code, false once the
    // user has been sent on. The warning therefore appears only after the run has ended.
    const isRefused = await this.once(async () => {
      const answer = await this.userService.phoneConfirmationCheck(this.phone, code);
      if (answer?.status === 'error') return true;
      // The number stays in phoneConfirmationReg, where the customer's registration page still
      // needs it.
      this.appService.removeSyncSecureStorage({ key: 'phoneConfirmation' });
      this.appService.removeSyncSecureStorage({ key: 'phoneConfirmationType' });
      const next = this.typeReg === 'driver' ? 'driver-register-terms' : 'consumer_sigh_up';
      await this.appService.goRoute([next], null, true);
      return false;
    });
    if (!isRefused) return;
    await wait(100);
    this.warn('Phone validation code you entered is invalid or expired.');
  }

  async onRepeatCode(): Promise<void> {
    this.appService.hideKeyboard();
    await this.once(async () => {
      await this.userService.phoneConfirmationRequest(this.phone);
      // Not reached when the request rejects, so a failed resend leaves the timer as it was.
      this.startCountdown();
    });
  }

  /** The number stays pending, so that the next start comes back to its code. */
  goPrev(): void {
    if (this.appService.canGoBack()) this.appService.goBack();
    else void this.appService.goRoute(['phone-confirmation-send'], null, true);
  }

  private get phone(): string {
    return String(this.userService.phoneConfirmationReg ?? '');
  }

  /** By the clock: while the user reads the message in another app, the phone may stop all timers of this one. */
  private startCountdown(): void {
    const end = Date.now() + RESEND_SECONDS * 1000;
    this.timer = RESEND_SECONDS;
    // Two running intervals would both write to timer, each with its own end.
    this.countdown?.unsubscribe();
    // Each tick works out the rest from the fixed end: 12.4 seconds before it gives 12, and a tick
    // held back until 10 seconds after it gives -10. The inclusive takeWhile lets this first value
    // of 0 or less through and then completes, so timer doesn't stop at 1.
    this.countdown = interval(1000)
      .pipe(
        map(() => Math.round((end - Date.now()) / 1000)),
        takeWhile((seconds) => seconds > 0, true),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((seconds) => (this.timer = seconds));
  }

  private warn(text: string): void {
    void warnField(this.field.nativeElement, text);
  }
}
