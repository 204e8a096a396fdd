import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, type Observable } from 'rxjs';
import type { Job, JobEvent } from '@core/models';
import { AppDialogs } from '@core/root/app-dialogs';
import { isCalledOff } from '@core/services/jobs/job-events';
import { JobService } from '@core/services/jobs/job.service';
import { LiveContent, type LiveLoad, type LoadResult } from '@core/services/live/live-content';
import { AppService } from '@core/services/ui/app.service';
import { PageContext } from '@platform/page-stack';
import { tellCalledOff } from '@shared/job/called-off';
import { consumerChatOpener, pastJobChatOpener } from '@shared/job/job-chat';

export interface TimelineOptions {
  /** Whether the page shows an event of this name. For any other it opens that event's page. */
  owns(eventName: string): boolean;
  /** The page has taken a job: at its start, and after each load that stays with it. */
  show?(job: Job, event: JobEvent): void;
  /** After each load that found an event, once the page is in view; it may just have asked for the next page. */
  loaded?(job: Job, load: LiveLoad): void;
  /** What else makes the job old. */
  news?: readonly Observable<unknown>[];
}

export function goHome(app: AppService): Promise<unknown> {
  return app.goRoute(['tab_home'], null, true);
}

/** How a timeline page follows its job. Make it in a field, give it to `timeline-frame`, and `start` it on init. */
export class JobTimeline {
  /** Both are new objects after each load, and always belong to this page. */
  job?: Job;
  event?: JobEvent;

  private readonly page = inject(PageContext);
  private readonly app = inject(AppService);
  private readonly jobService = inject(JobService);
  private readonly appDialogs = inject(AppDialogs);
  private readonly openChat = consumerChatOpener();
  private readonly openPastChat = pastJobChatOpener();
  private readonly timelines = this.jobService.timelines;

  private readonly routeUuid: string | undefined = this.page.params['uuidJob'];
  readonly uuid = this.routeUuid ?? this.jobService.selectTimelineJob?.uuid ?? '';

  /** Also one whose event is another page's. */
  private newestJob?: Job;
  /** A page stays in view while the next one is on its way, and must not ask for a second. */
  private isLeaving = false;
  /** The page of a newer event has followed. */
  private isPassed = false;

  private readonly live = new LiveContent({
    load: async () => (this.isLeaving || !this.uuid ? undefined : this.timelines.load(this.uuid)),
    show: (job, load) => job && this.follow(job, load),
    news: [this.timelines.news.pipe(filter((notice) => notice?.jobUuid === this.uuid)), ...(this.options.news ?? [])],
  });

  constructor(private readonly options: TimelineOptions) {
    this.timelines.pages.add(this);
    inject(DestroyRef).onDestroy(() => this.timelines.pages.delete(this));
    this.page.entered.pipe(takeUntilDestroyed()).subscribe(() => this.isPassed && this.goPrev());
  }

  get inView(): boolean {
    return this.page.inView;
  }

  /** Shows what the opener has left, at once. Resolves when the page's first load, if it needs one, has ended. */
  async start(): Promise<unknown> {
    if (!this.uuid) return this.goPrev();
    // A tapped notification opens the page without a load: what lies there is from an earlier visit.
    const left = this.page.query['isRunRobot'] ? undefined : this.jobService.selectTimelineJob;
    if (left?.uuid !== this.uuid || !this.take(left)) return this.refresh();
    return this.routeUuid || this.timelines.isBehind(left) ? this.live.reload() : undefined;
  }

  /** The job as the back end has it now; rejects when that can't be told. The page stays as it is. */
  async read(): Promise<Job> {
    return (await this.timelines.load(this.uuid)) ?? Promise.reject();
  }

  /** For what the consumer tapped: a failure is told. It moves on when the newest event is another page's. */
  refresh(how?: { loader: boolean }): Promise<LoadResult> {
    return this.live.refresh(how);
  }

  async goPrev(): Promise<void> {
    if (this.app.holdsWork) this.app.goBack();
    else await this.leave(goHome(this.app));
  }

  tabMessageBox(): void {
    if (this.job && this.event?.name === 'jobCompleted') void this.openPastChat(this.job, 'consumer');
    else void this.openChat(this.newestJob ?? { uuid: this.uuid });
  }

  private follow(job: Job, load: LiveLoad): void {
    if (this.isLeaving) return;
    // A request that came during the load is newer than its answer.
    if (!this.timelines.isBehind(job)) this.appDialogs.closeSettledRequest(job);
    const isOwn = this.take(job);
    load.whenInView(() => {
      tellCalledOff(job);
      if (!this.jobService.setTimelineJob(job) || isCalledOff(job)) return void this.goPrev();
      if (!isOwn) void this.leave(this.jobService.openTimelineOf(job)).then(() => (this.isPassed = !this.page.inView));
      this.options.loaded?.(job, load);
    });
  }

  /** False when the job was called off, or its newest event is not this page's, which then keeps what it shows. */
  private take(job: Job): boolean {
    this.newestJob = job;
    const [event] = this.jobService.filterJobEvents(job.jobEvents);
    if (!event || isCalledOff(job) || !this.options.owns(event.name)) return false;
    this.job = job;
    this.event = event;
    this.options.show?.(job, event);
    return true;
  }

  private async leave(navigation: Promise<unknown>): Promise<void> {
    this.isLeaving = true;
    await navigation.finally(() => (this.isLeaving = false));
  }
}
