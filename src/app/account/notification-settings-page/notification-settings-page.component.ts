import { ChangeDetectionStrategy, Component } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormRecord, ReactiveFormsModule } from '@angular/forms';
import type { UserSettings } from '@core/models/user';
import { SessionService } from '@core/services/session/session.service';
import { UserService } from '@core/services/session/user.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { HCheckBoxComponent } from '@shared/h-check-box/h-check-box.component';
import { PageExit } from '@shared/page-exit';
import { PageFrame } from '@shared/page-frame';

interface SettingsGroup {
  heading?: readonly string[];
  /** `isUsual` is the value of a user without any settings. */
  rows: readonly { key: keyof UserSettings; lines: readonly string[]; isUsual: boolean }[];
}

const GROUPS: readonly SettingsGroup[] = [
  {
    rows: [
      { key: 'jobStatusUpdatesViaSMS', lines: ['Receive SMS alerts', 'for job updates'], isUsual: true },
      { key: 'jobStatusUpdatesViaEmail', lines: ['Receive Email alerts', 'for job updates'], isUsual: true },
    ],
  },
  {
    heading: ['Privacy'],
    rows: [
      {
        key: 'onlyShowNameToAssignedDrivers',
        lines: ['Only drivers assigned', 'to my jobs can see my name'],
        isUsual: false,
      },
      {
        key: 'onlyShowImageToAssignedDrivers',
        lines: ['Only drivers assigned', 'to my jobs can see my profile photo'],
        isUsual: false,
      },
      { key: 'disclosePhoneNumber', lines: ['Drivers assigned to my jobs', 'can see my phone number'], isUsual: true },
    ],
  },
  {
    heading: ['Newsletters', 'and promotions'],
    rows: [{ key: 'newsletters', lines: ['Receive Vendaro Newsletter', '& offer emails'], isUsual: true }],
  },
];

/** How job updates reach the user and what drivers may see of them. The back end acts on it, the app doesn't. */
@Component({
  selector: 'notification-settings-page',
  templateUrl: './notification-settings-page.component.html',
  styleUrl: './notification-settings-page.component.scss',
  host: { class: 'scenery' },
  imports: [PageFrame, ReactiveFormsModule, HCheckBoxComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class NotificationSettingsPageComponent {
  /** A control holds null while neither the stored record nor the user has said anything. */
  readonly form = new FormRecord<FormControl<boolean | null>>({});
  protected readonly groups = GROUPS;

  private readonly once = runOnce(this.loadingIndicatorService);
  private readonly exit = new PageExit();

  constructor(
    private readonly loadingIndicatorService: LoadingIndicatorService,
    private readonly appService: AppService,
    private readonly userService: UserService,
    sessionService: SessionService,
  ) {
    const prevSettings = sessionService.currentUser?.settings;
    for (const { key, isUsual } of GROUPS.flatMap(({ rows }) => rows)) {
      this.form.addControl(key, new FormControl(prevSettings ? (prevSettings[key] ?? null) : isUsual));
    }
    const { jobStatusUpdatesViaSMS: sms, jobStatusUpdatesViaEmail: email } = this.form.controls;
    for (const [channel, other] of [
      [sms, email],
      [email, sms],
    ]) {
      channel.valueChanges.pipe(takeUntilDestroyed()).subscribe((isOn) => isOn || other.setValue(true));
    }
  }

  goPrev(): void {
    this.appService.goBack();
  }

  onSaveSettings(): Promise<void> {
    const chosen = Object.entries(this.form.value).filter(([, value]) => value !== null);
    return this.once(async () => {
      await this.userService.saveSettings(Object.fromEntries(chosen.map(([key, value]) => [key, !!value])));
      await this.userService.reloadProfile();
      this.exit.close();
    });
  }
}
