import { DestroyRef, inject, ViewContainerRef } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { firstValueFrom } from 'rxjs';
import type { Job } from '@core/models';
import type { MessageModalNativeContext } from '@core/models/dialogs';
import { isOpenJob } from '@core/services/jobs/job-events';
import { JobService } from '@core/services/jobs/job.service';
import type { LiveContent } from '@core/services/live/live-content';
import { SentOnce } from '@core/services/session/sent-once';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { ModalService } from '@core/services/ui/modal.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';
import { readJob } from '../step-card/step-sender';

const ASKED = 1;
const REJECTED = 3;

const question: MessageModalNativeContext = {
  type: 'ok&cancel',
  title: 'Contactless Delivery',
  okLabelBtn: 'Request contactless',
  btnOkColor: 'grean',
  cancelLabelBtn: 'BACK',
  btnCancelColor: 'yellow',
  messages: [
    { style: 'default', message: 'Proceed by requesting contactless confirmation of COMPLETED JOB from Customer.' },
  ],
};

const waiting: MessageModalNativeContext = {
  title: 'Contactless Delivery',
  replyFromNewLine: true,
  messages: [
    { style: 'default', message: 'Customer has been contacted with your request.' },
    { style: 'default', message: 'Please WAIT or go click BACK for other Options.' },
  ],
};

/** The driver's request to close a job by a photo, and the dialogs that tell how it stands. Make it in a field. */
export class ContactlessClose {
  /** 0 none, 1 asked for, 2 accepted, 3 rejected. */
  closeId = 0;

  private readonly app = inject(AppService);
  private readonly jobService = inject(JobService);
  private readonly modalService = inject(ModalService);
  private readonly page = inject(PageContext);
  private readonly vcRef = inject(ViewContainerRef);
  private readonly owner = inject(DestroyRef);
  private readonly once = runOnce(inject(LoadingIndicatorService));

  /** The state that the driver has been shown last. */
  private toldId = 0;
  private waitingDialog?: Promise<unknown>;
  private isRejectionOpen = false;
  private readonly sent = new SentOnce();

  constructor(
    private readonly jobUuid: string,
    private readonly live: LiveContent<Job>,
    private readonly openChat: () => void,
  ) {
    this.app.envContactlessCloseResponse.pipe(takeUntilDestroyed()).subscribe((answer) => {
      if ((answer['jobUuid'] ?? jobUuid) === jobUuid) this.onResponse(Number(answer.contactlessCloseId));
    });
  }

  async request(mediaItemPaths: string[]): Promise<void> {
    if ((await this.modalService.showMessageModalNativeModal(this.vcRef, question)) !== 'OK') return;
    await this.once(async () => {
      await this.sent.send(
        () => this.jobService.goContactlessCloseRequest(this.jobUuid, mediaItemPaths),
        () => this.hasArrived(),
      );
      this.closeId = ASKED;
      this.toldId = 0;
      // The customer has been asked, so a failed reading is no failure of that: it is tried again without a word.
      await this.live.reload();
    });
  }

  /** After each load, in view. A catch-up shows nothing twice, or the rejection would follow each visit to the chat. */
  async tell(job: Job, isAtEndpoint: boolean, isCatchUp: boolean): Promise<void> {
    const state = isAtEndpoint && isOpenJob(job) ? this.closeId : 0;
    if (state !== ASKED) await this.closeWaiting();
    if (state !== REJECTED && this.isRejectionOpen) this.app.envCloseCurrentModal.emit();
    if (!this.page.inView || (isCatchUp && state === this.toldId)) return;
    if (state === ASKED) await this.showWaiting();
    else if (state === REJECTED) await this.showRejection();
    else this.toldId = state;
  }

  /** Also when the customer has answered already: the job then stands otherwise than the driver knows. */
  private async hasArrived(): Promise<boolean> {
    const job = await readJob(this.jobService, this.jobUuid);
    return Number(job.contactlessCloseId) !== this.closeId || !isOpenJob(job);
  }

  private onResponse(closeId: number): void {
    void this.closeWaiting();
    if (closeId === REJECTED) this.closeId = REJECTED;
    void (closeId === REJECTED && this.page.inView ? this.live.refresh() : this.live.reload());
  }

  private async showWaiting(): Promise<void> {
    if (this.app.isModalShowed) return;
    this.toldId = ASKED;
    this.waitingDialog = this.modalService.showMessageModalNativeModal(this.vcRef, waiting).catch(() => {});
    await this.waitingDialog;
    this.waitingDialog = undefined;
  }

  /** The event closes any notice, so it goes out only while this one is up. */
  private async closeWaiting(): Promise<void> {
    if (this.waitingDialog) this.app.envCloseCurrentModal.emit();
    await this.waitingDialog;
  }

  private async showRejection(): Promise<void> {
    if (this.isRejectionOpen) return;
    this.app.leaveFullScreanMap();
    if (this.app.isModalShowed) return;
    this.toldId = REJECTED;
    this.isRejectionOpen = true;
    const answers = this.app.envContactlessCloseJobREJECTCloseModal.pipe(takeUntilDestroyed(this.owner));
    const answer = firstValueFrom(answers, { defaultValue: undefined });
    this.app.envContactlessCloseJobREJECT.emit();
    // "CANCEL" is its only button, which reads "ok".
    if ((await answer) === 'CANCEL' && this.page.inView) this.openChat();
    this.isRejectionOpen = false;
  }
}
