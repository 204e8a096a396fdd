import { Directive, EventEmitter, inject, Input, Output } from '@angular/core';
import type { Job, JobEvent } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import type { LiveLoad } from '@core/services/live/live-content';
import { SentOnce } from '@core/services/session/sent-once';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { type JobKind, jobKind } from '@shared/job/job-kind';
import { readJob, type StepAnswer, stepSender } from './step-sender';

/** Takes the timeline's reload, for which the card's guard waits. */
export type AwaitReload = (reload: Promise<unknown>) => void;

/** One step of the driver's timeline. It stays while the step does, and gets a new job and event with each load. */
@Directive({ host: { style: 'display: contents' } })
export abstract class StepCard {
  @Input({ required: true }) jobData!: Job;
  @Input({ required: true }) jobEvent!: JobEvent;
  @Output() readonly envUpdateJobData = new EventEmitter<AwaitReload>();

  protected readonly jobService = inject(JobService);
  protected readonly once = runOnce(inject(LoadingIndicatorService));
  protected isAccepted = false;
  private readonly sendStep = stepSender();
  private readonly sent = new SentOnce();

  protected get kind(): JobKind {
    return jobKind(this.jobData);
  }

  /** Posts the next step and has the timeline reloaded. Once the step is accepted, a further call only reloads. */
  protected postStep(eventName: string, fields?: object): Promise<StepAnswer | undefined> {
    return this.once(async () => {
      const answer = await this.send(eventName, fields);
      if (answer === 'accepted') await this.reloadTimeline();
      return answer;
    });
  }

  /** With the `call` of a quiet load for a step that nobody taps for. */
  protected async send(eventName: string, fields?: object, quietly?: LiveLoad['call']): Promise<StepAnswer> {
    if (this.isAccepted) return 'accepted';
    const { jobData, jobEvent, jobService } = this;
    let answer: StepAnswer = 'accepted';
    await this.sent.send(
      async () => (answer = await this.sendStep(jobData.uuid, eventName, fields, { quietly })),
      async () => {
        const read = () => readJob(jobService, jobData.uuid);
        const { jobEvents } = await (quietly ? quietly(read) : read());
        return jobEvents.some(({ name, id }) => name === eventName && id > jobEvent.id);
      },
    );
    this.isAccepted = answer === 'accepted';
    return answer;
  }

  protected async reloadTimeline(): Promise<void> {
    let reload: Promise<unknown> | undefined;
    this.envUpdateJobData.emit((running) => (reload = running));
    await reload;
  }
}
