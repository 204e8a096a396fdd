/*
 * Loads the user's profile into a form, saves it, changes its photo and deletes the account.
 * Loading, saving and the delete request go through one shared runner, while a photo is taken
 * apart from it and only its url joins the body of a save. A save checks the entries, sends the
 * update and reloads the profile before it closes the page or, in load mode, returns to the driver
 * check. A deletion asks first, then sends its request, shows a notice and ends the session last.
 */
import { ChangeDetectionStrategy, Component, ElementRef, OnDestroy, OnInit, ViewContainerRef } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { User } from '@core/models/user';
import { DriverService } from '@core/services/drivers/driver.service';
import { LoadService } from '@core/services/session/load.service';
import { SessionService } from '@core/services/session/session.service';
import { UserService } from '@core/services/session/user.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';
import { GenderFieldComponent } from '@shared/account-fields/gender-field.component';
import { OwnFaceComponent } from '@shared/account-menu/own-face.component';
import { confirm, type Question } from '@shared/confirm/confirm';
import { checkForm, warnFirstInvalid } from '@shared/field-warning/field-warning';
import { HDatePickerComponent } from '@shared/h-date-picker/h-date-picker.component';
import { HInputComponent } from '@shared/h-input/h-input.component';
import { HPhoneMaskedTextFieldComponent } from '@shared/h-phone-masked-text-field/h-phone-masked-text-field.component';
import { PageExit } from '@shared/page-exit';
import { PageFrame } from '@shared/page-frame';
import { FormPhoto } from '@shared/photo-slot/form-photo';
import { firstValueFrom } from 'rxjs';
import { profileBody, profileForm, profileValues, profileWarnings } from './profile-form';

const SPACE_ABOVE_FIELD = 60;

/**
 * The word in keyBlockOkButton and the one in the red message must stay the same, since the
 * message tells the user what to enter.
 */
const DELETE_QUESTION: Question = {
  title: 'Delete account',
  type: 'ok&cancel',
  typeColor: 'okWar',
  okLabelBtn: 'Yes delete',
  cancelLabelBtn: 'cancel',
  keyBlockOkButton: 'DELETE',
  messages: [
    { style: 'default', message: 'To confirm action please enter' },
    { style: 'red', message: 'DELETE' },
    { style: 'default', message: 'into field below' },
  ],
};

/**
 * Its answer is not read; closing it just lets the deletion go on to end the session.
 */
const DELETED_NOTICE: Question = {
  title: 'Delete account',
  cancelLabelBtn: 'ok',
  messages: [{ style: 'default', message: 'Your account has been deleted' }],
};

/** The user's own data, in both roles. In its load mode it is a step of the driver check, with no page to go back to. */
@Component({
  selector: 'edit-profile-page',
  templateUrl: './edit-profile-page.component.html',
  styleUrl: './edit-profile-page.component.scss',
  host: { class: 'scenery' },
  imports: [
    PageFrame,
    ReactiveFormsModule,
    GenderFieldComponent,
    HDatePickerComponent,
    HInputComponent,
    HPhoneMaskedTextFieldComponent,
    OwnFaceComponent,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class EditProfilePageComponent implements OnInit, OnDestroy {
  /** As the back end had it when the page opened; the session's user changes only with a save. */
  user?: User;
  readonly form = profileForm();
  readonly imgData = new FormPhoto('profileImage', 'thumbnail300');
  /**
   * Read once while the fields are set up. This and the runner below need the constructor's
   * parameter properties to be assigned first.
   */
  readonly isLoadType = this.page.data['type'] === 'load';

  private readonly once = runOnce(this.loadingIndicatorService);
  private readonly exit = new PageExit();

  constructor(
    private readonly appService: AppService,
    private readonly userService: UserService,
    private readonly sessionService: SessionService,
    private readonly driverService: DriverService,
    private readonly loadService: LoadService,
    private readonly loadingIndicatorService: LoadingIndicatorService,
    private readonly page: PageContext,
    private readonly vcRef: ViewContainerRef,
    private readonly element: ElementRef<HTMLElement>,
  ) {}

  /** The background check was made under the stored names. */
  get isEnableNames(): boolean {
    // Before the profile has loaded there is no user, so this is true.
    return !this.user?.driver?.checkrId;
  }

  get isProfileImage(): boolean {
    return this.imgData.state !== 'empty';
  }

  /**
   * The loader is hidden in finally, so a failed load does not leave it standing over a page
   * without a form.
   */
  ngOnInit(): void {
    // The driver check leaves its own loader on for this page.
    void this.once(() => this.loadProfile()).finally(() => this.loadingIndicatorService.hideIdleLoader());
  }

  ngOnDestroy(): void {
    this.imgData.clear();
  }

  goPrev(): void {
    this.appService.goBack();
  }

  goClose(): void {
    void this.driverService.goStartMenu();
  }

  onChangeImage(): void {
    void this.imgData.take(this.vcRef);
  }

  /**
   * If the update or the reload fails, the steps behind it are skipped: the photo is not marked as
   * kept, the page stays open and the user can save again.
   */
  async onSaveProfile(): Promise<void> {
    const isDriver = (await this.sessionService.getTypeLogin()) === 'driver';
    // A warning takes the loader of an upload away, and the new photo has no path yet.
    if (this.imgData.isBusy || !this.checkEntries(isDriver)) return;
    this.appService.hideKeyboard();
    await this.once(async () => {
      await this.userService.updateProfile(profileBody(this.form.getRawValue(), this.imgData.url));
      // Has to follow the update, or it would fetch the values from before the save.
      await this.userService.reloadProfile();
      this.imgData.keep();
      if (!this.isLoadType) {
        this.userService.envEditProfile.emit('edit');
        this.exit.close();
      } else if (this.page.inView) {
        // Asked only while the page is in view, so a slow save does not navigate a user who has
        // gone elsewhere in the meantime.
        await this.loadService.goCheckDriverErrorRegitry();
      }
    });
  }

  /**
   * A declined question or a failed request ends the course early and leaves the session as it is.
   */
  onDeleteProfile(): Promise<void> {
    return this.page.hold(async () => {
      if (!(await confirm(this.vcRef, DELETE_QUESTION))) return;
      // The callback gives true only after the request has resolved; without that value the
      // account counts as not deleted.
      const isDeleted = await this.once(async () => {
        // A missing role counts as consumer and so decides which account is deleted.
        await this.userService.deleteAccountRequest((await this.sessionService.getTypeLogin()) ?? 'consumer');
        return true;
      });
      if (!isDeleted) return;
      // A tapped notification can lead off the notice too, and no page works without the account.
      if (this.page.inView) await Promise.race([confirm(this.vcRef, DELETED_NOTICE), firstValueFrom(this.page.left)]);
      // The notice can stay open for long, so the session is removed only if it still has a token
      // by then.
      if (this.sessionService.token) this.sessionService.removeSession();
    });
  }

  private async loadProfile(): Promise<void> {
    const profile = await this.userService.getProfileUser();
    // With no profile the user stays unset and the form keeps its blank values.
    if (!profile) return;
    this.user = new User(profile);
    // setValue throws when a control is missing or unknown, so profileValues must name exactly the
    // controls of profileForm.
    this.form.setValue(profileValues(this.user));
    // Not awaited, so the form can be used while the stored picture is still on its way.
    this.imgData.load(this.user.profileImage);
  }

  /**
   * True when everything may be sent. The photo is checked first, and a failure there skips the
   * form's fields, so one attempt does not warn of both.
   */
  private checkEntries(isDriver: boolean): boolean {
    const page = this.element.nativeElement;
    // Judged by the url, not by the picture on show. A consumer passes without a photo.
    const photo = { at: 'photo', fails: isDriver && !this.imgData.url, text: 'You must include a profile image.' };
    // A whole page of room above the photo's button is the form's top.
    return (
      checkForm(page, [photo], page.clientHeight) &&
      !warnFirstInvalid(page, this.form, profileWarnings, SPACE_ABOVE_FIELD)
    );
  }
}
