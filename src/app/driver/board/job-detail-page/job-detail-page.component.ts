/*
 * Shows one job, read afresh by its uuid when the page opens, with the actions that fit the type
 * it was opened with. The parameters are taken from JobDetailService once, load fetches the job,
 * and show puts it on the screen with its item rows and pictures. Accepting and declining only
 * emit an event that carries the uuid, whereas cancelling sends its request from here. Loading,
 * accepting and cancelling share one runner, and isLeaving keeps the page from going back twice.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, DestroyRef, ElementRef, OnInit, ViewContainerRef } from '@angular/core';
import { type ItemView, Job } from '@core/models';
import { formatUtc } from '@core/models/dates';
import { JobDetailService } from '@core/services/jobs/job-detail.service';
import { itemView } from '@core/services/jobs/job-events';
import { JobService } from '@core/services/jobs/job.service';
import { HttpService } from '@core/services/session/http.service';
import { SentOnce } from '@core/services/session/sent-once';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';
import { waitForRest } from '@platform/stray-taps';
import { confirm, type Question } from '@shared/confirm/confirm';
import { warnField } from '@shared/field-warning/field-warning';
import { HBtnChatComponent } from '@shared/h-btn-chat/h-btn-chat.component';
import { HPhotoViewerComponent } from '@shared/h-photo-viewer/h-photo-viewer.component';
import { DollarsPipe } from '@shared/job/dollars';
import { ExtraServicesComponent } from '@shared/job/extra-services/extra-services.component';
import { itemName } from '@shared/job/item-name';
import { JobAddressComponent } from '@shared/job/job-address/job-address.component';
import { consumerChatOpener, helperChatOpener } from '@shared/job/job-chat';
import { type JobKind, jobKind } from '@shared/job/job-kind';
import { quoteNotice } from '@shared/job/quote-notice';
import { PageFrame } from '@shared/page-frame';
import { FullScreenMapComponent } from '../../../maps/full-screen-map/full-screen-map.component';
import { HPointsRoutesMapComponent } from '../../../maps/h-points-routes-map/h-points-routes-map.component';
import { isBag, JobPictures } from './job-pictures';

/**
 * The messages read on as one text with the word to type in red. That word has to stay the same as
 * keyBlockOkButton, or the dialog would ask for one word and name another as its key.
 */
const cancelQuestion: Question = {
  title: 'Cancel Job',
  type: 'ok&cancel',
  typeColor: 'okWar',
  okLabelBtn: 'YES CANCEL',
  keyBlockOkButton: 'CANCEL',
  hitBlockOkButtonInput: 'Please type CANCEL here',
  messages: [
    { style: 'default', message: 'Are you sure you want to cancel this job?' },
    { style: 'default', message: 'Please type' },
    { style: 'red', message: '"CANCEL"' },
    { style: 'default', message: 'to confirm.' },
  ],
};

const declineQuestion: Question = {
  title: 'Decline Job',
  type: 'ok&cancel',
  typeColor: 'okWar',
  okLabelBtn: 'YES DECLINE',
  messages: [{ style: 'bold', message: 'I am not interested in this job.' }],
};

/** One job to read. A driver answers an offer here, and the customer may cancel. */
@Component({
  selector: 'job-detail-page',
  templateUrl: './job-detail-page.component.html',
  styleUrl: './job-detail-page.component.scss',
  host: { class: 'scenery', '[class.has-chat]': 'openChat' },
  imports: [
    PageFrame,
    DollarsPipe,
    ExtraServicesComponent,
    FullScreenMapComponent,
    HBtnChatComponent,
    HPhotoViewerComponent,
    HPointsRoutesMapComponent,
    JobAddressComponent,
    NgTemplateOutlet,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class JobDetailPageComponent implements OnInit {
  /**
   * May be missing: then ngOnInit reads nothing and the title stays "DETAIL JOB".
   */
  private readonly params = this.jobDetailService.params;
  readonly jobDetailType = this.params?.type ?? '';
  selectJob?: Job;

  /**
   * Made in a field initializer because JobPictures calls inject, which works only in an injection
   * context.
   */
  protected readonly pictures = new JobPictures();
  protected readonly quoteNotice = quoteNotice;
  protected items: (ItemView & { isBag: boolean })[] = [];

  private readonly consumerChat = consumerChatOpener();
  private readonly helperChat = helperChatOpener();
  private readonly once = runOnce(this.loadingIndicatorService);
  /**
   * Kept for the life of the page and not made per tap, so that repeated attempts to cancel go
   * through the same instance.
   */
  private readonly cancelling = new SentOnce();
  /** Going back takes a moment, in which a second tap would answer again and close the list as well. */
  private isLeaving = false;

  constructor(
    protected readonly appService: AppService,
    private readonly jobService: JobService,
    private readonly jobDetailService: JobDetailService,
    private readonly http: HttpService,
    private readonly loadingIndicatorService: LoadingIndicatorService,
    private readonly page: PageContext,
    private readonly vcRef: ViewContainerRef,
    private readonly destroyRef: DestroyRef,
    private readonly element: ElementRef<HTMLElement>,
  ) {}

  /**
   * A job 12 of a type named "Moving" gives "MOVING #12". Without a type the name is left empty
   * and only the number is shown.
   */
  get titlePage(): string {
    const job = this.selectJob;
    return job ? `${job.type?.name ?? ''} #${job.id}`.toUpperCase() : 'DETAIL JOB';
  }

  get kind(): JobKind {
    return jobKind(this.selectJob);
  }

  /**
   * A job without a status counts as open, since the empty name is not among the three closed
   * ones. The button still needs a loaded job, the consumer type and a contactlessCloseId other
   * than 1.
   */
  get showJobCancelBtn(): boolean {
    const job = this.selectJob;
    const isOpen = !['draft', 'canceled', 'completed'].includes(job?.status?.name ?? '');
    return this.jobDetailType === 'consumer' && !!job && isOpen && job.contactlessCloseId !== 1;
  }

  /**
   * A disposal job tells the time at its start point, any other kind the time at its end point.
   */
  get time(): string | null | undefined {
    const job = this.selectJob;
    return this.kind.isDisposal
      ? job?.consumerStartpointTimePreferenceFormattedOne
      : job?.consumerEndpointTimePreferenceFormatted;
  }

  get jobDeliveryDate(): string | null {
    return formatUtc(this.selectJob?.scheduledTime, 'MM/dd/yyyy');
  }

  get textRequirement(): string {
    const requirements: { name: string }[] = this.selectJob?.waystation?.['requirements'] ?? [];
    return requirements.map(({ name }) => name).join(', ');
  }

  /** Nothing where the page has no chat tab. */
  get openChat(): ((job: Job) => unknown) | undefined {
    // The consumer type is looked at first, so it wins over the helper flag. A helper gets his
    // chat only when the job has a driver, and not on an offer. The host class has-chat follows
    // the same getter.
    if (this.selectJob && this.jobDetailType === 'consumer') return this.consumerChat;
    const helps = this.params?.isDriverHelper && this.jobDetailType !== 'accept-job';
    return helps && this.selectJob?.driver ? this.helperChat : undefined;
  }

  ngOnInit(): void {
    const { params } = this;
    if (params) void this.once(() => this.load(params.jobUuid));
  }

  goPrev(): void {
    // A call while the page is out of view leaves isLeaving unset, so a later one can still go
    // back.
    if (this.isLeaving || !this.page.inView) return;
    this.isLeaving = true;
    this.appService.goBack();
  }

  /** The customer may have moved the job since it was read, and the driver shall know the day that he accepts. */
  async onAccept(): Promise<void> {
    const { selectJob: seen } = this;
    if (!seen) return;
    await this.once(async () => {
      // A failed read becomes null, and then the job on the screen stands in for the fresh one.
      // Its time equals itself, so the offer is still accepted.
      const json = await this.http.quietly(() => this.jobService.jobGetDetail(seen.uuid)).catch(() => null);
      // Nothing may follow the end of the session.
      const isSignedIn = !!this.jobService.sessionService.token && !this.appService.isLoggingOut;
      // The read takes time, in which the page may have left the view. An answer must not go out
      // from there.
      if (!this.page.inView || !isSignedIn) return;
      const job = json ? new Job(json) : seen;
      if (timeOf(job) === timeOf(seen)) return this.answerOffer('envDriverTakeJob');
      // The fresh job replaces the one that was seen, so the next tap on accept compares with the
      // new time and goes through unless the time has moved again.
      this.show(job);
      const { nativeElement } = this.element;
      const text = 'The time has changed. Please check it before you accept.';
      void warnField(nativeElement.querySelector<HTMLElement>('.when'), text, { above: 100, yellow: true });
      waitForRest(nativeElement.querySelector('.foot')!);
    });
  }

  async onDecline(): Promise<void> {
    // Declining needs no fresh read, as the time makes no difference to it. answerOffer looks at
    // isLeaving after the dialog, which may have stood open for long.
    if (await confirm(this.vcRef, declineQuestion)) this.answerOffer('envDriverRejectJob');
  }

  async onCancel({ uuid }: Job): Promise<void> {
    if (!(await confirm(this.vcRef, cancelQuestion))) return;
    await this.once(async () => {
      try {
        // The second function reads the job again and tells whether it already has the status
        // "canceled", which shows whether a request without an answer was carried out.
        await this.cancelling.send(
          (late) => this.jobService.setJobEvent(uuid, {}, 'jobCanceled', late),
          async () => new Job(await this.jobService.jobGetDetail(uuid)).status?.name === 'canceled',
        );
        // Reached only when send has not thrown. After a failure the page stays open.
        this.goPrev();
      } finally {
        // Also after a failure: it may have been carried out.
        this.jobService.envJobDelete.emit();
      }
    });
  }

  /** The list beneath sends the request. */
  private answerOffer(event: 'envDriverTakeJob' | 'envDriverRejectJob'): void {
    // The event goes out before goPrev sets isLeaving. From then on a further answer is dropped.
    if (!this.selectJob || this.isLeaving) return;
    this.jobService[event].emit(this.selectJob.uuid);
    this.goPrev();
  }

  private async load(jobUuid: string): Promise<void> {
    const json = await this.jobService.jobGetDetail(jobUuid);
    // The page may be gone before the job arrives, and an empty answer leaves the screen as it
    // was.
    if (json && !this.destroyRef.destroyed) this.show(new Job(json));
  }

  private show(job: Job): void {
    this.selectJob = job;
    // The spread comes first so that name and isBag win over what itemView gives. A bag of a
    // disposal job ignores its own name and takes itemName; any other item falls back on itemName
    // only when its name is empty.
    this.items = job.jobContentItems.map((item) => ({
      ...itemView(item),
      name: (!isBag(job, item) && item.name) || itemName(item),
      isBag: isBag(job, item),
    }));
    this.pictures.load(job);
    // Only later screens read the bag types, so nothing here waits for them.
    if (this.kind.isDisposal && !this.jobService.jobCreationData?.jobWasteBag.length) {
      this.http.quietly(() => this.jobService.getJobCreationData()).catch(() => {});
    }
  }
}

/**
 * Joins day and hours, so a change of either counts as a new time. Missing values turn into the
 * same text on both sides and still compare as equal.
 */
function timeOf({ scheduledTimeFormatted, typeHours }: Job): string {
  return `${scheduledTimeFormatted} ${typeHours}`;
}
