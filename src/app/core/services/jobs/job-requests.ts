/*
 * Turns each call of the app into one request to the back end: it joins a base address from the
 * environment with an encoded path, hands that to `HttpService` and returns the promise. Requests
 * about jobs start from `apiUrl`, those about loads from `apiPyloUrl`, and four private helpers
 * build the prefixes that several methods share. Everything that happens to a job, from the
 * confirmed items to the review, is posted through `setJobEvent`. Reading loads and reporting
 * their status goes through one `RouteAnswers` object, which therefore sees both. The class is
 * abstract and keeps two requests protected for its subclass.
 */
import type { JobCreationData, Json } from '../../models';
import type { EnvironmentManagerService } from '../../environment/environment-manager.service';
import type { HttpService, Late } from '../session/http.service';
import { RouteAnswers } from './route-answers';

/**
 * Each part may be absent, and `data` and `way_points` may also be null, so a load whose stops are
 * unknown differs from one with an empty list.
 */
export interface LoadDetail {
  data?: { statusId?: number; way_points?: Json[] | null } | null;
  wayPointStatuses?: { id: number; name: string }[];
  missedReasons?: { id: number; name: string }[];
}

/**
 * Other fields of the answer stay reachable as `unknown` and have to be narrowed before use.
 */
export interface PageMeta {
  current_page: number;
  last_page: number;
  [other: string]: unknown;
}

export interface PagedJson {
  data: Json[];
  meta: PageMeta;
}

/** A page of past jobs. A driver's also tells of his money: see `PaymentStatistics` and `Payout`. */
export interface HistoryJson extends Partial<PagedJson> {
  paymentStatistics?: Json | null;
  payouts?: Json[] | null;
}

export interface ScanAnswer {
  status: 'ok' | 'error';
  message?: string;
}

/**
 * Keeps an id within its own part of the path: "a/b" becomes "a%2Fb" and can't lead to another
 * address. Numbers are accepted too and come out as text.
 */
const segment = encodeURIComponent;

/** The requests about jobs and about retail-route loads, one method each. */
export abstract class JobRequests {
  /**
   * The initializer reads `this.http`, so it relies on the constructor's parameter being assigned
   * first.
   */
  private readonly route = new RouteAnswers(this.http);

  constructor(
    readonly http: HttpService,
    readonly envService: EnvironmentManagerService,
  ) {}

  /**
   * Read anew for each request, so a change of environment counts from the next call on. Paths are
   * appended without a slash, which means that the base addresses must end with one.
   */
  get env(): EnvironmentManagerService['env'] {
    return this.envService.env;
  }

  getConsumerJobs(page = 1): Promise<PagedJson> {
    return this.http.get(`${this.env.apiUrl}auth-consumer/jobs?page=${page}`, true);
  }

  getJobsArchived(page = 1): Promise<HistoryJson | null> {
    return this.http.get(`${this.env.apiUrl}auth-consumer/jobs/archived?page=${page}`, true);
  }

  getDriverJobsArchived(page = 1): Promise<HistoryJson | null> {
    return this.http.get(`${this.env.apiUrl}auth-driver/jobs/history?page=${page}`, true);
  }

  getDriverJobsScheduled(page = 1): Promise<PagedJson> {
    return this.http.get(`${this.env.apiUrl}jobs-scheduled?page=${page}`, true);
  }

  getDriverJobsUnassigned(page = 1): Promise<PagedJson> {
    return this.http.get(`${this.env.apiUrl}jobs-unassigned?page=${page}`, true);
  }

  /**
   * Uses `postOnce`, as `setJobEvent` does, and passes `late` on untouched.
   */
  createJob(body: object, late?: Late<Json | null>): Promise<Json | null> {
    return this.http.postOnce(`${this.env.apiUrl}jobs`, body, late);
  }

  updateJob(body: object, jobUuid: string): Promise<Json | null> {
    return this.http.put(this.consumerJob(jobUuid), body);
  }

  requestPriceReviewJob(jobUuid: string): Promise<unknown> {
    return this.http.post(`${this.consumerJob(jobUuid)}/request-price-confirmation`, {});
  }

  /** The full job with its events and helpers. */
  getJobDetail(jobUuid: string): Promise<Json | null> {
    return this.http.get(`${this.env.apiUrl}jobs/timeline/${segment(jobUuid)}`);
  }

  jobGetDetail(jobUuid: string): Promise<Json | null> {
    return this.http.get(this.job(jobUuid));
  }

  jobDelete(jobUuid: string): Promise<unknown> {
    return this.http.delete(this.job(jobUuid));
  }

  getDriverDetail(driverUuid: string): Promise<Json | null> {
    return this.http.get(`${this.env.apiUrl}drivers/${segment(driverUuid)}`);
  }

  getDriverLiveLocation(jobUuid: string): Promise<{ driverLiveLocationLatlng?: string | null } | null> {
    return this.http.get(`${this.job(jobUuid)}/driver-live-location`);
  }

  applyCoupon(jobUuid: string, code: string): Promise<unknown> {
    return this.http.post(`${this.consumerJob(jobUuid)}/apply-coupon`, { code });
  }

  removeCoupon(jobUuid: string): Promise<unknown> {
    return this.http.post(`${this.consumerJob(jobUuid)}/remove-coupon`, {});
  }

  /**
   * Takes paths and no image data, so the photos need their paths before this is called.
   */
  goContactlessCloseRequest(jobUuid: string, mediaItemPaths: string[]): Promise<unknown> {
    return this.http.post(`${this.driverJob(jobUuid)}/contactless-close-request`, {
      completionConfirmationMediaItemPaths: mediaItemPaths,
    });
  }

  /** 2 accepts the driver's request to close the job by a photo, 3 rejects it. */
  goConsumerContactlessCloseResponse(jobUuid: string, contactlessCloseId: 2 | 3): Promise<unknown> {
    // `waitsForContactless` holds only for the id 1, so either answer ends the wait once the job
    // carries it.
    return this.http.post(`${this.consumerJob(jobUuid)}/contactless-close-response`, { contactlessCloseId });
  }

  acceptOrRejectUnassigned(jobUuid: string, acceptStatus: boolean): Promise<{ message?: string } | null> {
    return this.http.put(`${this.driverJob(jobUuid)}/accept-or-reject-unassigned`, { acceptStatus }, true);
  }

  /** Moves a job to now; offered in development only. */
  demoJobUpgradeDate(jobUuid: string): Promise<unknown> {
    return this.http.post(`${this.job(jobUuid)}/makenow`, null);
  }

  /** Reports a step of a job. An arrival that is refused answers `status` "error". */
  setJobEvent(jobUuid: string, body: object, eventName: string, late?: Late<Json | null>): Promise<Json | null> {
    // The job goes into the path and the event's name into the query, so both are encoded.
    // `job-events` picks out events by these names.
    return this.http.postOnce(`${this.job(jobUuid)}/event?type=${segment(eventName)}`, body, late);
  }

  /**
   * Once this is the newest event about the items and brings no `changedItems`,
   * `awaitedFromConsumer` stops answering "witeItems".
   */
  approveItems(jobUuid: string): Promise<unknown> {
    return this.setJobEvent(jobUuid, {}, 'itemsConfirmedFromConsumer');
  }

  /**
   * Settles the services alone: `newestItemsEvent` skips this event, so changed items still wait
   * for their confirmation.
   */
  addonsRejected(jobUuid: string): Promise<unknown> {
    return this.setJobEvent(jobUuid, {}, 'addonsRejected');
  }

  consumerSendJobRescheduleRequest(
    jobUuid: string,
    body: { jobUuid: string; scheduledTime: string },
  ): Promise<Json | null> {
    return this.setJobEvent(jobUuid, body, 'jobRescheduled');
  }

  consumerSendDriverReview(
    body: { jobUuid: string; rating: number | null; body: string },
    late?: Late<Json | null>,
  ): Promise<Json | null> {
    // The path takes its uuid from the body, so the two can't differ.
    return this.setJobEvent(body.jobUuid, body, 'reviewSubmitted', late);
  }

  getDriverJobsPylo(): Promise<{ data?: Json[] } | null> {
    // `read` gets a function and so decides itself when the request starts, whereas `report` gets
    // a request that is already under way.
    return this.route.read(() => this.http.get(`${this.env.apiPyloUrl}auth-driver/pro-client/loads`, true));
  }

  getDriverJobPyloById(loadId: number): Promise<LoadDetail | null> {
    return this.route.read(() => this.http.get(this.load(loadId), true));
  }

  setPyloDriverLoadStatus(loadId: number, body: { statusId: number; stopReason: string | null }): Promise<unknown> {
    return this.route.report(this.http.put(this.load(loadId), body));
  }

  setPyloDriverWayPointStaus(loadId: number, wayPointId: number, body: object): Promise<unknown> {
    return this.route.report(this.http.put(`${this.load(loadId)}/way-point/${segment(wayPointId)}`, body));
  }

  /** Answers a record, or a list that begins with "ok". */
  checkBagBarCode(loadId: number, barcode: string): Promise<ScanAnswer | string[]> {
    return this.route.report(this.http.post(`${this.load(loadId)}/check-bag`, { barcode }, false, true));
  }

  checkReturnToStockBagBarCode(loadId: number, barcode: string): Promise<ScanAnswer | string[]> {
    return this.http.post(`${this.load(loadId)}/check-order`, { barcode });
  }

  /**
   * Protected like `requestCreationData`, so other classes can reach these lists only through what
   * the subclass offers.
   */
  protected requestWasteBags(): Promise<unknown> {
    return this.http.get(`${this.env.apiUrl}jobs/waste/bags`);
  }

  protected requestCreationData(): Promise<JobCreationData> {
    return this.http.get(`${this.env.apiUrl}jobs/create`);
  }

  private job(uuid: string): string {
    return `${this.env.apiUrl}jobs/${segment(uuid)}`;
  }

  private consumerJob(uuid: string): string {
    return `${this.env.apiUrl}auth-consumer/jobs/${segment(uuid)}`;
  }

  private driverJob(uuid: string): string {
    return `${this.env.apiUrl}auth-driver/jobs/${segment(uuid)}`;
  }

  /**
   * Load 4 gives "auth-driver/pro-client/loads/4" after the base address; the status, stop and
   * scan requests build on it.
   */
  private load(id: number): string {
    return `${this.env.apiPyloUrl}auth-driver/pro-client/loads/${segment(id)}`;
  }
}
