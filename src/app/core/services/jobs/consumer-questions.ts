import type { Job } from '../../models';
import type { AppService } from '../ui/app.service';
import { awaitedFromConsumer, newestItemsEvent } from './job-events';

const screens = { witeItems: 'items-confirmation-from-driver', addons: 'consumer-addons-paid' };
const paymentScreen = /^\/(job_payment_(review_)?consumer_page|pay-billing-address-page|pay-card-page)(\/|$)/;

interface Question {
  job: Job;
  path: string;
  /** The same for as long as the driver waits for the same thing. */
  key: string;
}

/** Decides when a consumer is asked to confirm a driver's items or to pay for extra services. */
export class ConsumerQuestions {
  private readonly unanswered = new Set<string>();

  constructor(private readonly appService: AppService) {}

  /** One question at a time, and none in the middle of a payment. */
  get isShut(): boolean {
    const app = this.appService;
    return Object.values(screens).some((path) => app.hasPage(path)) || paymentScreen.test(app.getCurentPatch());
  }

  next(jobs: readonly Job[], onlyNew: boolean): Question | undefined {
    if (this.isShut) return undefined;
    return jobs.flatMap(questionOf).find(({ key }) => !onlyNew || !this.unanswered.has(key));
  }

  putAside(jobs: readonly Job[]): void {
    for (const { key } of jobs.flatMap(questionOf)) this.unanswered.add(key);
  }

  forget(): void {
    this.unanswered.clear();
  }
}

function questionOf(job: Job): Question[] {
  const awaited = awaitedFromConsumer(job);
  return awaited ? [{ job, path: screens[awaited], key: `${job.uuid} ${awaited} ${newestItemsEvent(job)?.id}` }] : [];
}
