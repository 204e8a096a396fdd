/*
 * Keeps one job loaded and current, and derives from its events the step whose card is shown. Each
 * reading passes from getData through follow to take, which stores the job, its step and its
 * contactless state together; toasts, dialogs and navigation wait until the page is in view. A
 * change of step resets what belonged to the old one. The page also claims its job in shared
 * services on entry and releases it when destroyed, so other pages and overlapping timelines
 * depend on that order.
 */
import { ChangeDetectionStrategy, Component, ElementRef, OnDestroy, OnInit, ViewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';
import type { Job, JobEvent } from '@core/models';
import { DriverService } from '@core/services/drivers/driver.service';
import { driverSteps, isCalledOff } from '@core/services/jobs/job-events';
import { JobService } from '@core/services/jobs/job.service';
import { RouteFields } from '@core/services/jobs/route-fields';
import { LiveContent, type LiveLoad } from '@core/services/live/live-content';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { SessionService } from '@core/services/session/session.service';
import { AppService } from '@core/services/ui/app.service';
import { PageContext } from '@platform/page-stack';
import { waitForRest } from '@platform/stray-taps';
import { GpsDialogComponent } from '@shared/gps-dialog/gps-dialog.component';
import { HBtnChatComponent } from '@shared/h-btn-chat/h-btn-chat.component';
import { HPhotoViewerComponent } from '@shared/h-photo-viewer/h-photo-viewer.component';
import { tellCalledOff } from '@shared/job/called-off';
import { driverChatOpener } from '@shared/job/job-chat';
import { type JobKind, jobKind } from '@shared/job/job-kind';
import { onNoticedChat } from '@shared/job/noticed-chat';
import { PageFrame } from '@shared/page-frame';
import { FullScreenMapComponent } from '../../../maps/full-screen-map/full-screen-map.component';
import { HDriverGoogleMapsDirectionStepsComponent } from '../../../maps/h-driver-google-maps-direction-steps/h-driver-google-maps-direction-steps.component';
import { HPointsRoutesMapV2Component } from '../../../maps/h-points-routes-map-v2/h-points-routes-map-v2.component';
import { ArrivalCardComponent } from '../arrival-card/arrival-card.component';
import type { PickupReport } from '../driver-arrived-at-startpoint-page/pickup-report';
import { DriverJobArrivedAtEndpointComponent } from '../driver-job-arrived-at-endpoint/driver-job-arrived-at-endpoint.component';
import { DriverJobItemsCollectedComponent } from '../driver-job-items-collected/driver-job-items-collected.component';
import { DriverJobTimelineDriverAssignedComponent } from '../driver-job-timeline-driver-assigned/driver-job-timeline-driver-assigned.component';
import { HDriverJobCompletedComponent } from '../h-driver-job-completed/h-driver-job-completed.component';
import { HDriverJobCompletionModalV2Component } from '../h-driver-job-completion-modal-v2/h-driver-job-completion-modal-v2.component';
import { HDriverItemsConfirmationFromDriverComponent } from '../notice-cards/h-driver-items-confirmation-from-driver.component';
import { HDriverJobAddonsRejectedComponent } from '../notice-cards/h-driver-job-addons-rejected.component';
import { ownJob } from '../own-job';
import { type Destination, destinationOf } from '../step-card/destination';
import type { AwaitReload } from '../step-card/step-card';
import { StepSheetComponent } from '../step-card/step-sheet.component';
import { UnsentWork } from '../unsent-work';
import { ContactlessClose } from './contactless-close';

/**
 * Stands in when the route has no uuid. The route's own value stays undefined then, so claimJob
 * sets no current uuid and tellRobot stays silent.
 */
const DEMO_JOB = 'a96f3d32-1071-11ea-b226-06eb9a000287';

/** Where a driver carries a job out: one card for the step that the job is at. */
@Component({
  selector: 'driver-job-timeline-page',
  templateUrl: './driver-job-timeline-page.component.html',
  styles: 'full-screen-map { --kind-used: #ffd300 }',
  host: { class: 'scenery has-chat' },
  imports: [
    ArrivalCardComponent,
    DriverJobArrivedAtEndpointComponent,
    DriverJobItemsCollectedComponent,
    DriverJobTimelineDriverAssignedComponent,
    FullScreenMapComponent,
    GpsDialogComponent,
    HBtnChatComponent,
    HDriverGoogleMapsDirectionStepsComponent,
    HDriverItemsConfirmationFromDriverComponent,
    HDriverJobAddonsRejectedComponent,
    HDriverJobCompletedComponent,
    HDriverJobCompletionModalV2Component,
    HPhotoViewerComponent,
    HPointsRoutesMapV2Component,
    PageFrame,
    StepSheetComponent,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverJobTimelinePageComponent implements OnInit, OnDestroy {
  /**
   * Not there before the first rendering, so beginStep has to cope without it when ngOnInit takes
   * over a job at once.
   */
  @ViewChild('body') private body?: ElementRef<HTMLElement>;

  /**
   * Set together with currentEvent by take alone, so the two belong to the same reading. A refused
   * or cancelled reading leaves both as they were.
   */
  job?: Job;
  currentEvent?: JobEvent;
  viewerBase64Photo: string | null = null;
  isJobCompletionModal = false;

  /** The proof photo, for a contactless request. */
  private completionConfirmationMediaItemPaths: string[] = [];
  private readonly routeUuid: string | undefined = this.page.params['uuid'];
  private readonly uuid = this.routeUuid ?? DEMO_JOB;
  /**
   * Any value but the default lets goPrev return to the previous page, and it is handed on to the
   * items screen.
   */
  private readonly typePage = String(this.page.query['type'] || 'standart');
  private readonly openChat = driverChatOpener();
  /** A page stays in view while the next one is on its way, and must not ask for a second. */
  private isLeaving = false;
  /** The items screen is opened once for its step. */
  private hasOpenedItems = false;
  /**
   * The status name at the last reading in view. Comparing with it gives one toast for two
   * readings of "expired", and a new one if the name changes.
   */
  private toldStatus?: string;

  protected readonly live = new LiveContent<Job>({
    ...ownJob(
      () => this.job,
      () => this.getData(),
      (load) => this.onFailed(load),
    ),
    // The first two notices below cause a reading whichever job they name; only the update notice
    // is filtered by uuid.
    show: (job, load) => this.follow(job, load),
    news: [
      this.webSocketService.envJobNewEvent,
      this.webSocketService.envJobCompleted,
      this.webSocketService.envJobUpdated.pipe(filter((notice) => notice?.jobUuid === this.uuid)),
    ],
  });
  /**
   * Must stay below uuid and live, which it is given as it is made, and in a field, since it
   * injects its services itself.
   */
  readonly contactless = new ContactlessClose(this.uuid, this.live, () => this.tabMessageBox());

  constructor(
    private readonly page: PageContext,
    protected readonly appService: AppService,
    protected readonly jobService: JobService,
    private readonly sessionService: SessionService,
    private readonly webSocketService: WebSocketService,
    private readonly driverService: DriverService,
    private readonly routeFields: RouteFields,
    private readonly unsentWork: UnsentWork,
    element: ElementRef<HTMLElement>,
  ) {
    // A timeline that is cleared away ends after this one was made.
    page.entered.pipe(takeUntilDestroyed()).subscribe(() => this.claimJob());
    onNoticedChat(() => {
      // While the items screen covers this page, the page is out of view but still the one to open
      // the chat for its job.
      if (page.inView || this.hasOpenedItems) this.tabMessageBox();
    });
    // A swipe counts as the driver's own wish, so it goes through onBack, which can drop unsent
    // work, and not straight to goPrev.
    void appService.envSwipeBackIos(element.nativeElement).then(() => this.onBack());
  }

  get titlePage(): string {
    return this.job ? `#${this.job.id}` : 'JOB';
  }

  /** Set during the two drives. */
  protected get destination(): Destination | undefined {
    return this.job && this.currentEvent && destinationOf(this.job, this.currentEvent.name);
  }

  protected get kind(): JobKind {
    return jobKind(this.job);
  }

  private get isVerified(): boolean {
    return Boolean(this.sessionService.currentUser?.driver?.isVerified);
  }

  /**
   * The uuid is claimed before loading starts. An unverified user gets no request at all, but a
   * waiting notification is still answered so that it can go on.
   */
  ngOnInit(): void {
    this.claimJob();
    if (!this.isVerified) return this.tellRobot();
    const { justLoadedJob } = this.jobService;
    // Shows a job loaded just before at once, provided it is this one. If take turns it down, as
    // for a cancelled job, job stays empty and the page loads as if it had none.
    if (justLoadedJob?.uuid === this.uuid) this.take(justLoadedJob);
    void (this.job ? this.live.reload() : this.live.refresh());
    this.jobService.askForItemData();
  }

  ngOnDestroy(): void {
    // One that is cleared away from under another page must not take that page's job along.
    if (this.driverService.curentJobuuid === this.routeUuid) this.driverService.curentJobuuid = '';
  }

  goRefresh(): Promise<unknown> {
    return this.live.refresh();
  }

  /**
   * Hands the running refresh to the card, which can so wait for its end.
   */
  onUpdateJobData(awaitReload: AwaitReload): void {
    awaitReload(this.goRefresh());
  }

  /** The driver's own wish, unlike a failed load. The items that lie beneath go on with what they have. */
  protected onBack(): void {
    if (!this.appService.holdsWork) this.unsentWork.forget(this.uuid);
    this.goPrev();
  }

  /**
   * Several readings may ask to leave while the next page is on its way; the flag lets the first
   * through. It is cleared when goRoute ends, even by failure, so that leaving can be tried again,
   * but it stays set after goBack.
   */
  goPrev(): void {
    if (this.isLeaving) return;
    this.isLeaving = true;
    // Going back needs both another page type and a page to go back to; otherwise the schedule
    // opens, unless unfinished work is held beneath.
    const isOver = this.typePage !== 'standart' && this.appService.canGoBack();
    if (isOver || this.appService.holdsWork) this.appService.goBack();
    else void this.appService.goRoute(['driver_schedule_page'], null, true).finally(() => (this.isLeaving = false));
  }

  tabMessageBox(): void {
    if (this.job) void this.openChat(this.job);
  }

  protected onViewJobCompletionModal(photoPath: string): void {
    // Kept in a field because the photo is needed only later, if the driver picks the contactless
    // way in the dialog.
    this.completionConfirmationMediaItemPaths = [photoPath];
    this.isJobCompletionModal = true;
  }

  protected onWithPin(): void {
    this.isJobCompletionModal = false;
    void this.appService.goRoute(['job_with_pin']);
  }

  protected onWithSign(): void {
    this.isJobCompletionModal = false;
    void this.appService.goRoute(['job_with_sign']);
  }

  protected onWithContactless(): void {
    this.isJobCompletionModal = false;
    void this.contactless.request(this.completionConfirmationMediaItemPaths);
  }

  protected onCancelEnableGps(): void {
    void this.appService.goRoute(['driver_status'], null, true);
  }

  /**
   * Runs at the start, at each entry and after each reading in view, since another timeline may
   * have put its own job into these shared fields meanwhile.
   */
  private claimJob(): void {
    if (this.routeUuid) this.driverService.curentJobuuid = this.routeUuid;
    if (this.job) this.jobService.selectTimelineJob = this.job;
  }

  private async getData(): Promise<Job> {
    const job = this.isVerified ? await this.jobService.timelines.load(this.uuid) : undefined;
    // A missing job becomes a rejection without a reason, so live treats it as a failed load; an
    // unverified user gets there without a request.
    return job ?? Promise.reject();
  }

  /**
   * The job is taken over at once, even under another page, but what the driver should notice
   * waits for the view. The result of take is kept for that later moment.
   */
  private follow(job: Job, load: LiveLoad): void {
    const isTaken = this.take(job);
    load.whenInView(() => {
      if (this.isLeaving) return;
      const stepName = this.currentEvent?.name;
      // Comes before the departure below, so that dialogs for a job that is over or past this step
      // are closed first.
      void this.contactless.tell(job, stepName === 'driverArrivedAtEndpoint', load.isCatchUp);
      // An expired job stays on screen, and each news loads it again.
      if (job.status?.name !== this.toldStatus) tellCalledOff(job);
      this.toldStatus = job.status?.name;
      // The toast has gone out by now: a cancelled job is told first, then left.
      if (!isTaken) return this.goPrev();
      this.claimJob();
      if (stepName === 'driverArrivedAtStartpoint' && !isCalledOff(job)) this.openItems();
    });
    // Outside the wait for the view, because a notification has to get its answer even if the page
    // is covered.
    if (load.isFirst) this.tellRobot();
  }

  /** False for a job that has no step to show. */
  private take(job: Job): boolean {
    // The list starts with the newest step: of driverAssigned and driverStartedJob, it is
    // driverStartedJob.
    const [step] = driverSteps(job.jobEvents);
    if (!step || job.status?.name === 'canceled') return false;
    // Has to run before currentEvent is replaced, as it needs the old step. A new event with the
    // same name keeps the dialog and the scroll position.
    if (step.name !== this.currentEvent?.name) this.beginStep();
    this.job = job;
    this.currentEvent = step;
    // The server's value replaces the local one at each reading, before contactless.tell acts on
    // it.
    this.contactless.closeId = Number(job.contactlessCloseId);
    return true;
  }

  private beginStep(): void {
    this.isJobCompletionModal = false;
    this.hasOpenedItems = false;
    this.routeFields.clear();
    // The full-screen map is closed through a service shared by the app, so a covered page leaves
    // it alone.
    if (this.page.inView) this.appService.leaveFullScreanMap();
    if (!this.body) return;
    this.body.nativeElement.scrollTop = 0;
    // Still the previous step here, so the first job does not wait: no card was there to be
    // tapped.
    if (this.currentEvent) waitForRest(this.body.nativeElement);
  }

  /** Those of this job may lie beneath, half-filled: a notification leads back to them. */
  private openItems(): void {
    if (this.hasOpenedItems) return;
    // Set before navigating, so that a reading that arrives meanwhile does not open a second
    // screen; beginStep clears it for the next step.
    this.hasOpenedItems = true;
    // Looked up by job and event, so a report from another arrival is not picked up. The event is
    // set, because follow comes here only after take succeeded.
    const report = this.unsentWork.find<PickupReport>(this.uuid, this.currentEvent!.id);
    if (report?.isOpen) this.appService.goBack();
    else void this.appService.goRoute(['driver_driver_arrived_at_startpoint_tl'], null, false, { type: this.typePage });
  }

  private onFailed(load: LiveLoad): void {
    // A job already on screen survives a failed reading, and for an unverified user ngOnInit has
    // answered the notification before.
    if (this.job || !this.isVerified) return;
    // Leaving waits for the view, while the notification is answered right away.
    load.whenInView(() => this.goPrev());
    this.tellRobot();
  }

  /** A tapped notification waits for this before it goes on to the chat. */
  private tellRobot(): void {
    if (!this.routeUuid) return;
    this.appService.envEndItemRobot.emit({ type: 'goRoute', routArr: ['driver_driver_job_timeline_page', this.uuid] });
  }
}
