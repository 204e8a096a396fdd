import { Directive, EventEmitter, inject, Input, Output } from '@angular/core';
import { Job, type JobEvent } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { type JobKind, jobKind } from '@shared/job/job-kind';
import { hasStepSince, type StepAnswer, stepSender } from './step-sender';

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
  protected lastAnswer?: StepAnswer;
  private readonly sendStep = stepSender();

  protected get kind(): JobKind {
    return jobKind(this.jobData);
  }

  /** Posts the next step and has the timeline reloaded. Once the step is accepted, a further call only reloads. */
  protected postStep(eventName: string, fields?: object): Promise<StepAnswer | undefined> {
    return this.once(async () => {
      if (this.lastAnswer === 'failed' && (await this.hasArrived(eventName))) this.lastAnswer = 'accepted';
      if (this.lastAnswer !== 'accepted') this.lastAnswer = await this.sendStep(this.jobData.uuid, eventName, fields);
      if (this.lastAnswer === 'accepted') await this.reloadTimeline();
      return this.lastAnswer;
    });
  }

  protected async reloadTimeline(): Promise<void> {
    let reload: Promise<unknown> | undefined;
    this.envUpdateJobData.emit((running) => (reload = running));
    await reload;
  }

  /** A failed post may only have lost its answer. */
  private async hasArrived(eventName: string): Promise<boolean> {
    const job = new Job(await this.jobService.getJobDetail(this.jobData.uuid));
    return hasStepSince(job, eventName, this.jobEvent.id);
  }
}
