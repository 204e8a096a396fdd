/*
 * Tells the driver whether the phone is ready for work and leads on to the jobs, the emergency
 * contacts and the start menu. Two streams feed it: a battery poll that runs while the page is in
 * view, and the location monitor of AppService, which goes on when the page is left. Their results
 * and the network state are combined in `isError`. The first location report also sets off the
 * requests for permissions, and the way to the jobs waits for a report if none has come yet.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { exhaustMap, firstValueFrom, switchMap, takeUntil, timer } from 'rxjs';
import { EnvironmentManagerService } from '@core/environment/environment-manager.service';
import { DriverService } from '@core/services/drivers/driver.service';
import { JobService } from '@core/services/jobs/job.service';
import { SystemPermissionsService } from '@core/services/media/system-permissions.service';
import { SessionService } from '@core/services/session/session.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { Battery } from '@platform/battery';
import { Links } from '@platform/links';
import { Network } from '@platform/network';
import { PageContext } from '@platform/page-stack';
import { HDriverTabComponent } from '@shared/h-driver-tab/h-driver-tab.component';
import { PageFrame } from '@shared/page-frame';
import { HoldControlComponent } from '../hold-control/hold-control.component';

const EMERGENCY_NUMBER = '911';
/**
 * The limit itself is not low: 30 gives no warning, 29 does.
 */
const LOW_BATTERY = 30;
const POLL_MS = 1000;
const JUST_ASKED_MS = 60_000;

/** The driver's home: whether the phone is ready for work, the way to the jobs, and the emergency controls. */
@Component({
  selector: 'driver-status-page',
  templateUrl: './driver-status-page.component.html',
  styleUrl: './driver-status-page.component.scss',
  host: { class: 'scenery' },
  imports: [PageFrame, HDriverTabComponent, HoldControlComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverStatusPageComponent implements OnInit {
  /** Nothing until the monitor has answered. */
  isLocationEnabled?: boolean;
  isBatteryLow = false;

  private readonly once = runOnce(this.loadingIndicatorService);

  constructor(
    private readonly appService: AppService,
    private readonly sessionService: SessionService,
    private readonly jobService: JobService,
    private readonly driverService: DriverService,
    private readonly permissions: SystemPermissionsService,
    private readonly loadingIndicatorService: LoadingIndicatorService,
    private readonly environment: EnvironmentManagerService,
    private readonly battery: Battery,
    private readonly network: Network,
    private readonly links: Links,
    private readonly page: PageContext,
    private readonly destroyRef: DestroyRef,
  ) {}

  get batteryLevel(): number {
    return this.appService.driver.batteryLevel;
  }

  get isOffline(): boolean {
    return this.network.type === 'none';
  }

  /**
   * Compared with false on purpose: while the location is still undefined, it does not count as an
   * error.
   */
  get isError(): boolean {
    return this.isLocationEnabled === false || this.isOffline || this.isBatteryLow;
  }

  ngOnInit(): void {
    const { appService, page } = this;
    page.entered.pipe(takeUntilDestroyed(this.destroyRef)).subscribe(() => {
      this.loadingIndicatorService.hideIdleLoader();
      appService.inEnvLoadApp();
    });
    // Each entry starts a new timer that reads at once and then every second until the page is
    // left. exhaustMap skips the ticks that fall into a reading still under way, so slow readings
    // do not pile up.
    page.entered
      .pipe(
        switchMap(() => timer(0, POLL_MS).pipe(takeUntil(page.left))),
        exhaustMap(() => this.readBattery()),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe();
    appService.envGeolocationMon.pipe(takeUntilDestroyed(this.destroyRef)).subscribe((isEnabled) => {
      // An undefined value marks the first report, so this check has to stand before the
      // assignment. The other way round, the permissions would never be asked for.
      if (this.isLocationEnabled === undefined) void this.askForPermissions(isEnabled);
      this.isLocationEnabled = isEnabled;
    });
    // Started after the subscription above, so that no early report goes by unheard.
    appService.runGeolocationMon();
  }

  /**
   * `??` waits only when nothing is known; a known false goes straight to the warning. The driver
   * may have left the page during the wait, and then neither a warning nor a navigation may
   * follow.
   */
  async goRout(): Promise<void> {
    const isEnabled = this.isLocationEnabled ?? (await this.nextLocationReport());
    if (!this.page.inView) return;
    if (!isEnabled) return this.appService.envOpenWarningGps.emit();
    await this.once(async () => {
      const isPylo = this.sessionService.currentUser?.driver?.isPylo;
      // With `isPylo` set, `goToRoute` is tried first, and the schedule page is opened only if it
      // yields nothing truthy. The view is asked about again afterwards, since that attempt takes
      // time.
      if (isPylo && (await this.jobService.goToRoute(() => this.page.inView))) return;
      if (this.page.inView) await this.appService.goRoute(['driver_schedule_page']);
    });
  }

  goCallSos(): void {
    this.links.dial(EMERGENCY_NUMBER);
  }

  goGoTextSos(): void {
    this.links.sms(EMERGENCY_NUMBER);
  }

  goBaner(): void {
    void this.links.web(this.environment.env.bagBrandUrl);
  }

  goPrev(): void {
    // The end of this page does not stop the monitor, so the way back to the start menu has to do
    // it.
    this.appService.stopGeolocationMon();
    void this.driverService.goStartMenu();
  }

  /**
   * If the page is destroyed first, the stream completes without a value and firstValueFrom would
   * reject. The default turns that into false.
   */
  private nextLocationReport(): Promise<boolean> {
    const reports = this.appService.envGeolocationMon.pipe(takeUntilDestroyed(this.destroyRef));
    return firstValueFrom(reports, { defaultValue: false });
  }

  /** The way onto the driver's side has mostly asked a moment ago, and Android takes a second no as final. */
  private async askForPermissions(hasLocation: boolean): Promise<void> {
    // Asked 20 seconds ago, the location is not asked for again; after 90 seconds it is, provided
    // the report says that it is off.
    const wasJustAsked = Date.now() - this.appService.locationAskedAt < JUST_ASKED_MS;
    // The monitor tells what has come of it.
    if (!hasLocation && !wasJustAsked) await this.driverService.enableLocation().catch(() => {});
    // Comes after the location request has ended, even in a refusal, so that the two questions do
    // not overlap.
    await this.permissions.initPermissionCallPhone();
  }

  private async readBattery(): Promise<void> {
    const { level, isPlugged } = await this.battery.read();
    // Rounded before the comparison, so that the number shown and the warning agree: 29.6 is shown
    // as 30 and does not count as low.
    const batteryLevel = Math.abs(Math.round(level));
    this.appService.driver = { batteryLevel, isPlugged };
    this.isBatteryLow = batteryLevel < LOW_BATTERY && !isPlugged;
  }
}
