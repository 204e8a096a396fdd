import { Injectable } from '@angular/core';
import { filter, merge, Subscription, timer } from 'rxjs';
import { retryDelay } from '@platform/time';
import { Job } from '../../models';
import { fateOf, HttpService } from '../session/http.service';
import { SessionService } from '../session/session.service';
import { AppService } from '../ui/app.service';
import { arePaid } from './job-money';
import { JobService } from '../jobs/job.service';
import { type SentPayment, SentPayments } from './sent-payments';

/** At worst the driver hears that much later than he could. */
const LONGEST_WAIT_MS = 300_000;

/** Tells the driver of paid services. He waits for it at the door, so it is repeated until the back end takes or refuses it. */
@Injectable({ providedIn: 'root' })
export class PaidServices {
  private work = Promise.resolve();
  private retry?: Subscription;
  private failures = 0;

  constructor(
    private readonly sentPayments: SentPayments,
    private readonly jobService: JobService,
    private readonly http: HttpService,
    appService: AppService,
    sessionService: SessionService,
  ) {
    sentPayments.ended.pipe(filter(({ purpose }) => purpose === 'tipAddons')).subscribe((sent) => {
      this.failures = 0;
      this.settle(sent, () => (sent.state === 'done' ? this.tell(sent) : this.check(sent)));
    });
    const lineBack = appService.envNetworkMonitoring.pipe(filter((connection) => connection !== 0));
    merge(lineBack, appService.envApplicationResumeEvent).subscribe(() => {
      this.failures = 0;
      this.catchUp();
    });
    sessionService.envSessionWiped.subscribe(() => this.retry?.unsubscribe());
  }

  /** Tells what is still owed, also by an earlier run of the app. */
  catchUp(): void {
    for (const sent of this.sentPayments.untold) this.settle(sent, () => this.check(sent));
  }

  /** One after the other, so that nothing is told twice; the last one plans the next try if one is needed. */
  private settle(sent: SentPayment, step: () => Promise<void>): void {
    this.retry?.unsubscribe();
    const turn: Promise<void> = (this.work = this.work.then(async () => {
      if (this.sentPayments.untold.includes(sent)) {
        await step().catch((error) => fateOf(error) === 'refused' && this.sentPayments.markTold(sent));
      }
      if (turn !== this.work) return;
      if (!this.sentPayments.untold.length) this.failures = 0;
      else this.retry = timer(retryDelay(this.failures++, LONGEST_WAIT_MS)).subscribe(() => this.catchUp());
    }));
  }

  private async check(sent: SentPayment): Promise<void> {
    const json = await this.http.quietly(() => this.jobService.getJobDetail(sent.jobUuid!));
    if (!json) return;
    const job = new Job(json);
    const lineIds = sent.lineIds ?? paidLineIds(job, sent.jobAddonIds);
    if (sent.state === 'done' || arePaid(job, lineIds)) {
      if (isTold(job, { ...sent, lineIds })) this.sentPayments.markTold(sent);
      else await this.tell(sent);
    } else if (!this.sentPayments.isRecent(sent)) {
      this.sentPayments.forget(sent);
    }
  }

  private async tell(sent: SentPayment): Promise<void> {
    const { jobUuid, jobAddonIds } = sent;
    await this.http.quietly(() => this.jobService.setJobEvent(jobUuid!, { jobAddonIds }, 'addonsPaid'));
    this.sentPayments.markTold(sent);
  }
}

/** For what an earlier version of the app has stored, by the kinds alone. */
function paidLineIds({ paymentDetails }: Job, jobAddonIds: readonly number[] = []): number[] {
  const lines = paymentDetails?.jobAddons ?? [];
  const paid = lines.filter((line) => line.isPaid && line.afterPayment && jobAddonIds.includes(line.jobAddonId!));
  return paid.map(({ id }) => id);
}

/** The driver hears of kinds only, so once for each line that was paid after the job itself. */
function isTold({ jobEvents, paymentDetails }: Job, { jobAddonIds = [], lineIds = [] }: SentPayment): boolean {
  const others = paymentDetails?.jobAddons?.filter(
    (line) => line.isPaid && line.afterPayment && !lineIds.includes(line.id),
  );
  const paid = [...jobAddonIds, ...(others ?? []).map((line) => line.jobAddonId)];
  const told = jobEvents.flatMap(({ name, payload }) =>
    name === 'addonsPaid' ? [payload['jobAddonIds']].flat().map(Number) : [],
  );
  const times = (ids: readonly unknown[], id: number) => ids.filter((one) => one === id).length;
  return jobAddonIds.every((id) => times(told, id) >= times(paid, id));
}
