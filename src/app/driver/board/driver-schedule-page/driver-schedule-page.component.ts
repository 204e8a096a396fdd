/*
 * Keeps the scheduled jobs and the offers as two separate lists and switches between them by
 * `tabId`. A load runs as a chain: `getData` sees to the verification and loads the scheduled
 * jobs, their arrival starts the offers, and the arrival of the offers opens one named by a notice
 * or falls back to the first tab. Live events reload a list on their own, outside that chain. The
 * named offers and `offersFollow` are used up once, so that later reloads do not repeat their
 * effect.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, ElementRef, OnInit, ViewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, type Observable } from 'rxjs';
import type { Job } from '@core/models';
import { DriverService } from '@core/services/drivers/driver.service';
import { JobService } from '@core/services/jobs/job.service';
import { FirebaseService } from '@core/services/live/firebase.service';
import type { LiveLoad } from '@core/services/live/live-content';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { ErrorLogsService } from '@core/services/session/error-logs.service';
import { SessionService } from '@core/services/session/session.service';
import { UserService } from '@core/services/session/user.service';
import { AppService } from '@core/services/ui/app.service';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';
import { GpsDialogComponent } from '@shared/gps-dialog/gps-dialog.component';
import { HDriverTabComponent } from '@shared/h-driver-tab/h-driver-tab.component';
import { HPaginationComponent } from '@shared/h-pagination/h-pagination.component';
import { DriverJobCardComponent } from '@shared/job/driver-job-card/driver-job-card.component';
import { PageFrame } from '@shared/page-frame';
import { JobDetailDoor } from '@shared/job/job-detail-door';
import { JobPages } from '@shared/job/job-pages';
import { TopFirstPipe } from '@shared/top-first/top-first.pipe';

/** A driver's scheduled jobs and the offers, in two tabs. */
@Component({
  selector: 'driver-schedule-page',
  templateUrl: './driver-schedule-page.component.html',
  styleUrl: './driver-schedule-page.component.scss',
  host: { class: 'scenery' },
  imports: [
    PageFrame,
    DriverJobCardComponent,
    GpsDialogComponent,
    HDriverTabComponent,
    HPaginationComponent,
    TopFirstPipe,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverSchedulePageComponent implements OnInit {
  @ViewChild('cards', { static: true }) private cards!: ElementRef<HTMLElement>;

  readonly titlePage = ' Jobs';
  /**
   * This field and others below read constructor parameters, so they rely on parameter properties
   * being assigned before field initialisers run. With native class fields
   * (useDefineForClassFields) they would find undefined.
   */
  readonly isTabType = this.page.data['type'] === 'tab';
  /** 1: the scheduled jobs, 2: the offers. */
  tabId: 1 | 2 = 1;

  readonly active: JobPages = new JobPages(
    (page) => this.jobService.getDriverJobsScheduled(page),
    (_, isOtherPage) => this.activeShown(isOtherPage),
  );
  readonly offers: JobPages = new JobPages(
    (page) => this.jobService.getDriverJobsUnassigned(page),
    (load, isOtherPage) => this.offersShown(load, isOtherPage),
  );
  readonly detail = new JobDetailDoor((message) => {
    if (message) new FeedbackNotifier().info(message);
    return this.offers.refresh(1);
  });

  private readonly once = runOnce(this.loadingIndicatorService);
  /**
   * Set by `getData` and cleared by the next arrival of the scheduled jobs. A reload that an event
   * causes finds it false and leaves the offers alone.
   */
  private offersFollow = false;
  /** The offer of the notice that has led here. */
  private pushData = this.page.query['jobUuid'];
  /** A later notification brings a new page of its own, which would find nothing left to open. */
  private readonly notified = this.firebaseService.driverSchedulePageData;

  constructor(
    private readonly jobService: JobService,
    private readonly appService: AppService,
    private readonly sessionService: SessionService,
    private readonly userService: UserService,
    private readonly webSocketService: WebSocketService,
    private readonly firebaseService: FirebaseService,
    private readonly driverService: DriverService,
    private readonly loadingIndicatorService: LoadingIndicatorService,
    private readonly page: PageContext,
    private readonly destroyRef: DestroyRef,
    // Failed answers are logged from the moment that somebody holds it.
    private readonly errorLogs: ErrorLogsService,
  ) {}

  ngOnInit(): void {
    // ngOnInit runs outside an injection context, so takeUntilDestroyed has to be handed the
    // DestroyRef.
    const on = (event: Observable<unknown>, react: () => unknown) =>
      event.pipe(takeUntilDestroyed(this.destroyRef)).subscribe(react);
    on(this.sessionService.envDriverAssigned, () => [this.active.reload(), this.offers.reload()]);
    // These two events take a job away from the driver, which concerns the scheduled list only;
    // other event names pass without a reload.
    const lost = this.webSocketService.envJobNewEvent.pipe(
      filter(({ eventName }) => eventName === 'jobCanceled' || eventName === 'driverUnassigned'),
    );
    on(lost, () => this.active.reload());
    on(this.webSocketService.envJobAssigned, () => this.offers.reload());
    // The tab changes only after the reload has settled, so the driver is not taken to the offers
    // while the old list still stands there.
    on(this.webSocketService.envJobUnassigned, () => this.offers.reload().then(() => this.onTapBtn(2)));
    void this.getData();
  }

  /**
   * `page` counts for the scheduled jobs only. The flag has to be set before the refresh, because
   * `activeShown` reads it when the answer arrives.
   */
  async getData(page = 1): Promise<void> {
    // No frame tells that the background check has passed.
    if (!this.active.driverIsVerified) await this.once(() => this.userService.reloadProfile());
    this.offersFollow = true;
    void this.active.refresh(page);
  }

  /**
   * Both tabs scroll in the same element, so a real change of tab starts at the top, while a tap
   * on the current tab keeps the position.
   */
  onTapBtn(tabId: 1 | 2): void {
    if (tabId !== this.tabId) this.toTop();
    this.tabId = tabId;
  }

  /**
   * With page 3 of the scheduled jobs on show, this loads page 3 again, but the offers that follow
   * start at page 1.
   */
  goRefresh(): void {
    void this.getData(this.active.shownPage);
  }

  goTimelinePageJob(job: Job): void {
    void this.once(() => this.jobService.goRouteJobTimelineDriverPage(job));
  }

  /**
   * Only as a tab does this leave for the start menu, and then the location monitor is stopped
   * first. Otherwise it goes back to the status page, with the monitor left as it is.
   */
  goPrev(): void {
    if (!this.isTabType) return this.goHome();
    this.appService.stopGeolocationMon();
    void this.driverService.goStartMenu();
  }

  goHome(): void {
    void this.appService.goRoute(['driver_status'], null, true);
  }

  /**
   * A page that changes behind the other tab must not move what the driver is reading, hence the
   * check of `tabId`.
   */
  private activeShown(isOtherPage: boolean): void {
    if (isOtherPage && this.tabId === 1) this.toTop();
    this.appService.inEnvLoadApp();
    // Without the loader: the scheduled jobs can be used at once.
    if (this.offersFollow) void this.offers.refresh(1, false);
    this.offersFollow = false;
  }

  /**
   * An empty list leads to the first tab without using up the named offers, so a later answer that
   * holds them can still open them.
   */
  private offersShown(load: LiveLoad, isOtherPage: boolean): void {
    if (isOtherPage && this.tabId === 2) this.toTop();
    if (this.offers.jobs.length) load.whenInView(() => void this.openNamedOffers());
    else this.onTapBtn(1);
  }

  /**
   * The names are taken before the first await: closing a detail can refresh the offers and bring
   * control back here, and that second run must find nothing. If the query and the notification
   * both name 'a', the set holds it once and one detail opens. An undefined name is dropped by the
   * filter.
   */
  private async openNamedOffers(): Promise<void> {
    const named = new Set([this.pushData]);
    this.pushData = undefined;
    // Compared by identity: if a newer notification has replaced the object, it is left untouched
    // for the page that it brings.
    if (this.notified && this.notified === this.firebaseService.driverSchedulePageData) {
      named.add(this.notified.jobUuid);
      this.firebaseService.driverSchedulePageData = null;
    }
    for (const uuid of [...named].filter(Boolean)) {
      this.onTapBtn(2);
      // Looked up inside the loop, since the list may have been reloaded while the previous detail
      // was open. A name that is not on the loaded page shows the tab but opens nothing.
      const job = this.offers.jobs.find((offer) => offer.uuid === uuid);
      if (job) await this.detail.open(job, 'accept-job');
    }
  }

  private toTop(): void {
    this.cards.nativeElement.scrollTop = 0;
  }
}
