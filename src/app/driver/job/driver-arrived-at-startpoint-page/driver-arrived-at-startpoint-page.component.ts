/*
 * Shows the items of a job at the pick-up, collects the driver's decisions in a `PickupReport` and
 * sends them in one go. The report comes from `UnsentWork`, so decisions can survive a renewed job
 * or a restart of the app. New readings of the job arrive through `live`, but are only parked in
 * `newest`; `ngDoCheck` swaps job and report once no dialog or request is open. Handlers that
 * alter an entry after a tap first await `mayChange`, and those that open something after a
 * request check that the page is still in view.
 */
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  DoCheck,
  ElementRef,
  OnDestroy,
  OnInit,
  ViewContainerRef,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { EnvironmentManagerService } from '@core/environment/environment-manager.service';
import type { ItemEditorKind, Job, JobWasteBag } from '@core/models';
import { DriverService } from '@core/services/drivers/driver.service';
import { driverSteps, isCalledOff } from '@core/services/jobs/job-events';
import { JobService } from '@core/services/jobs/job.service';
import { LiveContent } from '@core/services/live/live-content';
import { MediaService } from '@core/services/media/media.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { ModalService } from '@core/services/ui/modal.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';
import { waitForRest } from '@platform/stray-taps';
import { BringIntoViewDirective } from '@shared/bring-into-view.directive';
import { HBtnChatComponent } from '@shared/h-btn-chat/h-btn-chat.component';
import { tellCalledOff } from '@shared/job/called-off';
import { BagChooserComponent } from '@shared/job/bag-chooser/bag-chooser.component';
import { ItemHandOver } from '@shared/job/item-list/item-hand-over';
import { ItemRowComponent } from '@shared/job/item-row/item-row.component';
import { driverChatOpener } from '@shared/job/job-chat';
import { jobKind } from '@shared/job/job-kind';
import { PageFrame } from '@shared/page-frame';
import { TopFirstPipe } from '@shared/top-first/top-first.pipe';
import {
  type AddMoreChoice,
  HArrivedAtStatrtpintModalComponent,
} from '../h-arrived-at-statrtpint-modal/h-arrived-at-statrtpint-modal.component';
import { HRejectItemModalComponent } from '../h-reject-item-modal/h-reject-item-modal.component';
import { HServicesItemModalComponent } from '../h-services-item-modal/h-services-item-modal.component';
import { offeredServices } from '../h-services-item-modal/offered-services';
import { ownJob } from '../own-job';
import { readJob, stepSender } from '../step-card/step-sender';
import { UnsentWork } from '../unsent-work';
import { addedEntry, applyEdit, collect, editorRecord, type Entry, isDecided, reject, undo } from './entries';
import { PickupReport, type PickupWork } from './pickup-report';

/** At the pick-up: the driver takes or rejects each item, adds what else there is, and reports it all at once. */
@Component({
  selector: 'driver-job-timeline-page',
  templateUrl: './driver-arrived-at-startpoint-page.component.html',
  styleUrl: './driver-arrived-at-startpoint-page.component.scss',
  host: { class: 'scenery has-chat' },
  imports: [
    PageFrame,
    HBtnChatComponent,
    ItemRowComponent,
    BagChooserComponent,
    BringIntoViewDirective,
    HRejectItemModalComponent,
    HServicesItemModalComponent,
    TopFirstPipe,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverArrivedAtStartpointPageComponent implements OnInit, DoCheck, OnDestroy {
  /**
   * Must stand before `report`: initializers run from top to bottom, and `takeReport` already
   * passes this sender to a new report.
   */
  private readonly sendStep = stepSender();
  job = this.jobService.selectTimelineJob;
  readonly currentEvent = this.jobService.currentTimelineEvent;
  /**
   * Stays undefined without a job. `ngOnInit` then leaves the page, and the getters below cope
   * with the gap until it is gone.
   */
  report = this.job && this.takeReport(this.job);
  /** The rejection dialog shows for it. */
  entryToReject: Entry | null = null;
  isServicesItemModal = false;
  isModalShowItemBagType = false;
  /** The newest item or choice of services. */
  protected added?: Entry | PickupReport['servicesArray'];

  readonly tabMessageBox = driverChatOpener();
  /** Only chooses the bar's right-hand control, which does nothing on this page. */
  protected readonly isDriving = ['driverStartedJob', 'driverInTransit'].includes(this.currentEvent?.name ?? '');
  protected readonly isDecided = isDecided;
  private readonly once = runOnce(this.loader);
  /**
   * Null if no known job type matches the subtype. It is worked out once, from the job the page
   * was opened with.
   */
  private readonly jobType = this.envService.jobTypes.find(({ value }) => value === this.job?.subtype)?.idValue ?? null;
  private readonly live = new LiveContent<Job | undefined>({
    ...ownJob(
      () => this.job,
      async () => this.job && readJob(this.jobService, this.job.uuid),
    ),
    show: (job, load) =>
      load.whenInView(() => {
        // The rows are not replaced here, because a dialog may hold one of the present entries.
        // Calling off can't wait for that and is handled at once.
        this.newest = job;
        if (job) this.leaveCalledOff(job);
      }),
    news: [this.jobService.timelines.newsOf(this.job?.uuid)],
  });
  /** A reading of the job whose rows don't show yet. */
  private newest?: Job;
  /** A page stays in view while the next one is on its way. */
  private isLeaving = false;
  private readonly editor = new ItemHandOver({
    added: (item) => this.itemsList.push((this.added = addedEntry(item))),
    // The index was handed out when the editor opened, so the row is looked up again and a missing
    // one is skipped.
    changed: (item, index) => this.itemsList[index] && applyEdit(this.itemsList[index], item),
    // Only what the driver added has a null id. An item of the job can be rejected, but not
    // removed from the list.
    deleted: (index) => this.itemsList[index]?.id === null && this.itemsList.splice(index, 1),
  });

  constructor(
    private readonly page: PageContext,
    private readonly appService: AppService,
    private readonly jobService: JobService,
    private readonly loader: LoadingIndicatorService,
    private readonly media: MediaService,
    private readonly envService: EnvironmentManagerService,
    private readonly modalService: ModalService,
    private readonly vcRef: ViewContainerRef,
    private readonly driverService: DriverService,
    private readonly unsentWork: UnsentWork,
    private readonly element: ElementRef<HTMLElement>,
  ) {
    // Without an open item, a finger that is still busy with "I have arrived" would complete the pick-up.
    afterNextRender(() => element.nativeElement.querySelectorAll<HTMLElement>('.foot').forEach(waitForRest));
    // Evaluated whenever it is asked, so an entry that waits for its rejection counts as work just
    // as long as it is set.
    page.holdsWork = () => !!this.entryToReject;
    void appService.envSwipeBackIos(element.nativeElement).then(() => this.goPrev());
    // The service is shared, so an answer may belong to another page; `inView` keeps it off this
    // one's entry. An empty answer means that nothing was rejected. `takeUntilDestroyed` without
    // an argument needs the injection context, which is why the subscriptions are made in the
    // constructor.
    driverService.envRejectItemModalHide.pipe(takeUntilDestroyed()).subscribe((answer) => {
      if (answer && this.entryToReject && page.inView) reject(this.entryToReject, answer.reasonValue, answer.imgObj);
    });
    driverService.envServicesItemModalHide.pipe(takeUntilDestroyed()).subscribe((services) => {
      // The new choice replaces the former one as a whole. It is also remembered as the newest
      // addition.
      if (page.inView && this.report) this.added = this.report.servicesArray = services;
    });
  }

  get titlePage(): string {
    return `${this.job ? '#' + this.job.id : 'JOB'} - Items (${this.itemsList.length})`;
  }

  get itemsList(): Entry[] {
    return this.report?.entries ?? [];
  }

  get isApproveItems(): boolean {
    // True for an empty list as well, so a job without items can be completed.
    return this.itemsList.every(isDecided);
  }

  get serviceNames(): string[] {
    const { sentServices = [], unsentServices = [] } = this.report ?? {};
    // What the back end already has comes first, then what still waits to be sent.
    return [...sentServices, ...unsentServices.map(({ name }) => name)];
  }

  ngOnInit(): void {
    if (!this.job) return this.goPrev();
    this.leaveCalledOff(this.job);
    this.fetchPhotos();
    this.jobService.askForItemData();
  }

  /** The rows follow the job as soon as nothing is under way that may be about one of them. */
  ngDoCheck(): void {
    // Runs with every change detection, so a reading that comes during a dialog is tried again
    // after it closes. Until then it stays in `newest`, where a later reading simply overwrites
    // it.
    const { newest, report } = this;
    if (!newest || !report?.mayChange || this.isBusy) return;
    // Cleared before the comparison: a reading that changes nothing is dropped here, not compared
    // again at every pass.
    this.newest = undefined;
    if (!report.isRenewedBy(newest)) return;
    this.job = newest;
    // The report in use may still change at this point, so `takeReport` builds a new one from the
    // fresh job and hands it the work done so far.
    this.report = this.takeReport(newest);
    this.fetchPhotos();
  }

  ngOnDestroy(): void {
    // The report can outlive the page in `UnsentWork`, so it has to learn that no page shows it
    // any longer.
    if (this.report) this.report.isOpen = false;
  }

  bagType({ wasteBag }: Entry): JobWasteBag | undefined {
    return this.jobService.jobCreationData?.jobWasteBag.find(({ id }) => id === wasteBag);
  }

  async onConfirmItem(entry: Entry): Promise<void> {
    if (!(await this.mayChange())) return;
    // A second tap takes the decision back. What the driver added with a photo is collected
    // without asking for another; an item of the job needs a photo taken now, even if it already
    // shows one. Closing the dialog leaves the entry as it was.
    if (entry.isCollected) return undo(entry);
    if (!entry.id && entry.item_image) return collect(entry);
    const answer = await this.modalService
      .showImageConfirmModalV2(this.vcRef, 'CONFIRM', [], { type: 'upload-img', okLabelBtn: 'OK' })
      .catch(() => undefined);
    if (typeof answer === 'object') collect(entry, answer.imgObj);
  }

  async onRejectItem(entry: Entry): Promise<void> {
    if (!(await this.mayChange())) return;
    // Only opens the dialog. The entry is rejected when the answer arrives at the subscription in
    // the constructor.
    if (entry.isRejected) undo(entry);
    else this.entryToReject = entry;
  }

  async goDetail(entry: Entry, index: number): Promise<void> {
    const kind = this.editorKind(entry.type === 'bag');
    // The order saves requests: a donation stops at the missing kind, a sent report at
    // `mayChange`, and the reference data is loaded last. That may take a while, so it also tells
    // whether the page is still in view.
    if (kind && (await this.mayChange()) && (await this.prepareEditor())) {
      await this.editor.edit(kind, this.jobType, editorRecord(entry), index);
    }
  }

  async onAddMore(): Promise<void> {
    if (!(await this.mayChange())) return;
    const choice = await this.modalService
      .showModalFullscreen<AddMoreChoice>(this.vcRef, {}, HArrivedAtStatrtpintModalComponent)
      .catch(() => undefined);
    // 1 stands for services and 0 for an item; a dismissed dialog gives undefined and does
    // nothing. For debris the bag type is asked first, and `onBtnItemBagTypeModal` goes on from
    // there.
    if (choice === 1) await this.onOpenServices();
    else if (choice === 0 && jobKind(this.job).isDebris) this.isModalShowItemBagType = true;
    else if (choice === 0) await this.addItem(null);
  }

  async onBtnItemBagTypeModal(bag: JobWasteBag | null): Promise<void> {
    this.isModalShowItemBagType = false;
    // Null means debris without a bag, which gets the editor 'debris_other' instead of 'debris'.
    await this.addItem(bag);
  }

  async onApproveItems(): Promise<void> {
    const { job, report } = this;
    if (!job || !report) return;
    await this.once(async () => {
      // The job may have been called off without the driver's phone hearing of it.
      await report.send().catch((error) => {
        void this.live.reload();
        // Thrown on so that the lines below are skipped: the work is kept for another try, and
        // `once` still learns of the failure.
        throw error;
      });
      // Forgotten only after the back end has accepted the report, and even if the driver has left
      // the page meanwhile.
      this.unsentWork.forget(job.uuid);
      if (this.page.inView) await this.jobService.goRouteJobTimelineDriverPage(job);
    });
  }

  goPrev(): void {
    // The swipe, a called-off job and the missing job all end here, possibly at nearly the same
    // time. The flag lets the first one through and is reset afterwards, so that the driver can
    // try again if the navigation failed.
    if (this.isLeaving) return;
    this.isLeaving = true;
    if (this.job) this.unsentWork.forget(this.job.uuid);
    void this.appService.goRoute(['driver_schedule_page'], null, true).finally(() => (this.isLeaving = false));
  }

  /** A dialog is open, a request on its way, or the next page, which may be the editor of an item. */
  private get isBusy(): boolean {
    const { appService, element, loader, page } = this;
    return appService.isModalShowed || page.layers.size > 0 || loader.isIndicatorShow || element.nativeElement.inert;
  }

  private leaveCalledOff(job: Job): void {
    // Checking `isLeaving` before telling keeps a second reading from showing the same message
    // again.
    if (!isCalledOff(job) || this.isLeaving) return;
    tellCalledOff(job);
    this.goPrev();
  }

  /** What was sent, or is in doubt, is not begun anew. */
  private takeReport(job: Job): PickupReport {
    // Work is looked up by the job and its latest driver step. `left` may be a report of this run
    // or plain work restored from storage. A report that can't change any more is returned as it
    // is; anything else is taken over into a new report for the given job.
    const report = this.unsentWork.take<PickupReport, PickupWork>(
      job.uuid,
      driverSteps(job.jobEvents)[0]?.id,
      (left) =>
        left instanceof PickupReport && !left.mayChange
          ? left
          : new PickupReport(job, this.jobService, this.driverService, this.sendStep, left),
      { outlivesApp: true },
    );
    // Needed for a reused report too, since `ngOnDestroy` of the earlier page has set it to false.
    report.isOpen = true;
    return report;
  }

  private async addItem(bag: JobWasteBag | null): Promise<void> {
    const kind = this.editorKind(!!bag);
    if (kind && (await this.prepareEditor())) await this.editor.add(kind, this.jobType, bag);
  }

  private async onOpenServices(): Promise<void> {
    if (!this.job) return;
    const { list, load } = offeredServices(this.driverService, this.job);
    // Opens at once if nothing has to be loaded or a list is at hand. Otherwise `then(() => true)`
    // marks a load that finished, so that a failed one leaves the dialog closed.
    this.isServicesItemModal = !load || list.length > 0 || !!(await this.once(() => load().then(() => true)));
  }

  /** What the back end has taken can't be changed, so a "Complete" without an answer is looked into first. */
  private async mayChange(): Promise<boolean> {
    const { report } = this;
    if (report?.isInDoubt) await this.once(() => report.clearDoubt());
    // Read only after the doubt is cleared, since the answer may alter it. Without a report
    // nothing may change.
    return !!report?.mayChange;
  }

  /** A donation's items have no editor here. */
  private editorKind(isBag: boolean): ItemEditorKind | null {
    const { isNew, isUsed, isDebris } = jobKind(this.job);
    if (isDebris) return isBag ? 'debris' : 'debris_other';
    return isNew ? 'new' : isUsed ? 'used' : null;
  }

  /** Tells whether the driver is still here. */
  private async prepareEditor(): Promise<boolean> {
    if (jobKind(this.job).isDebris) await this.jobService.ensureCreationData('materialTypes');
    return this.page.inView;
  }

  private fetchPhotos(): void {
    // The photos load side by side. `fetchPhoto` catches its own failures, so one missing picture
    // doesn't hold up the rest.
    for (const entry of this.itemsList) void this.fetchPhoto(entry);
  }

  private async fetchPhoto(entry: Entry): Promise<void> {
    const path = entry.item_image;
    // Skips rows without a photo and those that already have their picture, so calling this again
    // after a renewal fetches just what is lacking.
    if (!path || entry.item_image_base64) return;
    const picture = await this.media.transportWeb(path, 'thumbnail300', false).catch(() => undefined);
    // The driver may have taken a newer one meanwhile.
    if (entry.item_image === path) entry.item_image_base64 = picture;
  }
}
