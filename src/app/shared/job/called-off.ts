import { timer } from 'rxjs';
import type { Job } from '@core/models';
import { isCalledOff } from '@core/services/jobs/job-events';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';

const TOLD_MS = 10_000;
let justTold: string | undefined;

/**
 * For a page that closes since its job has nothing left for it: says why, if the job was called off. Once, though the
 * page beneath finds it out as well, or the one that a tapped notification opens.
 */
export function tellCalledOff(job: Job): void {
  const end = `${job.uuid} ${job.status?.name}`;
  if (!isCalledOff(job) || end === justTold) return;
  justTold = end;
  timer(TOLD_MS).subscribe(() => (justTold = undefined));
  new FeedbackNotifier().info(job.lastUpdateSummary!);
}
