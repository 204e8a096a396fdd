import { ChangeDetectionStrategy, Component, ElementRef, OnInit, ViewChild, ViewContainerRef } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { AuthToken } from '../../core/models/auth-token';
import { AppService } from '../../core/services/app.service';
import { DriverService } from '../../core/services/driver.service';
import { FeedbackNotifier } from '../../core/services/feedback-notifier';
import { FirebaseService } from '../../core/services/firebase.service';
import { LoadService } from '../../core/services/load.service';
import { LoadingIndicatorService } from '../../core/services/loading-indicator.service';
import { ModalService } from '../../core/services/modal.service';
import { runOnce } from '../../core/services/run-once';
import { SessionService } from '../../core/services/session.service';
import { UserService } from '../../core/services/user.service';
import { WebSocketService } from '../../core/services/web-socket.service';
import { wait } from '../../platform/time';
import { HActionBarComponent } from '../../shared/h-action-bar/h-action-bar.component';
import { HButtonComponent } from '../../shared/h-button/h-button.component';
import { HCheckBoxComponent } from '../../shared/h-check-box/h-check-box.component';
import { VersionAppPageComponent } from '../../shared/version-label/version-label.component';

const CLIENT_ID = 5;

/** One sign-in for customers and drivers: the open jobs decide where it leads. */
@Component({
  selector: 'login-page',
  templateUrl: './login-page.component.html',
  styleUrl: './login-page.component.scss',
  host: { class: 'scenery' },
  imports: [ReactiveFormsModule, HActionBarComponent, HButtonComponent, HCheckBoxComponent, VersionAppPageComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class LoginPageComponent implements OnInit {
  form!: ReturnType<typeof newForm>;

  @ViewChild('scroll') private readonly scroll!: ElementRef<HTMLElement>;
  @ViewChild('email') private readonly email!: ElementRef<HTMLElement>;
  @ViewChild('password') private readonly password!: ElementRef<HTMLElement>;
  @ViewChild('terms') private readonly terms!: ElementRef<HTMLElement>;
  private readonly feedbackNotifier = new FeedbackNotifier();
  private readonly once = runOnce(this.loadingIndicator);

  constructor(
    private readonly appService: AppService,
    private readonly userService: UserService,
    private readonly sessionService: SessionService,
    private readonly loadingIndicator: LoadingIndicatorService,
    private readonly loadService: LoadService,
    private readonly driverService: DriverService,
    private readonly firebaseService: FirebaseService,
    private readonly webSocketService: WebSocketService,
    private readonly modalService: ModalService,
    private readonly vcRef: ViewContainerRef,
  ) {}

  ngOnInit(): void {
    this.form = newForm();
  }

  async goLogin(): Promise<void> {
    const { email, password, hasAcceptedTerms } = this.form.controls;
    if (email.invalid) return this.warningInputEmail();
    if (password.invalid) return this.warningInputPassword();
    if (!hasAcceptedTerms.value) return this.warningHasAcceptedTermsView();

    this.appService.hideKeyboard();
    await this.once(async () => {
      await this.signIn(email.value, password.value);
      await this.goOn();
    });
  }

  async goSighUp(): Promise<void> {
    const role = await this.modalService.showModal<number | null>(this.vcRef, {}, () =>
      import('../../shared/h-sign-up-modal-v2/h-sign-up-modal-v2.component').then(
        (file) => file.HSignUpModalV2Component,
      ),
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

  onTapHasAcceptedTerms(): void {
    const { hasAcceptedTerms } = this.form.controls;
    hasAcceptedTerms.setValue(!hasAcceptedTerms.value);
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
    void this.feedbackNotifier.warningTextField(nativeElement, text);
  }

  private async signIn(username: string, password: string): Promise<void> {
    const { token } = await this.userService.sendLoginRequest({ username, password, client_id: CLIENT_ID });
    this.sessionService.saveToken(new AuthToken(token));
    await this.userService.reloadProfile();
    this.webSocketService.init();
    this.firebaseService.init();
  }

  /** The user is signed in: whatever fails from here on, the start menu is always open to them. */
  private async goOn(): Promise<void> {
    try {
      const { customerActiveJobs, driverActiveJobs } = await this.userService.getUserHasActiveJobs();
      if (customerActiveJobs > 0) {
        await this.sessionService.saveTypeLogin('consumer');
        await this.appService.goRoute(['tab_home']);
        return;
      }
      if (driverActiveJobs > 0) {
        await this.sessionService.saveTypeLogin('driver');
        await this.loadService.goCheckDriverErrorRegitry();
        void this.driverService.initWatchLocation();
        await wait(100); // The check leaves only now.
        return;
      }
    } catch (error) {
      console.warn(error);
    }
    if (this.sessionService.currentUser?.driver) void this.userService.goAccerpNewTermsDriver();
    await this.appService.goRoute(['start-menu'], null, true);
  }
}

function newForm() {
  return new FormGroup({
    email: new FormControl('', { nonNullable: true, validators: Validators.required }),
    password: new FormControl('', { nonNullable: true, validators: Validators.required }),
    hasAcceptedTerms: new FormControl(false, { nonNullable: true }),
  });
}
