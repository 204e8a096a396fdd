/*
 * Lets a signed-in user replace the password by giving the current one and the new one twice. The
 * form holds the rules: the new password must pass the password rule, and its repetition must also
 * equal it. Submitting sends the request through once and leaves the page when it succeeds. The
 * touch flags and the scrolling serve the rules shown at the two new fields.
 */
import { NgTemplateOutlet } from '@angular/common';
import { afterNextRender, ChangeDetectionStrategy, Component, DestroyRef, Injector } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { UserService } from '@core/services/session/user.service';
import { PageContext } from '@platform/page-stack';
import { HInputComponent } from '@shared/h-input/h-input.component';
import { PageFrame } from '@shared/page-frame';
import { checkPasswordRule, repeatsPassword } from '@shared/password-rules/password-rules';

@Component({
  selector: 'change-your-password-page',
  templateUrl: './change-your-password-page.component.html',
  styleUrl: './change-your-password-page.component.scss',
  host: { class: 'scenery' },
  imports: [NgTemplateOutlet, ReactiveFormsModule, HInputComponent, PageFrame],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class ChangeYourPasswordPageComponent {
  /**
   * Must stand before form, because initForm puts it among the validators. Angular already runs a
   * validator while the control is being built, when this.form is still undefined; hence the
   * function that looks the value up late and the question mark.
   */
  readonly PasswordValidator = repeatsPassword(() => this.form?.controls.newPassword.value);
  readonly form = this.initForm();
  isTouchNewPassword = false;
  isTouchConfirmPassword = false;

  private readonly once = runOnce(this.loadingIndicator);

  constructor(
    private readonly appService: AppService,
    private readonly userService: UserService,
    private readonly loadingIndicator: LoadingIndicatorService,
    private readonly page: PageContext,
    private readonly injector: Injector,
    destroyRef: DestroyRef,
  ) {
    // Angular validates the control that changed and its parents, not its siblings. Without this,
    // a repetition that matched would still count as valid after the new password above it was
    // edited.
    const { newPassword, confirmPassword } = this.form.controls;
    newPassword.valueChanges
      .pipe(takeUntilDestroyed(destroyRef))
      .subscribe(() => confirmPassword.updateValueAndValidity());
  }

  /**
   * A failed request throws before goPrev, so the page and what was typed stay.
   */
  async onResetPassword(): Promise<void> {
    if (this.form.invalid) return;
    this.appService.hideKeyboard();
    const { currentPassword, newPassword } = this.form.getRawValue();
    await this.once(async () => {
      await this.userService.changepPassword({ currentPassword, newPassword });
      // The user may have left while the request ran; going back then would close some other page.
      if (this.page.inView) this.goPrev();
    });
  }

  /**
   * The flag stays set once the field has been touched, so leaving the field does not take it
   * back.
   */
  onTouchNewPassword(event?: FocusEvent): void {
    this.isTouchNewPassword = true;
    this.keepInView(event);
  }

  onTouchConfirmPassword(event?: FocusEvent): void {
    this.isTouchConfirmPassword = true;
    this.keepInView(event);
  }

  goPrev(): void {
    this.appService.goBack();
  }

  /** The rule that appears above the field pushes it down, on small phones under the keyboard. */
  private keepInView(event?: FocusEvent): void {
    const field = event?.target as HTMLElement | undefined;
    // The scroll waits for the next rendering because the rule has no height before it. The
    // injector is passed on since an event handler runs outside Angular's injection context, and
    // 'nearest' moves nothing when the field is already in full view.
    afterNextRender(() => field?.scrollIntoView({ block: 'nearest' }), { injector: this.injector });
  }

  private initForm() {
    const { required } = Validators;
    return new FormGroup({
      currentPassword: new FormControl('', { nonNullable: true, validators: required }),
      newPassword: new FormControl('', { nonNullable: true, validators: [checkPasswordRule, required] }),
      confirmPassword: new FormControl('', {
        nonNullable: true,
        validators: [checkPasswordRule, this.PasswordValidator, required],
      }),
    });
  }
}
