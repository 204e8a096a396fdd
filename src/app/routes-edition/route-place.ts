import { inject } from '@angular/core';
import type { RouteAddress, RouteLoad, RouteWayPoint } from '@core/models';
import { isOpen, loadStatus } from '@core/models/route-status';
import { JobService } from '@core/services/jobs/job.service';
import type { StopReport } from '@core/services/jobs/route-records';
import { fateOf, HttpService } from '@core/services/session/http.service';
import { SessionService } from '@core/services/session/session.service';
import { AppService } from '@core/services/ui/app.service';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';
import { PageContext, type Query } from '@platform/page-stack';
import type { Strokes } from '@platform/signature-pad.component';
import { wait } from '@platform/time';
import { UnsentWork } from '../driver/job/unsent-work';
import { stopEntries } from './driver-schedule-way-points-page/route-entries';
import { RouteNews } from './route-news';

const DELIVERIES = 'driver_schedule_way_points_page';
/** So long a look goes without a word: who has no line must hear of it soon. */
const QUIET_MS = 3000;

/** What stands on the signature page once the recipient has signed. */
export interface Signed {
  idCheck: { verificationDocTypeId: number; verificationDocExpiry: string };
  strokes: Strokes;
  /** Fields of the page. */
  entries: object;
}

/**
 * For a field of a route page: the load and the stop that its path names. The keys of a path are places in lists that
 * any reload may change, so they are read once, and from then on the records are found by their ids.
 */
export class RoutePlace {
  private readonly page = inject(PageContext);
  private readonly jobService = inject(JobService);
  private readonly app = inject(AppService);
  private readonly http = inject(HttpService);
  private readonly session = inject(SessionService);

  readonly isReturn = Number(this.page.params['wpKey']) < 0;
  /** The keys have named something when the page opened. */
  readonly isFound: boolean;

  private readonly news = inject(RouteNews);
  private readonly unsentWork = inject(UnsentWork);
  private lastLoad?: RouteLoad;
  private lastStop?: RouteWayPoint;
  /** As the driver found it here: a reload brings new records. */
  private readonly seen?: RouteWayPoint;
  /** By their ids; the return trip has none. */
  private readonly reported = new Set<number | undefined>();
  private leaving?: Promise<unknown>;

  /** Keys that name nothing lead to the home tab, and a stop that is gone to the list, unless the page `stays`. */
  constructor(private readonly options: { stays?: boolean } = {}) {
    const { loadKey, key, wpKey } = this.page.params;
    this.lastLoad = this.jobService.pylo_loads[Number(loadKey ?? key)];
    // A reload may have changed the keys while the page was coming.
    const opened = this.page.query['stop'] as RouteWayPoint | null | undefined;
    this.seen = this.lastStop = opened ?? this.lastLoad?.way_points?.[Number(wpKey)];
    this.isFound = !!this.lastLoad && (wpKey === undefined || this.isReturn || !!this.lastStop);
    if (!this.isFound && !options.stays) void this.goHome();
  }

  /** A load that has left the list stays as it was last seen. */
  get load(): RouteLoad | undefined {
    return (this.lastLoad = this.jobService.pylo_loads[this.loadKey] ?? this.lastLoad);
  }

  /** A route that is planned anew has new stops for the same orders. */
  get stop(): RouteWayPoint | undefined {
    const { lastStop: last } = this;
    const stops = this.load?.way_points ?? [];
    const isSame = ({ stock, orderId }: RouteWayPoint) =>
      last?.stock ? !!stock : !!orderId && orderId === last?.orderId;
    return (this.lastStop = stops.find(({ id }) => id === last?.id) ?? stops.find(isSame) ?? last);
  }

  /** Where the driver has to go. */
  get address(): RouteAddress | null {
    return (this.isReturn ? this.load?.stock : this.stop)?.address ?? null;
  }

  /** The load's place at this moment; -1 once it has left the list. */
  get loadKey(): number {
    return this.jobService.pylo_loads.findIndex(({ id }) => id === this.lastLoad?.id);
  }

  /**
   * The back end has accepted this page's report on its stop, or the stop is done since an earlier page's; of the return
   * trip, all is back.
   */
  get isReported(): boolean {
    const { stop } = this;
    const isDone = stop ? !isOpen(stop) : this.isReturn && !stopEntries(this.load).some(({ wp }) => wp.isReturnWp);
    return isDone || this.reported.has(stop?.id);
  }

  /** Outlives the page and the app until the stop is reported: the recipient can't be asked again. */
  get signed(): Signed | undefined {
    return this.unsentWork.find(this.signedKey, this.load?.id ?? 0);
  }

  set signed(signed: Signed | undefined) {
    if (!signed) this.unsentWork.forget(this.signedKey);
    else this.unsentWork.take(this.signedKey, this.load?.id ?? 0, () => signed, { outlivesApp: true });
  }

  /**
   * `isReported`, after a look at the news that has come since: somebody else may have finished the stop. One that is
   * gone counts as reported, too, and the driver is told.
   */
  async checkReported(): Promise<boolean> {
    if (!this.isReported) {
      // First without a word: that the load was given away is no error.
      await Promise.race([this.catchUp(), wait(QUIET_MS)]);
      await this.readNews();
    }
    return this.isReported || this.checkGone();
  }

  /** Leads on from what the office has called off. */
  leaveGone(): void {
    if (!this.options.stays && this.checkGone()) void this.openStops(true);
  }

  /** Takes over what the office has changed since the load was read. */
  async readNews(): Promise<void> {
    const { load, news } = this;
    if (load && news.isOld(load.id)) await news.loadStops(load.id);
  }

  /** `readNews` without a word. If that fails, the records stay as they are. */
  async catchUp(): Promise<void> {
    const { app, session } = this;
    await this.http
      .quietly(() => this.readNews())
      .catch((error) => {
        // Nothing may follow the end of the session.
        if (app.isLoggingOut || !session.token) throw error;
      });
  }

  /** Opens `path/loadKey/wpKey` for a stop, or without one for the return trip; for what is gone, the list instead. */
  open(path: string, stop: RouteWayPoint | null = this.stop ?? null, query?: Query): Promise<unknown> {
    const wpKey = this.keyOf(stop);
    if (this.loadKey < 0 || (stop && wpKey < 0)) return this.openStops(true);
    return this.app.goRoute([path, this.loadKey, wpKey], null, false, { ...query, stop });
  }

  /** The scan page lists what is due when it opens. */
  async openScan(): Promise<void> {
    await this.catchUp();
    if (!this.page.inView) return;
    if ((this.isReturn && this.isReported) || (this.load && !isOpen(this.load))) await this.handBack();
    else await this.open('pylo-check-bag-page');
  }

  openChat(): Promise<unknown> {
    const { loadKey, stop } = this;
    const wpKey = this.keyOf(stop);
    return this.app.goRoute(['pylo-chat'], null, false, { loadKey, wpKey, stop: wpKey < 0 ? null : stop });
  }

  /** The stops of the load. Once that has left the list: the other loads, or home. */
  openStops(clearsHistory: boolean): Promise<unknown> {
    const { loadKey } = this;
    if (loadKey >= 0) return this.app.goRoute([DELIVERIES, loadKey], null, clearsHistory, { type: 'wpsList' });
    if (!this.jobService.pylo_loads.some(isOpen)) return this.goHome();
    return this.app.goRoute([DELIVERIES, -1], null, false, { type: 'loadsList' });
  }

  /** Once, for all who find out that there is nothing more to do here. */
  goHome(): Promise<unknown> {
    return (this.leaving ??= this.app.goRoute(['driver_status'], null, true).finally(() => (this.leaving = undefined)));
  }

  /** Reports a stop as done, or as `details` say. A report that was accepted is not sent again. */
  async closeStop(details?: Partial<StopReport>, stop = this.stop): Promise<void> {
    const { load } = this;
    if (!load || !stop || this.reported.has(stop.id)) return;
    await this.send(this.jobService.reportStop(load.id, stop.id === this.seen?.id ? this.seen : stop, details));
    this.reported.add(stop.id);
  }

  /** For what a tap sends: it may be refused because the office has changed the route without a word. */
  send<T>(request: Promise<T>): Promise<T> {
    return request.catch(async (error) => {
      if (fateOf(error) === 'refused') {
        this.news.doubt(this.load!.id);
        await this.catchUp();
        if (this.page.inView) this.leaveGone();
      }
      throw error;
    });
  }

  async setLoadStatus(statusId: number, stopReason: string | null = null): Promise<void> {
    if (!this.load) return;
    await this.send(this.jobService.setPyloDriverLoadStatus(this.load.id, { statusId, stopReason }));
    this.load.statusId = Math.max(this.load.statusId, statusId);
  }

  /** Closes the load, whatever is still open. */
  async endRoute(stopReason: string): Promise<void> {
    await this.setLoadStatus(loadStatus.closed, stopReason);
    if (this.page.inView) await this.goHome();
  }

  /** After a finished stop: closes the load if that was its last, and leads on. Rejects when the closing fails. */
  async handBack(): Promise<void> {
    // A load that was given away may come back.
    if (this.loadKey >= 0) this.signed = undefined;
    // The office may have opened another stop.
    if (!stopEntries(this.load).length) await this.catchUp();
    await this.send(this.jobService.checkCompletedLoad(this.loadKey));
    if (this.page.inView) await this.openStops(true);
  }

  /**
   * Nothing is to be done here any more: the office has called the stop off, or closed the load or given it away. The
   * driver is told, and it counts as reported.
   */
  private checkGone(): boolean {
    const { load, loadKey, stop } = this;
    if (!load || this.isReported) return false;
    // At the pick-up will-call orders are to go back, and one order less doesn't end it.
    const isPickedUp = load.statusId >= loadStatus.pickedUp;
    const isOff = !!stop && isPickedUp && (stop.isReturnWp || (!!load.way_points && this.keyOf(stop) < 0));
    if (!isOff && loadKey >= 0 && isOpen(load)) return false;
    this.reported.add(stop?.id);
    // That a load was given away has been told where it was read.
    if (loadKey >= 0) new FeedbackNotifier().info('This stop is no longer on your route.');
    return true;
  }

  /** Stands in for a job's uuid. A route that is planned anew has new stops for the same orders. */
  private get signedKey(): string {
    const { stop } = this;
    return stop?.orderId ? `order ${stop.orderId}` : `stop ${stop?.id}`;
  }

  private keyOf(stop?: RouteWayPoint | null): number {
    return this.load?.way_points?.findIndex(({ id }) => id === stop?.id) ?? -1;
  }
}
