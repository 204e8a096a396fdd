import { ChangeDetectionStrategy, Component, OnInit, ViewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';
import type { Job, RouteLoad, RouteWayPoint } from '@core/models';
import { isOpen, loadStatus } from '@core/models/route-status';
import { JobService } from '@core/services/jobs/job.service';
import { LiveContent, type LiveLoad } from '@core/services/live/live-content';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext, type Query } from '@platform/page-stack';
import { GpsDialogComponent } from '@shared/gps-dialog/gps-dialog.component';
import { DriverJobCardComponent } from '@shared/job/driver-job-card/driver-job-card.component';
import { JobDetailDoor } from '@shared/job/job-detail-door';
import { JobPages } from '@shared/job/job-pages';
import { PageFrame } from '@shared/page-frame';
import { PyloBtnChatComponent } from '../pylo-btn-chat/pylo-btn-chat.component';
import { RouteNews } from '../route-news';
import { RoutePlace } from '../route-place';
import { StopsMapComponent } from '../stops-map/stops-map.component';
import { missedTextLabel, stopEntries, type StopEntry } from './route-entries';

/** "Deliveries": the driver's open loads, or the open stops of one, above her ordinary jobs. */
@Component({
  selector: 'driver-schedule-way-points-page',
  templateUrl: './driver-schedule-way-points-page.component.html',
  styleUrl: './driver-schedule-way-points-page.component.scss',
  host: { class: 'scenery has-chat' },
  imports: [PageFrame, DriverJobCardComponent, GpsDialogComponent, PyloBtnChatComponent, StopsMapComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverScheduleWayPointsPageComponent implements OnInit {
  @ViewChild(GpsDialogComponent, { static: true }) private gpsDialog!: GpsDialogComponent;

  readonly isLoadsList = this.page.query['type'] === 'loadsList';
  private readonly wantsStops = !!this.page.query['type'] && !this.isLoadsList;
  protected readonly place = new RoutePlace({ stays: !this.wantsStops });
  readonly isTabType = this.wantsStops && this.place.isFound;

  wayPointsArray: StopEntry[] = [];
  availableReturnWp = false;
  /** 1: the list, 2: the map. */
  tabId: 1 | 2 = 1;
  /** Who stays with the list loads no map. */
  protected hasShownMap = false;

  protected readonly missedTextLabel = missedTextLabel;
  protected readonly scheduled = new JobPages(
    (page) => this.jobService.getDriverJobsScheduled(page),
    () => this.appService.inEnvLoadApp(),
  );
  protected readonly detail = new JobDetailDoor(() => this.scheduled.reload());

  private readonly once = runOnce(this.loadingIndicatorService);
  private readonly live = new LiveContent({
    load: (load) => (this.isLoadsList ? this.fetchLoads() : this.fetchStops(load)),
    show: (isOver, load) => isOver && load.whenInView(() => void this.leave()),
    // Where the last stop was done, the load may not have been closed; or the office has closed it meanwhile.
    news: [this.page.entered.pipe(filter(() => this.isTabType && this.isDone))],
  });

  constructor(
    private readonly jobService: JobService,
    private readonly appService: AppService,
    private readonly loadingIndicatorService: LoadingIndicatorService,
    private readonly page: PageContext,
    private readonly news: RouteNews,
    webSocketService: WebSocketService,
  ) {
    if (!this.isLoadsList && !this.isTabType) return;
    webSocketService.envPyloLoadUpdate.pipe(takeUntilDestroyed()).subscribe(() => {
      void this.live.reload();
      void this.scheduled.reload();
    });
    if (this.isTabType) page.entered.pipe(takeUntilDestroyed()).subscribe(() => this.followRecords());
  }

  get loads(): RouteLoad[] {
    return this.isLoadsList ? this.jobService.pylo_loads : [];
  }

  get isViewStartRouteBtn(): boolean {
    return !!this.wayPointsArray.length && this.place.load!.statusId < loadStatus.started;
  }

  get isViewStopRouteBtn(): boolean {
    return this.isTabType && this.place.load!.statusId === loadStatus.started;
  }

  ngOnInit(): void {
    if (this.isTabType) {
      this.initWayPointsArray();
      if (!this.place.load!.way_points?.length) void this.live.refresh();
      else if (this.news.isOld(this.place.load!.id)) void this.live.reload();
    }
    if (this.isLoadsList && this.news.isOld('list')) void this.live.reload();
    if (this.isLoadsList || this.isTabType) void this.scheduled.refresh(1, false);
  }

  goRefresh(): void {
    if (!this.isLoadsList && !this.isTabType) return;
    void this.live.refresh();
    // Quietly: one word about a dead spot is enough.
    void this.scheduled.reload();
  }

  onTapBtn(tabId: 1 | 2): void {
    this.tabId = tabId;
    this.hasShownMap ||= tabId === 2;
  }

  onStartRoute(): void {
    this.openStop(this.wayPointsArray.find(({ isView }) => isView)?.wp);
  }

  goTimelinePageJob(index: number): void {
    const entry = this.wayPointsArray[index];
    if (entry) this.openStop(entry.wp);
  }

  goReturnPage(): void {
    this.openStop();
  }

  goStock({ id }: RouteLoad): void {
    void this.once(async () => {
      if (!(await this.locate())) return;
      const hasStops = await this.news.loadStops(id);
      if (!this.page.inView) return;
      const loadKey = this.loads.findIndex((load) => load.id === id);
      // The office may have closed the load since it was listed, or given it away.
      if (!hasStops || !isOpen(this.loads[loadKey])) return void this.live.reload();
      await this.appService.goRoute(['pylo-directions-stock-page', loadKey, 0]);
    });
  }

  goStopRoute(): void {
    void this.appService.goRoute(['pylo-stop-route-custom-page', this.place.loadKey]);
  }

  goTimelinePageJobStandart(job: Job): void {
    void this.once(() => this.jobService.goRouteJobTimelineDriverPage(job, 'pylo'));
  }

  tabMessageBox(): void {
    void this.appService.goRoute(['pylo-chat']);
  }

  private get isDone(): boolean {
    const { load, loadKey } = this.place;
    return loadKey < 0 || !isOpen(load!) || (!!load!.way_points?.length && !stopEntries(load).length);
  }

  /** A load that is still open has been given to another driver. */
  private leave(): Promise<unknown> {
    const { load } = this.place;
    return load && isOpen(load) ? this.place.openStops(true) : this.place.goHome();
  }

  /** Without a stop: the return trip. */
  private openStop(tapped?: RouteWayPoint): void {
    void this.once(async () => {
      if (this.place.load!.statusId < loadStatus.started) await this.place.setLoadStatus(loadStatus.started);
      const position = await this.locate();
      if (!position || !isOpen(this.place.load!)) return;
      // The route may have changed while the position was awaited.
      const stop = stopEntries(this.place.load).find(({ wp }) => (tapped ? wp.id === tapped.id : wp.isReturnWp))?.wp;
      if (stop) await this.place.open('driver-scheduled-customer-wp-status', tapped ? stop : null, position);
    });
  }

  /** Nothing when no position came, or when the page was covered meanwhile. */
  private async locate(): Promise<Query | undefined> {
    const position = await this.appService.getLocation().catch(() => null);
    if (!this.page.inView) return undefined;
    if (position) return { latitude: position.latitude, longitude: position.longitude };
    this.gpsDialog.show();
    return undefined;
  }

  /** Tells whether there is none. */
  private async fetchLoads(): Promise<boolean> {
    const data = (await this.news.fetch('list', () => this.jobService.getDriverJobsPylo()))?.data;
    const loads = Array.isArray(data) ? data : [];
    this.jobService.applyLoads(loads);
    return !loads.length;
  }

  /** Closes the load when all is done, and tells whether it is closed. A failed closing comes again with the next load. */
  private async fetchStops(load: LiveLoad): Promise<boolean> {
    if (!this.isTabType) return false;
    const { loadKey, load: held } = this.place;
    const hasStops = loadKey >= 0 && isOpen(held!) && (await this.news.loadStops(held!.id));
    // The list follows the records on its return: a covered map would ask for its route.
    if (!this.page.inView) return false;
    if (hasStops) this.initWayPointsArray();
    return load.call(() => this.jobService.checkCompletedLoad(this.place.loadKey));
  }

  /** The pages above change the records, and without a socket no frame tells of it. */
  private followRecords(): void {
    if (this.place.loadKey < 0) return;
    const entries = stopEntries(this.place.load);
    const shown = this.wayPointsArray;
    if (entries.length !== shown.length || entries.some(({ wp }, i) => wp !== shown[i].wp)) this.initWayPointsArray();
  }

  private initWayPointsArray(): void {
    this.wayPointsArray = stopEntries(this.place.load);
    this.availableReturnWp = this.wayPointsArray.some(({ wp }) => wp.isReturnWp);
    if (!this.wayPointsArray.length) this.tabId = 1;
  }
}
