/*
 * Follows a job through the events that have no page of their own, and lets the consumer answer a
 * contactless delivery and complete the job. JobTimeline loads the job and picks the event;
 * contactless derives from both which answer, if any, is still open. Completing sends that answer
 * first if needed, then the completion, then refreshes; rejecting sends the answer and refreshes.
 * The answer is also written into the shown job, so the state moves on before the refresh.
 */
import { ChangeDetectionStrategy, Component, OnInit, ViewContainerRef } from '@angular/core';
import type { Job } from '@core/models';
import type { MessageModalNativeContext } from '@core/models/dialogs';
import { hasOwnPage } from '@core/services/jobs/consumer-timelines';
import { isOpenJob, waitsForContactless } from '@core/services/jobs/job-events';
import { JobService } from '@core/services/jobs/job.service';
import { SentOnce } from '@core/services/session/sent-once';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { ModalService } from '@core/services/ui/modal.service';
import { runOnce } from '@core/services/ui/run-once';
import { confirm } from '@shared/confirm/confirm';
import { HButtonComponent } from '@shared/h-button/h-button.component';
import { HPhotoViewerComponent } from '@shared/h-photo-viewer/h-photo-viewer.component';
import { onNoticedChat } from '@shared/job/noticed-chat';
import { JobRescheduledComponent } from '../../events/cards/job-rescheduled.component';
import { JobTimelineAddonsRejectedComponent } from '../../events/cards/job-timeline-addons-rejected.component';
import { JobTimelineDriverArrivedAtEndpointComponent } from '../../events/cards/job-timeline-driver-arrived-at-endpoint.component';
import { JobTimelineDriverArrivedAtStartpointComponent } from '../../events/cards/job-timeline-driver-arrived-at-startpoint.component';
import { JobTimelineDriverAssignedComponent } from '../../events/cards/job-timeline-driver-assigned.component';
import { JobTimelineDriverInTransitComponent } from '../../events/cards/job-timeline-driver-in-transit.component';
import { JobTimelineDriverItemsCollectedComponent } from '../../events/cards/job-timeline-driver-items-collected.component';
import { JobTimelineDriverStartedJobComponent } from '../../events/cards/job-timeline-driver-started-job.component';
import { JobTimelineDriverUnassignedComponent } from '../../events/cards/job-timeline-driver-unassigned.component';
import { JobTimelineReviewSubmittedComponent } from '../../events/cards/job-timeline-review-submitted.component';
import { JobTimeline } from '../job-timeline';
import { TimelineFrameComponent } from '../timeline-frame/timeline-frame.component';

/**
 * Sent as the answer and compared with the job's contactlessCloseId, so the two uses must keep the
 * same number.
 */
const ACCEPTED = 2;
const REJECTED = 3;

/**
 * OK is the yes to rejecting, so driverRejectJob goes on only with that result.
 */
const rejectQuestion: MessageModalNativeContext = {
  title: 'Contactless Delivery',
  type: 'ok&cancel',
  messages: [{ style: 'default', message: 'Do you want to reject it?' }],
  okLabelBtn: 'yes',
  btnOkColor: 'read',
  cancelLabelBtn: 'no',
  btnCancelColor: 'yellow',
};

/** Follows a job while a driver carries it out, with the card of its newest event. */
@Component({
  selector: 'job-timeline-consumer-page',
  templateUrl: './job-timeline-consumer-page.component.html',
  host: { class: 'scenery' },
  imports: [
    TimelineFrameComponent,
    HButtonComponent,
    HPhotoViewerComponent,
    JobTimelineDriverAssignedComponent,
    JobTimelineDriverStartedJobComponent,
    JobTimelineDriverArrivedAtStartpointComponent,
    JobTimelineDriverItemsCollectedComponent,
    JobTimelineDriverInTransitComponent,
    JobTimelineDriverArrivedAtEndpointComponent,
    JobTimelineReviewSubmittedComponent,
    JobRescheduledComponent,
    JobTimelineAddonsRejectedComponent,
    JobTimelineDriverUnassignedComponent,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class JobTimelineConsumerPageComponent implements OnInit {
  readonly timeline = new JobTimeline({
    // Events with their own page are left to it; the remaining ones are shown here.
    owns: (name) => !hasOwnPage(name),
    // Each loaded job is offered to openAwaited, so that a question to the consumer can open over
    // the timeline too.
    loaded: (job, load) => void this.jobService.openAwaited([job], load.isCatchUp),
    news: [this.jobService.answers],
  });
  viewerBase64Photo: string | null = null;

  private readonly once = runOnce(this.loadingIndicatorService);
  /**
   * Kept for the life of the page, so a repeated attempt to complete goes through the same
   * SentOnce as the first.
   */
  private readonly completion = new SentOnce();

  constructor(
    private readonly appService: AppService,
    private readonly jobService: JobService,
    private readonly modalService: ModalService,
    private readonly loadingIndicatorService: LoadingIndicatorService,
    private readonly vcRef: ViewContainerRef,
  ) {
    onNoticedChat(() => this.timeline.tabMessageBox());
  }

  get isBtnMessageBlock(): boolean {
    // Without an event the name is empty, which isn't in the list, so the result is true.
    return !['jobRescheduled', 'reviewSubmitted'].includes(this.timeline.event?.name ?? '');
  }

  /** Accepted: the answer was taken, but the job's completion is still to be sent. */
  get contactless(): 'asked' | 'accepted' | null {
    // Worked out from the present job on each read, with the waiting state tested first. An open
    // job whose contactlessCloseId is '2' gives 'accepted'; once it is no longer open, the result
    // is null.
    const { job, event } = this.timeline;
    if (!job || event?.name !== 'driverArrivedAtEndpoint') return null;
    if (waitsForContactless(job)) return 'asked';
    return Number(job.contactlessCloseId) === ACCEPTED && isOpenJob(job) ? 'accepted' : null;
  }

  ngOnInit(): void {
    const routArr = ['job_timeline_consumer_page', this.timeline.uuid];
    // Emitted only after start has succeeded; a rejected start emits nothing.
    void this.timeline.start().then(() => this.appService.envEndItemRobot.emit({ type: 'goRoute', routArr }));
  }

  goDriverProfileViewer(): void {
    const uuid = this.timeline.job?.driver?.uuid;
    if (uuid) void this.appService.goRoute(['driver-profile-viewer-page', uuid]);
  }

  /**
   * Can be repeated after a failure. If the answer was taken but the completion failed, the job
   * already holds ACCEPTED, so contactless is 'accepted' and the next try sends just the
   * completion.
   */
  driverCompleteJob({ uuid, pin }: Job): Promise<void> {
    return this.once(async () => {
      if (this.contactless === 'asked') await this.answer(ACCEPTED);
      await this.completion.send(
        () => this.jobService.setJobEvent(uuid, { jobUuid: uuid, pin }, 'jobCompleted'),
        async () => !isOpenJob(await this.timeline.read()),
      );
      await this.timeline.refresh();
    });
  }

  async driverRejectJob(): Promise<void> {
    // A dialog that fails is taken as no answer, and the job isn't rejected.
    const result = await this.modalService
      .showMessageModalNativeModal(this.vcRef, rejectQuestion, { isBrief: true })
      .catch(() => undefined);
    // Checked again because, while the question stood open, the page may have been left or the job
    // may have moved on.
    if (result !== 'OK' || !this.timeline.inView || this.contactless !== 'asked') return;
    await this.once(async () => {
      await this.answer(REJECTED);
      await this.timeline.refresh();
    });
  }

  async askCompletedJob(): Promise<void> {
    const message = 'A confirmation that your driver has completed the current job and delivered all goods listed.';
    const isConfirmed = await confirm(this.vcRef, {
      title: 'DRIVER COMPLETED JOB',
      type: 'ok&cancel',
      btnCancelColor: 'yellow',
      okLabelBtn: 'YES',
      messages: [{ style: 'default', message }],
    });
    // Emits the refusal as well as the yes, so listeners learn the outcome either way.
    this.jobService.envDriverCompletedJobModal.emit(isConfirmed);
  }

  /** The bar shows the answer even if the calls after it fail. */
  private async answer(contactlessCloseId: typeof ACCEPTED | typeof REJECTED): Promise<void> {
    // The call comes first: if it fails, the job keeps its old value and the question stays open.
    await this.jobService.goConsumerContactlessCloseResponse(this.timeline.uuid, contactlessCloseId);
    // Both callers have just found contactless to be 'asked', which requires a job; the non-null
    // assertion rests on that.
    this.timeline.job!.contactlessCloseId = contactlessCloseId;
  }
}
