/*
 * Shows the consumer's jobs a page at a time and asks her about those that wait for an answer. The
 * jobs and the page data are kept in JobService; JobList decides which page to request and which
 * answer may be stored, while LiveContent runs the loads and hands their answers to show. Choosing
 * a page comes before starting the load, because JobList uses up the wanted page when the load
 * begins. Socket news, deletions and the page's own actions all end in such a load, apart from
 * news of a single job, which may be read on its own. Dialogs are opened after an answer is stored
 * and the page is in view.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  OnInit,
  ViewChild,
  ViewContainerRef,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { delay, filter, firstValueFrom, map, type Observable } from 'rxjs';
import type { Job } from '@core/models';
import type { MessageModalNativeResult } from '@core/models/dialogs';
import { AppDialogs } from '@core/root/app-dialogs';
import { JobDetailService } from '@core/services/jobs/job-detail.service';
import { waitsForContactless } from '@core/services/jobs/job-events';
import { JobService } from '@core/services/jobs/job.service';
import { LiveContent, type LiveLoad } from '@core/services/live/live-content';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { type JobNotice, SessionService } from '@core/services/session/session.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { ModalService } from '@core/services/ui/modal.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';
import { HActionBarComponent } from '@shared/h-action-bar/h-action-bar.component';
import { HButtonComponent } from '@shared/h-button/h-button.component';
import { HPaginationComponent } from '@shared/h-pagination/h-pagination.component';
import { HTabComponent } from '@shared/h-tab/h-tab.component';
import { consumerChatOpener } from '@shared/job/job-chat';
import { quoteNotice } from '@shared/job/quote-notice';
import { TopFirstPipe } from '@shared/top-first/top-first.pipe';
import { HCardJobComponent } from '../h-card-job/h-card-job.component';
import { HModalReschesuleTheJobComponent } from '../h-modal-reschesule-the-job/h-modal-reschesule-the-job.component';
import { RescheduleFlow } from '../h-modal-reschesule-the-job/reschedule-flow';
import { JobList, type ListAnswer } from './job-list';

// A back end may tell of a change a moment before its list shows it.
const AFTER_UPDATE_MS = 1000;
const AFTER_DELETE_MS = 500;

const priceFound = 'We found the most optimal pricing for your job.';

/** The consumer's jobs, a page at a time, kept current by the live news. */
@Component({
  selector: 'home-consumer-page',
  templateUrl: './home-consumer-page.component.html',
  styles: 'main { padding-top: 10px; }',
  host: { class: 'scenery' },
  imports: [
    HActionBarComponent,
    HButtonComponent,
    HCardJobComponent,
    HModalReschesuleTheJobComponent,
    HPaginationComponent,
    HTabComponent,
    TopFirstPipe,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HomeConsumerPageComponent implements OnInit {
  /**
   * Static, so the element is resolved before ngOnInit starts the first load. It must therefore
   * stay outside conditional blocks of the template.
   */
  @ViewChild('cards', { static: true }) private cards!: ElementRef<HTMLElement>;

  /**
   * Made in a field initialiser because JobList calls inject(). Making it also raises the count by
   * which the list of an older home knows that it is over.
   */
  readonly list = new JobList();
  readonly reschedule = new RescheduleFlow();
  readonly tabMessageBox = consumerChatOpener();
  /**
   * False until the first answer has been stored; show uses this to tell a first load from later
   * ones.
   */
  isInitListJobs = false;

  /**
   * Reads a constructor parameter property, as do the initialisers below, so those properties must
   * be assigned before the fields are initialised.
   */
  private readonly once = runOnce(this.loadingIndicatorService);
  /** A request that came during a load is newer than that load's answer. */
  private requestBeforeLoad?: string;
  private readonly live = new LiveContent({
    load: (load) => {
      this.requestBeforeLoad = this.appDialogs.requestJobUuid;
      return this.list.load(load);
    },
    // A null answer, from an abandoned load, a reply without a body or a list that is over, leaves
    // the shown jobs untouched.
    show: (answer, load) => answer && this.show(answer, load),
    news: [
      this.webSocketService.envJobCompleted,
      this.jobService.answers,
      // In view the core asks for the services itself; over a payment it holds them back.
      this.webSocketService.envAddonsAdded.pipe(filter(() => !this.page.inView)),
    ],
  });

  constructor(
    readonly jobService: JobService,
    private readonly appService: AppService,
    private readonly appDialogs: AppDialogs,
    private readonly webSocketService: WebSocketService,
    private readonly sessionService: SessionService,
    private readonly modalService: ModalService,
    private readonly jobDetailService: JobDetailService,
    private readonly loadingIndicatorService: LoadingIndicatorService,
    private readonly page: PageContext,
    private readonly vcRef: ViewContainerRef,
    private readonly destroyRef: DestroyRef,
  ) {}

  /**
   * The subscriptions are in place before the first load starts, so that news arriving during it
   * is handled too.
   */
  ngOnInit(): void {
    // Ends each subscription with the component. The DestroyRef is passed because ngOnInit runs
    // outside an injection context.
    const on = <T>(event: Observable<T>, react: (value: T) => unknown) =>
      event.pipe(takeUntilDestroyed(this.destroyRef)).subscribe(react);
    // The view is noted when the notice arrives, before the delay. If the page is covered at that
    // moment and back in view 1000 ms later, wasSeen is still false and the list is just reloaded,
    // without a message about the price.
    const updates = this.webSocketService.envJobUpdated.pipe(map((notice) => ({ notice, wasSeen: this.page.inView })));

    on(this.page.entered, () => this.appService.inEnvLoadApp());
    on(this.webSocketService.envJobNewEvent, ({ jobUuid }) => jobUuid && this.onJobNewEvent(jobUuid));
    on(updates.pipe(delay(AFTER_UPDATE_MS)), ({ notice, wasSeen }) =>
      wasSeen && this.page.inView ? this.onJobUpdated(notice) : this.live.reload(),
    );
    on(this.jobService.envJobDelete.pipe(delay(AFTER_DELETE_MS)), () => this.reloadFirstPage());

    // The service may still hold the jobs of an earlier home. Without metaPages, shownPage falls
    // back to 1, so the first answer for page 1 doesn't count as a change of page.
    this.jobService.jobs = [];
    this.jobService.metaPages = undefined;
    void this.loadJobs();
  }

  loadJobs(page = 1): Promise<unknown> {
    // Has to come before the refresh: it sets the page that the next load takes, and makes a
    // running load end with null so that its late answer isn't shown.
    this.list.turnTo(page);
    return this.live.refresh();
  }

  async goPrev(): Promise<void> {
    await this.sessionService.leaveConsumerSide();
  }

  onGoCreateJob(): void {
    void this.appService.goRoute(['discounts_consumer_create_job'], null, true);
  }

  envJobTimeline(job: Job): void {
    // The view is passed as a function, so that it is checked when the service asks and not when
    // this method is called.
    void this.once(() => this.jobService.goRouteJobTimelineConsumerPage(job, () => this.page.inView));
  }

  goReviewConsumer(jobUuid: string): void {
    void this.appService.goRoute(['job_payment_review_consumer_page', jobUuid]);
  }

  onJobDetail(job: Job): void {
    // The route carries no uuid; the job is handed over through these params, which must be set
    // before the route opens.
    this.jobDetailService.params = { jobUuid: job.uuid, type: 'consumer' };
    void this.appService.goRoute(['job_detail_page']);
  }

  async onPostJobForQuote(job: Job): Promise<void> {
    // The reply is replaced by true, so that an empty one still counts as success. A falsy outcome
    // ends here, before the notice and the reload.
    if (!(await this.once(() => this.jobService.requestPriceReviewJob(job.uuid).then(() => true)))) return;
    await this.tell(quoteNotice, 'OK');
    await this.loadJobs();
  }

  onOkReschesule({ uuid: jobUuid }: Job): void {
    // Taken before close(), so that the request doesn't depend on what closing does to the flow.
    // Without a chosen time nothing is sent and the flow isn't closed.
    const { scheduledTime } = this.reschedule;
    if (!scheduledTime) return;
    this.reschedule.close();
    void this.once(async () => {
      await this.jobService.consumerSendJobRescheduleRequest(jobUuid, { jobUuid, scheduledTime });
      // Reached only after the request has succeeded; a rejected one skips the reload.
      await this.loadJobs();
    });
  }

  private show(answer: ListAnswer, load: LiveLoad): void {
    // Read before take replaces metaPages, or the comparison below could find no change.
    const pageBefore = this.list.shownPage;
    // The payment screens lead here when they are left without an answer and have no page beneath them.
    const isReturn = !this.isInitListJobs && !!this.page.query['isReturn'];
    this.list.take(answer);
    // Set after isReturn is worked out, so that just the first answer can count as a return from
    // the payment.
    this.isInitListJobs = true;

    // With j1 requested when the load began and j2 requested since, only j1 is looked up. If j1
    // isn't on the loaded page, nothing is closed.
    const requested = this.jobService.jobs.find(({ uuid }) => uuid === this.requestBeforeLoad);
    if (requested) this.appDialogs.closeSettledRequest(requested);
    // Going from page 1 to 2 starts at the top; reloading page 2 keeps the place she has scrolled
    // to.
    if (this.list.shownPage !== pageBefore) this.cards.nativeElement.scrollTop = 0;
    // The inner whenInView is needed as well: reading the unlisted jobs and waiting for a warning
    // to close take time, in which the page may be left.
    load.whenInView(async () => {
      const unlisted = await this.list.readUnlisted();
      // Comes before askForDrivers, which on a return is told to catch up, so that jobs she has
      // just left unanswered are already put aside by then.
      if (isReturn) this.jobService.putAsideAwaited([...unlisted, ...this.jobService.jobs]);
      // While it tells that the first load has failed, a contactless request would get lost.
      if (this.appService.isOpenWarning5xEerror) await firstValueFrom(this.modalService.modalClosed);
      load.whenInView(() => this.askForDrivers(unlisted, load.isCatchUp || isReturn));
    });
  }

  private askForDrivers(unlisted: Job[], isCatchUp: boolean): void {
    const { jobs } = this.jobService;
    // Turning the page is no reason to ask again for a job of another one.
    void this.jobService.openAwaited(unlisted, true);
    void this.jobService.openAwaited(jobs, isCatchUp);
    // Takes the first waiting job in list order, so two waiting jobs lead to one request per load.
    const waiting = jobs.find(waitsForContactless);
    if (waiting) this.appService.envContactlessCloseJobRequest.emit({ jobUuid: waiting.uuid });
  }

  /**
   * Tries to read just the one job, and reloads the list when that isn't possible or yields
   * nothing. For an unlisted job that she drives, the read gives null and leaves mayWait without
   * it, so no reload follows. A listed job that can't be read does cause one.
   */
  private async onJobNewEvent(jobUuid: string): Promise<void> {
    const { mayWait } = this.jobService;
    // Noted before the read, during which the list may be replaced.
    const isListed = this.list.has(jobUuid);
    // The list that is on its way may hold the job as it was.
    const canRead = this.page.inView && (isListed || !this.list.isLoading);
    const job = canRead ? await this.list.updateDataJob(jobUuid) : null;
    // The driver may have changed the items, and wait for her. What she has put aside isn't asked again.
    if (job && this.page.inView) return void this.jobService.openAwaited([...this.jobService.jobs, job], true);
    // Leaves the job for readUnlisted, which reads it after the next load unless that load lists
    // it.
    if (!canRead) mayWait.add(jobUuid);
    // A job that she drives, or that has gone, is none of the list's.
    if (isListed || mayWait.has(jobUuid)) void this.live.reload();
  }

  private async onJobUpdated({ jobUuid, eventName, isPriceConfirmed }: JobNotice): Promise<void> {
    await this.reloadFirstPage();
    // Undefined when the job isn't on page 1. Then only an isPriceConfirmed event can count as
    // priced: its value '1' passes through Number, whereas other events need the listed job to be
    // a reviewed draft.
    const job = this.jobService.jobs.find(({ uuid }) => uuid === jobUuid);
    // Every frame about a job carries its price state, so the name of the event comes first.
    const isPriced =
      eventName === 'isPriceConfirmed'
        ? Number(isPriceConfirmed) === 1
        : job?.isPriceReviewed === 1 && job.status?.name === 'draft';
    if (!isPriced) return;
    const answer = await this.tell(priceFound, 'Click here to review');
    // CANCEL is the button labelled for the review, not a refusal. The view is checked again
    // because the message may have stood open for long.
    if (answer === 'CANCEL' && this.page.inView) this.goReviewConsumer(jobUuid);
  }

  private reloadFirstPage(): Promise<unknown> {
    this.list.turnTo(1);
    return this.live.reload();
  }

  /**
   * Gives undefined at once when the page is out of view, so callers go on without an answer.
   */
  private async tell(message: string, cancelLabelBtn: string): Promise<MessageModalNativeResult | undefined> {
    if (!this.page.inView) return undefined;
    const messages = [{ style: 'default', message } as const];
    return this.modalService.showMessageModalNativeModal(this.vcRef, { title: 'INFO', messages, cancelLabelBtn });
  }
}
