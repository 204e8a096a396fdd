import { ChangeDetectionStrategy, Component, ElementRef, Injector, ViewChild, ViewContainerRef } from '@angular/core';
import { CoreStart } from '@core/root/core-start';
import { AppService } from '@core/services/ui/app.service';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { ModalService } from '@core/services/ui/modal.service';
import { runOnce } from '@core/services/ui/run-once';
import { wait } from '@platform/time';
import { HActionBarComponent } from '@shared/h-action-bar/h-action-bar.component';
import { HButtonComponent } from '@shared/h-button/h-button.component';
import { VersionAppPageComponent } from '@shared/version-label/version-label.component';

/** One sign-in for customers and drivers: the open jobs decide where it leads. */
@Component({
  selector: 'login-page',
  templateUrl: './login-page.component.html',
  styleUrl: './login-page.component.scss',
  host: { class: 'scenery' },
  imports: [HActionBarComponent, HButtonComponent, VersionAppPageComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class LoginPageComponent {
  @ViewChild('scroll') private readonly scroll!: ElementRef<HTMLElement>;
  @ViewChild('email') private readonly email!: ElementRef<HTMLInputElement>;
  @ViewChild('password') private readonly password!: ElementRef<HTMLInputElement>;
  @ViewChild('terms') private readonly terms!: ElementRef<HTMLInputElement>;
  private readonly feedbackNotifier = new FeedbackNotifier();
  private readonly once = runOnce(this.loadingIndicator);

  constructor(
    private readonly appService: AppService,
    private readonly loadingIndicator: LoadingIndicatorService,
    private readonly core: CoreStart,
    private readonly injector: Injector,
    private readonly modalService: ModalService,
    private readonly vcRef: ViewContainerRef,
  ) {}

  async goLogin(): Promise<void> {
    const email = this.email.nativeElement.value.trim();
    const password = this.password.nativeElement.value;
    if (!email) return this.warningInputEmail();
    if (!password) return this.warningInputPassword();
    if (!this.terms.nativeElement.checked) return this.warningHasAcceptedTermsView();

    this.appService.hideKeyboard();
    await this.once(async () => {
      await this.core.load();
      const { SignIn } = await import('./sign-in');
      const signIn = this.injector.get(SignIn);
      await signIn.signIn(email, password);
      // The page may stay beneath the next one, for whoever holds the phone.
      this.password.nativeElement.value = '';
      await signIn.goOn();
    });
  }

  async goSighUp(): Promise<void> {
    const role = await this.modalService.showModal<number | null>(this.vcRef, {}, () =>
      import('@shared/h-sign-up-modal-v2/h-sign-up-modal-v2.component').then((file) => file.HSignUpModalV2Component),
    );
    if (role !== 0 && role !== 1) return;
    await this.once(async () => {
      await wait(100);
      if (role === 0) await this.appService.goRoute(['phone-confirmation-send'], null, false, { type: 'consumer' });
      else await this.appService.goRoute(['driver-register-welcome']);
    });
  }

  goForgotPassword(): void {
    void this.appService.goRoute(['consumer_forgot_password']);
  }

  onGoToTerms(): void {
    void this.appService.goRoute(['terms']);
  }

  onGoToPrivacyPolicy(): void {
    void this.appService.goRoute(['privacy-policy']);
  }

  warningInputEmail(): void {
    this.warn(this.email, 'Please enter valid email address');
  }

  warningInputPassword(): void {
    this.warn(this.password, 'Your password does not appear to be valid.');
  }

  warningHasAcceptedTermsView(): void {
    this.warn(this.terms, 'Please click checkbox.');
  }

  private warn({ nativeElement }: ElementRef<HTMLElement>, text: string): void {
    this.scroll.nativeElement.scrollTop = 0;
    // Above the whole field, with its label.
    void this.feedbackNotifier.warningTextField(nativeElement.parentElement!, text);
  }
}
