/*
 * Signs a user in, or leads to sign-up, password recovery and the legal texts. The services behind
 * these ways load on demand: each goes through tools, which loads the core and returns nothing
 * while an earlier tap is being served. Input is checked before that, straight from the DOM
 * elements, so a warning needs no loading. Signing in itself is a separate import that first opens
 * the session and then chooses the next page.
 */
import { ChangeDetectionStrategy, Component, ElementRef, Injector, ViewChild, ViewContainerRef } from '@angular/core';
import { CoreStart } from '@core/root/core-start';
import type { PageTools } from '@core/root/page-tools';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';
import { PageContext } from '@platform/page-stack';
import { wait } from '@platform/time';
import { HButtonComponent } from '@shared/h-button/h-button.component';
import { VersionAppPageComponent } from '@shared/version-label/version-label.component';

/** One sign-in for customers and drivers: the open jobs decide where it leads. */
@Component({
  selector: 'login-page',
  templateUrl: './login-page.component.html',
  styleUrl: './login-page.component.scss',
  host: { class: 'scenery' },
  imports: [HButtonComponent, VersionAppPageComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class LoginPageComponent {
  @ViewChild('scroll') private readonly scroll!: ElementRef<HTMLElement>;
  @ViewChild('email') private readonly email!: ElementRef<HTMLInputElement>;
  @ViewChild('password') private readonly password!: ElementRef<HTMLInputElement>;
  @ViewChild('terms') private readonly terms!: ElementRef<HTMLInputElement>;
  /**
   * Built here rather than taken from the core's tools, since it must also work before the core
   * has loaded and when that loading fails.
   */
  private readonly feedbackNotifier = new FeedbackNotifier();

  constructor(
    private readonly core: CoreStart,
    private readonly page: PageContext,
    private readonly injector: Injector,
    private readonly vcRef: ViewContainerRef,
  ) {}

  async goLogin(): Promise<void> {
    // Spaces around the address are dropped, but the password is taken exactly as typed, since a
    // space can belong to it.
    const email = this.email.nativeElement.value.trim();
    const password = this.password.nativeElement.value;
    // The first check that fails ends the attempt, so one warning shows at a time, in the order of
    // address, password and terms.
    if (!email) return this.warningInputEmail();
    if (!password) return this.warningInputPassword();
    if (!this.terms.nativeElement.checked) return this.warningHasAcceptedTermsView();

    // Without tools the optional calls below do nothing, and the tap is simply dropped.
    const tools = await this.tools();
    tools?.appService.hideKeyboard();
    await tools?.once(async () => {
      const { SignIn } = await import('./sign-in');
      const signIn = this.injector.get(SignIn);
      // If this throws, neither the clearing of the password nor goOn is reached, and the user can
      // try again with what is in the fields.
      await signIn.signIn(email, password);
      // The page may stay beneath the next one, for whoever holds the phone.
      this.password.nativeElement.value = '';
      await signIn.goOn();
    });
  }

  /**
   * The dialog's component is imported when it is needed. Customers go on to confirm a phone
   * number, drivers to their welcome page.
   */
  async goSighUp(): Promise<void> {
    const tools = await this.tools();
    if (!tools) return;
    const { appService, modalService, once } = tools;
    const role = await modalService.showModal<number | null>(this.vcRef, {}, () =>
      import('../h-sign-up-modal-v2/h-sign-up-modal-v2.component').then((file) => file.HSignUpModalV2Component),
    );
    // Compared by value because 0 is a real choice: a plain test for truth would drop customers
    // together with the null of a closed dialog.
    if (role !== 0 && role !== 1) return;
    await once(async () => {
      await wait(100);
      if (role === 0) await appService.goRoute(['phone-confirmation-send'], null, false, { type: 'consumer' });
      else await appService.goRoute(['driver-register-welcome']);
    });
  }

  goForgotPassword(): void {
    void this.open('consumer_forgot_password');
  }

  onGoToTerms(): void {
    void this.open('terms');
  }

  onGoToPrivacyPolicy(): void {
    void this.open('privacy-policy');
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

  /** Nothing for a second tap while the code is still coming: it would open a second page or dialog. */
  private async tools(): Promise<PageTools | undefined> {
    // The error is shown and then thrown again, so that callers stop here instead of taking the
    // failure for a dropped tap.
    try {
      return await this.page.hold(() => this.core.load());
    } catch (error) {
      this.feedbackNotifier.error();
      throw error;
    }
  }

  private async open(path: string): Promise<void> {
    await (await this.tools())?.appService.goRoute([path]);
  }

  private warn({ nativeElement }: ElementRef<HTMLElement>, text: string): void {
    // The form may be scrolled down to its button, with the field in question out of sight above.
    this.scroll.nativeElement.scrollTop = 0;
    // Above the whole field, with its label.
    void this.feedbackNotifier.warningTextField(nativeElement.parentElement!, text);
  }
}
