import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  ViewContainerRef,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { format } from 'date-fns';
import { firstValueFrom, map, Observable, timer } from 'rxjs';
import { EnvironmentManagerService } from '@core/environment/environment-manager.service';
import { type Address, Job, type Json } from '@core/models';
import { goodsOfType } from '@core/models/job-goods';
import { JobService } from '@core/services/jobs/job.service';
import { PaymentService } from '@core/services/money/payment.service';
import { scheduledStart } from '@core/services/jobs/price-estimate';
import { SessionService } from '@core/services/session/session.service';
import { AppService } from '@core/services/ui/app.service';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { ModalService } from '@core/services/ui/modal.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';
import { waitForRest } from '@platform/stray-taps';
import { JobAddressComponent } from '@shared/job/job-address/job-address.component';
import { quoteNotice } from '@shared/job/quote-notice';
import { inThePastText, isInThePast } from '../../home/h-modal-reschesule-the-job/time-window';
import { CreateJobService } from '../create-job.service';
import { stepPoints } from '../h-create-job-footer/h-create-job-footer.component';
import { leaveSteps, StepFrameComponent } from '../step-frame/step-frame.component';
import { jobRequest } from './job-request';

const typeNames: Partial<Record<string, string>> = {
  new_big: 'Midsized to big & bulky',
  used_big: 'Midsized to big & bulky',
  new_small: 'Small courier grocery documents',
  used_small: 'Small courier grocery documents',
  debris: 'Junk & Debris',
  donation: 'Donation',
};

/** The job is with the back end; "unquoted" when the request for its price has failed. */
type Outcome = 'done' | 'unquoted';

/** The last step: shows the job, takes a note, and posts it or saves the edited one. */
@Component({
  selector: 'summary-consumer-create-job-page',
  templateUrl: './summary-consumer-create-job-page.component.html',
  styleUrl: './summary-consumer-create-job-page.component.scss',
  host: { class: 'scenery' },
  imports: [FormsModule, JobAddressComponent, StepFrameComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class SummaryConsumerCreateJobPageComponent {
  readonly pointsPage = stepPoints(7, 7);
  readonly form = this.jobService.selectJobForm.controls;

  private readonly once = runOnce(this.loader);
  private outcome?: Outcome;

  constructor(
    private readonly appService: AppService,
    private readonly jobService: JobService,
    private readonly createJobService: CreateJobService,
    protected readonly page: PageContext,
    protected readonly sessionService: SessionService,
    private readonly loader: LoadingIndicatorService,
    private readonly envService: EnvironmentManagerService,
    private readonly paymentService: PaymentService,
    private readonly modalService: ModalService,
    private readonly vcRef: ViewContainerRef,
    private readonly destroyRef: DestroyRef,
    element: ElementRef<HTMLElement>,
  ) {
    // A second tap on the last step's NEXT would post the job unread, as would one on a page that lay over this one.
    const rest = () => waitForRest(element.nativeElement.querySelector('.foot')!);
    afterNextRender(rest);
    page.entered.pipe(takeUntilDestroyed()).subscribe(rest);
  }

  /** In the form, so that it outlasts a way back to an earlier step. */
  get notesForThisJob(): string {
    return this.form.scheduledTimeNotes.value ?? this.jobService.selectEditJob?.scheduledTimeNotes ?? '';
  }

  set notesForThisJob(notes: string) {
    this.form.scheduledTimeNotes.setValue(notes);
  }

  get jobTypeName(): string {
    return typeNames[this.form.type.value ?? ''] ?? '';
  }

  get hasDropOff(): boolean {
    return !goodsOfType(this.form.type.value).isWaste;
  }

  get jobDate(): string {
    const { dateTime, timeStart } = this.form;
    if (!dateTime.value || !timeStart.value) return 'Not Specified';
    return format(scheduledStart(dateTime.value, timeStart.value), 'MMMM dd, yyyy hh:mm\u00a0a');
  }

  getStore(): string | null | undefined {
    if (goodsOfType(this.form.type.value).kind !== 'new') return undefined;
    const chosen = this.form.storeManagementUuid.value;
    if (chosen === 'other') return this.form.storeManagementCustom.value;
    return this.jobService.jobCreationData?.storeManagements.find(({ uuid }) => uuid === chosen)?.name;
  }

  pickUpNames(address: Address): (string | null | undefined)[] {
    const store = this.getStore();
    return store ? [store] : [address.nameBusiness, this.sessionService.currentUser?.name];
  }

  getDataReqest(): Json | undefined {
    const type = this.envService.jobTypes.find(({ idValue }) => idValue === this.form.type.value);
    const user = this.sessionService.currentUser;
    if (!type || !user) return undefined;
    const bagCount = this.paymentService.bagCount(type.value);
    return jobRequest(this.jobService, { type, user, notes: this.notesForThisJob, bagCount });
  }

  /** The page is held until it has gone: a tap or the back key on the way home could post the job again. */
  async nextStep(): Promise<void> {
    await this.page.hold(async () => {
      this.outcome ??= await this.once(() => this.send());
      if (!this.outcome) return;
      await (this.outcome === 'done' ? this.inform() : this.awaitWarning());
      await this.next(timer(200));
      if ((await this.isSeen()) && !this.appService.isLoggingOut) await leaveSteps(this.appService);
    });
  }

  private async send(): Promise<Outcome | undefined> {
    const edited = this.jobService.selectEditJob;
    // A new job may be there from an earlier try, and is looked for first.
    if (edited || !this.form.dateTime.value) await this.checkStart();
    const request = this.getDataReqest();
    if (!request) return undefined;
    const answer = await (edited
      ? this.jobService.updateJob(request, edited.uuid)
      : this.createJobService.post(request, () => this.checkStart()));
    const job = answer && new Job(answer);
    if (job) this.keep(job);
    if (edited) return 'done';
    if (!job) return undefined;
    return this.jobService.requestPriceReviewJob(job.uuid).then(
      () => 'done',
      () => 'unquoted',
    );
  }

  /** The job may have waited here overnight. Rejects unless its start is still to come, and leads to another time. */
  private async checkStart(): Promise<void> {
    const { dateTime, timeStart } = this.form;
    if (dateTime.value && timeStart.value && !isInThePast(scheduledStart(dateTime.value, timeStart.value))) return;
    if (this.page.inView) {
      new FeedbackNotifier().warning(inThePastText);
      await this.appService.goRoute(['create_job'], 'slide', false, { isForTime: true });
    }
    return Promise.reject();
  }

  private keep(job: Job): void {
    const { jobs } = this.jobService;
    const place = jobs.findIndex(({ uuid }) => uuid === job.uuid);
    jobs[place < 0 ? jobs.length : place] = job;
  }

  private async inform(): Promise<void> {
    if (!(await this.isSeen())) return;
    await this.modalService.showMessageModalNativeModal(this.vcRef, {
      title: 'INFO',
      messages: [{ style: 'default', message: quoteNotice }],
      cancelLabelBtn: 'OK',
      hideCloseBtn: true,
    });
  }

  /** Leaving would close the dialog that tells why there is no quote. */
  private async awaitWarning(): Promise<void> {
    await this.next(timer(300));
    if (this.appService.isModalShowed) await this.next(this.modalService.modalClosed);
  }

  /** Waits while another page lies on top. False once this one has gone. */
  private async isSeen(): Promise<boolean> {
    return this.page.inView || this.next(this.page.entered);
  }

  /** Waits for an event, or for the end of the page, which answers false. */
  private async next(events: Observable<unknown>): Promise<boolean> {
    if (this.destroyRef.destroyed) return false;
    const came = events.pipe(
      map(() => true),
      takeUntilDestroyed(this.destroyRef),
    );
    return firstValueFrom(came, { defaultValue: false });
  }
}
