/*
 * Waits for the validation and moves the driver on to the welcome page once. The news comes in two
 * ways, by the app's event and by loading the profile; a profile that is validated emits the same
 * event, so `moveOn` is where both meet. `hasMovedOn` closes both ways afterwards.
 */
import { ChangeDetectionStrategy, Component, OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';
import { User } from '@core/models/user';
import { DriverService } from '@core/services/drivers/driver.service';
import { LiveContent } from '@core/services/live/live-content';
import { SessionService } from '@core/services/session/session.service';
import { UserService } from '@core/services/session/user.service';
import { AppService } from '@core/services/ui/app.service';
import { PageContext } from '@platform/page-stack';
import { PageFrame } from '@shared/page-frame';

/** Where a new driver waits for support's validation. */
@Component({
  selector: 'moderate-information-page',
  templateUrl: './moderate-information-page.component.html',
  styleUrl: './moderate-information-page.component.scss',
  host: { class: 'scenery' },
  imports: [PageFrame],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class ModerateInformationPageComponent implements OnInit {
  private hasMovedOn = false;

  /** The review takes days, and its frame is lost while the phone sleeps: the profile tells as well. */
  private readonly live = new LiveContent({
    load: () => this.userService.getProfileUser(),
    show: (profile, load) => {
      // A load that ends after the move must not save its older profile over the flags set in
      // `moveOn`.
      if (this.hasMovedOn || !profile) return;
      const user = new User(profile);
      void this.sessionService.saveCurrentUser(user);
      if (user.driver?.validationForSupportDone)
        load.whenInView(() => this.appService.envOpenModerateInformation.emit());
    },
    news: [this.appService.envOpenModerateInformation.pipe(filter(() => !this.page.inView && !this.hasMovedOn))],
  });

  constructor(
    private readonly appService: AppService,
    private readonly userService: UserService,
    private readonly sessionService: SessionService,
    private readonly driverService: DriverService,
    private readonly page: PageContext,
  ) {
    // An event that comes while the page is out of view is turned down by `moveOn` and goes to
    // `live` as news instead.
    appService.envOpenModerateInformation.pipe(takeUntilDestroyed()).subscribe(() => this.moveOn());
  }

  ngOnInit(): void {
    void this.live.reload();
  }

  goPrev(): void {
    this.appService.goBack();
  }

  async onBackToCorrect(): Promise<void> {
    await this.page.hold(() => this.driverService.goStartMenu());
  }

  private moveOn(): void {
    const driver = this.sessionService.currentUser?.driver;
    if (!driver || !this.page.inView || this.hasMovedOn) return;
    // Set before the navigation, so a second event can't open the welcome page twice. The flags
    // below are set on the current user in memory.
    this.hasMovedOn = true;
    driver.validationForSupportDone = true;
    driver.validationForSupportSentToApp = true;
    void this.appService.goRoute(['driver-welcome-to-vendaro-page']);
  }
}
