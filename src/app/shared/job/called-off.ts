import type { Job } from '@core/models';
import { isCalledOff } from '@core/services/jobs/job-events';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';

/** For a page that closes since its job has nothing left for it: says why, if the job was called off. */
export function tellCalledOff(job: Job): void {
  if (isCalledOff(job)) new FeedbackNotifier().info(job.lastUpdateSummary!);
}
