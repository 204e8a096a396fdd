import { EventEmitter, Injectable } from '@angular/core';
import { firstValueFrom, merge, type Subscription } from 'rxjs';
import { wait } from '@platform/time';
import { EnvironmentManagerService } from '../../environment/environment-manager.service';
import {
  Job,
  type RouteLoad,
  type RouteWayPoint,
  WasteBagType,
  type ItemFormRecord,
  type ItemView,
  type JobCreationData,
  type JobEvent,
  type JobItem,
  type Json,
} from '../../models';
import { isOpen, loadStatus } from '../../models/route-status';
import { AppService } from '../ui/app.service';
import { fateOf, HttpService } from '../session/http.service';
import { ConsumerQuestions } from './consumer-questions';
import { ConsumerTimelines, timelinePath } from './consumer-timelines';
import { type ChatRecord, chatRecord, hasAppPicture } from '../chats/job-chat-records';
import { awaitedFromConsumer, consumerEvents, driverEvents, driverSteps, itemView } from './job-events';
import { type JobForm, createJobForm } from './job-form';
import { JobRequests, type LoadDetail, type PageMeta } from './job-requests';
import { hasArrived, mergeLoads, replaceStops, type StopReport, stopReport } from './route-records';
import { LoadingIndicatorService } from '../ui/loading-indicator.service';
import { MediaService } from '../media/media.service';
import { SentOnce } from '../session/sent-once';
import { SessionService } from '../session/session.service';
import { WebSocketService } from '../live/web-socket.service';

/** Any record that names a job. */
export type JobRef = Pick<Job, 'uuid'>;

/** The driver's phone sends the items right after the services; both are asked for together. */
const ADDONS_MS = 2000;

/** The jobs of the signed-in user, and what screens hand to one another about them. */
@Injectable({ providedIn: 'root' })
export class JobService extends JobRequests {
  readonly envPayAddons = new EventEmitter<void>();
  readonly envRejectPayAddons = new EventEmitter<void>();
  readonly envApproveItems = new EventEmitter<void>();
  /** The job has taken its question back while it was asked. */
  readonly envQuestionGone = new EventEmitter<void>();
  /** The consumer has answered what a driver waited for. */
  readonly answers = merge(this.envApproveItems, this.envPayAddons, this.envRejectPayAddons, this.envQuestionGone);
  readonly envDoneWasteBagTypes = new EventEmitter<WasteBagType | null>();
  /** Null when the bag picker was closed without a choice. */
  readonly envDonetemBagType = new EventEmitter<Json | null>();
  readonly envRunMessage = new EventEmitter<ChatRecord>();
  readonly envJobDelete = new EventEmitter<void>();
  readonly envDriverTakeJob = new EventEmitter<string>();
  readonly envDriverRejectJob = new EventEmitter<string>();
  readonly envPyloDriverWayPoint = new EventEmitter<void>();
  readonly envGoWaze = new EventEmitter<void>();
  readonly envDriverCompletedJobModal = new EventEmitter<boolean>();

  /** The consumer's jobs as the home screen lists them. */
  jobs: Job[] = [];
  metaPages?: PageMeta;
  wasteBagType: WasteBagType[] = [];

  /** What the open timeline shows; the events are the filtered ones, newest first. */
  selectTimelineJob?: Job;
  currentTimelinejobEvents?: JobEvent[];
  currentTimelineEvent?: JobEvent;
  /** Set only while the driver's timeline opens: unlike `selectTimelineJob`, it is never from an earlier visit. */
  justLoadedJob?: Job;
  /** The job that waits for the consumer to confirm items or to pay for services. */
  selectWiteItemsJob?: Job;
  /** Jobs that may wait for the consumer where the home doesn't list them: answered ones, and those that have news. */
  readonly mayWait = new Set<string>();
  isMapSetDriverMarker = true;
  lngNoReadMess = 0;
  /** The job whose unread messages `lngNoReadMess` counts. */
  noReadMessJobUuid = '';

  /** The job that job creation edits; nothing while a new one is made. */
  selectEditJob: Job | null = null;
  selectJobForm!: JobForm;
  selectItemsFormNew: ItemFormRecord[] = [];
  selectItemsFormUsed: ItemFormRecord[] = [];
  selectItemsFormDebris: ItemFormRecord[] = [];
  selectItemsFormDonation: ItemFormRecord[] = [];
  jobCreationData?: JobCreationData;

  messagesArrayTimeline: ChatRecord[] = [];
  /** The senders' pictures by their paths, each fit for an image's `src`. */
  senderProfileImageBase64: Record<string, string> = {};
  subscribeEnvJobEventMessage?: Subscription;

  /** The driver's open loads. Screens name a load, and a stop in it, by its place in the list. */
  pylo_loads: RouteLoad[] = [];
  pylo_wayPointStatuses: { id: number; name: string }[] = [];
  pylo_missedReasons: { id: number; name: string }[] = [];
  /** The recipient's document, on its way from the age check to the signature. */
  pyloTmpConfirmDelivery: { verificationDocExpiry: Date; verificationDocTypeId: number } | null = null;

  readonly timelines = new ConsumerTimelines(this.webSocketService, this.appService, (uuid) => this.getJobDetail(uuid));
  private readonly questions = new ConsumerQuestions(this.appService);
  private readonly loadChecks = new Map<number, Promise<boolean>>();
  /** Of all stops, and for longer than a page: after a lost answer the next report looks at its own stop first. */
  private readonly stopReports = new SentOnce();
  private itemDataRequest?: Promise<unknown>;

  constructor(
    http: HttpService,
    envService: EnvironmentManagerService,
    readonly mediaService: MediaService,
    readonly appService: AppService,
    readonly webSocketService: WebSocketService,
    readonly sessionService: SessionService,
    readonly loadingIndicatorService: LoadingIndicatorService,
  ) {
    super(http, envService);
    this.initSelectJobForm();
    appService.envIsRouteHome.subscribe(() => (this.jobs = []));
    webSocketService.envAddonsAdded.subscribe((notice) => void this.onAddonsAdded(notice?.jobUuid));
    this.answers.subscribe(() => {
      this.questions.forget();
      if (this.selectWiteItemsJob) this.mayWait.add(this.selectWiteItemsJob.uuid);
    });
    sessionService.envSessionWiped.subscribe(() => this.forgetUser());
  }

  filterJobEvents(events: readonly JobEvent[]): JobEvent[] {
    return consumerEvents(events);
  }

  filterJobdDriverEvents(events: readonly JobEvent[]): JobEvent[] {
    return driverEvents(events);
  }

  /** A timeline of that job that is on top is refreshed instead, and moves on by itself if it has to. */
  async goRouteJobTimelineConsumerPage({ uuid }: JobRef, isStillWanted = () => true): Promise<void> {
    const job = this.timelines.onTop(uuid) ? undefined : await this.timelines.load(uuid);
    if (!isStillWanted()) return;
    const page = this.timelines.onTop(uuid);
    if (page) await page.refresh({ loader: false });
    else if (job) await this.openTimelineOf(job);
    else await this.appService.goRoute(timelinePath({ uuid, jobEvents: [] }));
  }

  /** Hands a loaded job to the consumer's page of its newest event. */
  async openTimelineOf(job: Job): Promise<void> {
    this.setTimelineJob(job);
    await this.appService.goRoute(timelinePath(job));
  }

  /** Tells the newest of the filtered events. */
  setTimelineJob(job: Job, filter = consumerEvents): JobEvent | undefined {
    this.selectTimelineJob = job;
    const events = (this.currentTimelinejobEvents = filter(job.jobEvents));
    if (events.length) this.currentTimelineEvent = events[0];
    return events[0];
  }

  async goRouteJobTimelineDriverPage(job: JobRef, type = 'standart'): Promise<void> {
    const loading = this.timelines.load(job.uuid);
    this.askForItemData();
    const loaded = await loading;
    const newest = loaded && this.setTimelineJob(loaded, driverSteps);
    const isAtStartpoint = newest?.name === 'driverArrivedAtStartpoint';
    const path = isAtStartpoint
      ? ['driver_driver_arrived_at_startpoint_tl']
      : ['driver_driver_job_timeline_page', job.uuid];
    this.justLoadedJob = loaded;
    await this.appService.goRoute(path, null, false, { type }).finally(() => (this.justLoadedJob = undefined));
  }

  /** Fetches what is missing of bag types and materials for the pick-up. Nobody waits for it or hears of a failure. */
  askForItemData(): void {
    this.itemDataRequest ??= Promise.allSettled(
      this.http.quietly(() => [
        this.wasteBagType.length ? undefined : this.getWasteBagsTypes(),
        this.jobCreationData?.materialTypes?.length ? undefined : this.getJobCreationData(),
      ]),
    ).then(() => (this.itemDataRequest = undefined));
  }

  async goReloadJobTimelineConsumerPage(job: JobRef): Promise<void> {
    const loaded = await this.timelines.load(job.uuid);
    if (loaded) this.setTimelineJob(loaded);
  }

  /** Tells what the consumer has to settle, and keeps the job for the screen that asks for it. */
  async onPromiseItemsConfirmationFromDriver(job: Job): Promise<'witeItems' | 'addons' | false> {
    const awaited = awaitedFromConsumer(job);
    if (awaited) this.selectWiteItemsJob = job;
    return awaited;
  }

  /**
   * The one door to the items confirmation and the extra services: opens what the first waiting job needs, and tells
   * whether it did. A load that only catches up doesn't ask again what was left without an answer.
   */
  async openAwaited(jobs: readonly Job[], isCatchUp = false): Promise<boolean> {
    const question = this.questions.next(jobs, isCatchUp);
    if (!question) return false;
    this.putAsideAwaited(jobs);
    // Not awaited: the door has to shut in this very turn.
    void this.onPromiseItemsConfirmationFromDriver(question.job);
    return !!(await this.appService.goRoute([question.path]));
  }

  /** For a tapped notification: the phone may have slept through the news of added services, or asks already. */
  async openAddons(jobUuid: string): Promise<void> {
    if (!this.questions.isShut) await this.onAddonsAdded(jobUuid);
  }

  /** What these jobs wait for counts as asked. */
  putAsideAwaited(jobs: readonly Job[]): void {
    this.questions.putAside(jobs);
  }

  /** Keeps the old list when the answer is none. */
  async getWasteBagsTypes(): Promise<WasteBagType[]> {
    const answer = await this.requestWasteBags();
    if (Array.isArray(answer)) this.wasteBagType = answer.map((json) => new WasteBagType(json));
    return this.wasteBagType;
  }

  initSelectJobForm(): void {
    this.selectItemsFormNew = [];
    this.selectItemsFormUsed = [];
    this.selectItemsFormDebris = [];
    this.selectItemsFormDonation = [];
    this.selectJobForm = createJobForm();
  }

  initCreateJobReshim(): void {
    this.selectEditJob = null;
  }

  /** The reference data, asked for only while the list that is needed is empty. Nothing when they can't be had. */
  async ensureCreationData(needed: keyof JobCreationData): Promise<JobCreationData | undefined> {
    if (!this.jobCreationData?.[needed]?.length) {
      // The request has reported its failure.
      await this.loadingIndicatorService.during(() => this.getJobCreationData().catch(() => undefined));
    }
    return this.jobCreationData;
  }

  async getJobCreationData(): Promise<JobCreationData> {
    const answer: Partial<JobCreationData> | null | undefined = await this.requestCreationData();
    const data: JobCreationData = {
      storeManagements: answer?.storeManagements ?? [],
      receiptTypes: answer?.receiptTypes ?? [],
      packageTypes: answer?.packageTypes ?? [],
      jobWasteBag: answer?.jobWasteBag ?? [],
      materialTypes: answer?.materialTypes ?? [],
    };
    this.mediaService.receiptTypes = data.receiptTypes;
    this.jobCreationData = data;
    const remote = data.storeManagements.filter((store) => store.logoBase64?.includes('https://'));
    await Promise.all(
      remote.map(async (store) => {
        const logo = this.mediaService.transportWeb(store.logoBase64, undefined, false);
        store.logoBase64 = (await logo.catch(() => null)) || null;
      }),
    );
    return data;
  }

  getViewItem(item: JobItem): ItemView {
    return itemView(item);
  }

  /** Follows the chat of the job in `selectTimelineJob`. */
  initTimeline(): void {
    this.uninitTimeline();
    this.subscribeEnvJobEventMessage = this.webSocketService.envJobEventMessage.subscribe((notice: Json) => {
      if (notice['jobUuid'] === this.selectTimelineJob?.uuid) this.addMessage(notice['jobEvent']);
    });
  }

  uninitTimeline(): void {
    this.subscribeEnvJobEventMessage?.unsubscribe();
    this.senderProfileImageBase64 = {};
  }

  initMessagesArrayTimeline(): void {
    const events = (this.selectTimelineJob?.jobEvents ?? []).filter((event) => event.name === 'message');
    if (events.length <= this.messagesArrayTimeline.length) return;
    events.sort((one, other) => one.id - other.id);
    this.messagesArrayTimeline = events.map((event) => this.withPicture(event));
  }

  addMessage(event: Json): void {
    const record = this.withPicture(event);
    this.messagesArrayTimeline = [...this.messagesArrayTimeline.map((message) => ({ ...message })), record];
    this.envRunMessage.emit(record);
  }

  async loadBase64Sender(path: string | null): Promise<void> {
    if (!path || path in this.senderProfileImageBase64) return;
    const pictures = this.senderProfileImageBase64;
    const picture = await this.mediaService.transportWeb(path).catch(() => null);
    if (picture) pictures[path] = picture;
  }

  isCurrentMessgaeUser(record: Pick<ChatRecord, 'senderUuid'>): boolean {
    return record.senderUuid === this.sessionService.currentUser?.uuid;
  }

  /** Takes over a list of loads. */
  applyLoads(answer: readonly Json[], keepsClosed = false): void {
    this.pylo_loads = mergeLoads(this.pylo_loads, answer).filter((load) => keepsClosed || isOpen(load));
  }

  /** Takes over a load's detail, and tells whether it has brought stops. A late answer never sets the load back. */
  applyLoadDetail(loadId: number, detail: LoadDetail | null): boolean {
    const load = this.pylo_loads.find(({ id }) => id === loadId);
    if (!load || !detail?.data) return false;
    const { statusId = 0, way_points } = detail.data;
    if (statusId > load.statusId) load.statusId = statusId;
    if (!way_points?.length) return false;
    replaceStops(load, way_points);
    this.pylo_wayPointStatuses = detail.wayPointStatuses ?? this.pylo_wayPointStatuses;
    this.pylo_missedReasons = detail.missedReasons ?? this.pylo_missedReasons;
    return true;
  }

  /** Reports a stop as done or as missed, but after a lost answer only if it still stands as it was `seen`. */
  reportStop(loadId: number, seen: RouteWayPoint, details?: Partial<StopReport>): Promise<void> {
    const report = stopReport(details);
    const { statusId } = report;
    const call = this.http.inThisTone();
    const stop = () => this.pylo_loads.find(({ id }) => id === loadId)?.way_points?.find(({ id }) => id === seen.id);
    return this.stopReports.send(
      async () => {
        const answer = await call(() => this.setPyloDriverWayPointStaus(loadId, seen.id, report));
        // Only the answer tells what has become of a missed stop. It may be the stop itself, whose status isn't the load's.
        const { way_points } = (answer ?? {}) as NonNullable<LoadDetail['data']>;
        if (isOpen(report)) this.applyLoadDetail(loadId, { data: { way_points } });
        else Object.assign(stop() ?? {}, { statusId, status: this.getPyloWpNameStatus(statusId) });
      },
      async () => {
        this.applyLoadDetail(loadId, await this.getDriverJobPyloById(loadId));
        return hasArrived(report, seen, stop());
      },
    );
  }

  /** Closes a load whose stops are all done, and tells whether the load is closed. */
  checkCompletedLoad(loadIndex: number): Promise<boolean> {
    const load = this.pylo_loads[loadIndex];
    if (!load) return Promise.resolve(true);
    const check = this.loadChecks.get(load.id) ?? this.closeIfDone(load).finally(() => this.loadChecks.delete(load.id));
    this.loadChecks.set(load.id, check);
    return check;
  }

  /** The place of the first open will-call stop, or -1. */
  pyloCheckWillCall(loadIndex: number): number {
    const stops = this.pylo_loads[loadIndex]?.way_points ?? [];
    return stops.findIndex((stop) => stop.quillet_order?.willcall && isOpen(stop));
  }

  getPyloWpNameStatus(statusId: number | string): string {
    return this.pylo_wayPointStatuses.find(({ id }) => String(id) === String(statusId))?.name ?? '';
  }

  setPyloDriverWPCompleted(loadId: number, wayPointId: number, body: object): Promise<unknown> {
    return this.setPyloDriverWayPointStaus(loadId, wayPointId, body);
  }

  /** Opens the route that the driver has to work on; false when there is none. */
  async goToRoute(isStillWanted = () => true): Promise<boolean> {
    const page = await this.loadingIndicatorService.during(() => this.findRoute());
    if (!page || !isStillWanted()) return false;
    await this.appService.goRoute(['driver_schedule_way_points_page', page.key], null, false, { type: page.type });
    return true;
  }

  /** A started load comes before the choice of loads. Without any load in the answer the known ones stay. */
  private async findRoute(): Promise<{ key: number; type: 'wpsList' | 'loadsList' } | null> {
    const loads = (await this.getDriverJobsPylo())?.data;
    if (!Array.isArray(loads) || !loads.length) return null;
    this.applyLoads(loads);
    const key = this.pylo_loads.findIndex((load) => load.statusId > loadStatus.waiting);
    if (key < 0) {
      const canChoose = this.pylo_loads.some((load) => load.stock && !load.stock.isVirtual);
      return canChoose ? { key, type: 'loadsList' } : null;
    }
    const load = this.pylo_loads[key];
    const detail = await this.getDriverJobPyloById(load.id);
    return this.applyLoadDetail(load.id, detail) ? { key: this.pylo_loads.indexOf(load), type: 'wpsList' } : null;
  }

  private async closeIfDone(load: RouteLoad): Promise<boolean> {
    const call = this.http.inThisTone();
    if (isOpen(load)) {
      const open = load.way_points?.filter(isOpen);
      // Stops that were never fetched say nothing about the load.
      if (!open?.every((stop) => stop.stock && load.statusId >= loadStatus.pickedUp)) return false;
      // The pick-up was stored, but the closing of its stop has failed.
      for (const stop of open) await call(() => this.reportStop(load.id, stop));
      await call(() => this.setPyloDriverLoadStatus(load.id, { statusId: loadStatus.closed, stopReason: null }));
      load.statusId = loadStatus.closed;
    }
    this.pylo_loads = this.pylo_loads.filter(({ id }) => id !== load.id);
    return true;
  }

  /** A driver has added services: the consumer is led to what has to be settled. */
  private async onAddonsAdded(jobUuid: string | undefined): Promise<void> {
    if (this.questions.isShut) await wait(ADDONS_MS);
    else await this.loadingIndicatorService.during(() => wait(ADDONS_MS));
    if (!jobUuid || !this.sessionService.token || this.questions.isShut) return;
    const json = await this.readPatiently(jobUuid);
    if (json && this.sessionService.token) await this.openAwaited([new Job(json)]);
  }

  /** Without a word, and again until the back end answers: no further news may come. */
  private async readPatiently(jobUuid: string): Promise<Json | null> {
    for (let failures = 0; this.sessionService.token; failures++) {
      try {
        return await this.http.quietly(() => this.getJobDetail(jobUuid));
      } catch (error) {
        if (fateOf(error) === 'refused') return null;
        await firstValueFrom(this.appService.nextTry(failures));
      }
    }
    return null;
  }

  private withPicture(event: Json): ChatRecord {
    const record = chatRecord(event, this.sessionService.currentUser);
    if (hasAppPicture(record)) {
      this.senderProfileImageBase64[record.senderProfileImagePath!] = record.senderProfileImagePath!;
    } else {
      void this.loadBase64Sender(record.senderProfileImagePath);
    }
    return record;
  }

  private forgetUser(): void {
    this.jobs = [];
    this.metaPages = undefined;
    this.selectTimelineJob = undefined;
    this.currentTimelinejobEvents = undefined;
    this.currentTimelineEvent = undefined;
    this.selectWiteItemsJob = undefined;
    this.mayWait.clear();
    this.questions.forget();
    this.lngNoReadMess = 0;
    this.selectEditJob = null;
    this.initSelectJobForm();
    this.uninitTimeline();
    this.messagesArrayTimeline = [];
    this.pylo_loads = [];
    this.pyloTmpConfirmDelivery = null;
  }
}
