/*
 * Collects a shirt size and four ticks and sends them in one go. Saving runs in a fixed order: the
 * settings are stored, the profile is read again, and then the page closes. Going back leaves
 * without sending anything. Nothing is read from the profile into the form, so what is sent
 * depends only on what was entered here.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule } from '@angular/forms';
import { UserService } from '@core/services/session/user.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { HCheckBoxComponent } from '@shared/h-check-box/h-check-box.component';
import { HInputComponent } from '@shared/h-input/h-input.component';
import { PageExit } from '@shared/page-exit';
import { PageFrame } from '@shared/page-frame';

/** Shirt size and experience. It starts empty, whatever is stored. */
@Component({
  selector: 'other-settings-page',
  templateUrl: './other-settings-page.component.html',
  styles: '.tick-row span { flex: 1; text-align: right; text-transform: uppercase; }',
  host: { class: 'scenery' },
  imports: [PageFrame, ReactiveFormsModule, HCheckBoxComponent, HInputComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class OtherSettingsPageComponent {
  readonly titlePage = 'OTHER';
  readonly form = new FormGroup({
    tShirtSize: new FormControl(''),
    agreeToBeHelper: new FormControl(false),
    experienceWithUber: new FormControl(false),
    experienceWithLift: new FormControl(false),
    experienceWithOther: new FormControl(false),
  });
  /**
   * Each control name must match a key of the form group above; the label is only what is shown
   * beside it.
   */
  protected readonly boxes = [
    { control: 'agreeToBeHelper', label: 'Agree to be helper' },
    { control: 'experienceWithUber', label: 'Experience with uber' },
    { control: 'experienceWithLift', label: 'Experience with lift' },
    { control: 'experienceWithOther', label: 'Experience with other' },
  ];

  /**
   * Reads a constructor parameter property, so it needs those to be assigned before the field
   * initializers run. TypeScript's own field semantics do that, native class fields don't.
   */
  private readonly once = runOnce(this.loadingIndicatorService);
  private readonly exit = new PageExit(() => 'driver_status');

  constructor(
    private readonly loadingIndicatorService: LoadingIndicatorService,
    private readonly appService: AppService,
    private readonly userService: UserService,
  ) {}

  goPrev(): void {
    this.appService.goBack();
  }

  onSaveSettings(): Promise<void> {
    return this.once(async () => {
      // Untouched controls go along with their initial values: saving at once sends an empty size
      // and four times false.
      await this.userService.saveSettings(this.form.value);
      // Comes after the save, so that the profile read back can hold the new settings. If either
      // call rejects, the close below isn't reached and the entries stay on the page.
      await this.userService.reloadProfile();
      this.exit.close();
    });
  }
}
