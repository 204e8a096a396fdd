import { EventEmitter, inject, Injectable } from '@angular/core';
import { merge } from 'rxjs';
import { isOpen } from '@core/models/route-status';
import { JobService } from '@core/services/jobs/job.service';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { AppService } from '@core/services/ui/app.service';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';

/** A load by its id, or the list of loads. */
type Subject = number | 'list';

/**
 * What has grown old since it was last asked for. A finished stop leads to a new "Deliveries", which would know nothing
 * of the news that came while the old one was covered.
 */
@Injectable({ providedIn: 'root' })
export class RouteNews {
  /** What is held counts as old from now on. */
  readonly envOld = new EventEmitter<void>();
  private readonly jobService = inject(JobService);
  /** With the news that has made it so. */
  private readonly old = new Map<Subject, object>();

  constructor() {
    const socket = inject(WebSocketService);
    merge(socket.envPyloLoadUpdate, socket.envReopened, inject(AppService).envApplicationResumeEvent).subscribe(() => {
      const news = {};
      this.old.set('list', news);
      for (const { id } of this.jobService.pylo_loads) this.old.set(id, news);
      this.envOld.emit();
    });
  }

  /** The back end has refused what goes by the records held. */
  doubt(subject: Subject): void {
    this.old.set(subject, {});
  }

  isOld(subject: Subject): boolean {
    return this.old.has(subject);
  }

  /** Loads the stops of a load anew, and tells whether there are any. One that was given away leaves the list. */
  async loadStops(loadId: number): Promise<boolean> {
    const ask = () => this.jobService.getDriverJobPyloById(loadId).catch((error) => this.drop(loadId, error));
    return this.jobService.applyLoadDetail(loadId, await this.fetch(loadId, ask));
  }

  /** What is asked for stays old until the answer. News that comes during the request counts as not yet fetched. */
  async fetch<T>(subject: Subject, ask: () => Promise<T>): Promise<T> {
    const news = this.old.get(subject);
    const answer = await ask();
    if (this.old.get(subject) === news) this.old.delete(subject);
    return answer;
  }

  /** The driver is told, unless all was done: then the load may just be closed. Any other `error` is thrown on. */
  private drop(loadId: number, error?: { status?: number }): null {
    if (error?.status !== 403 && error?.status !== 404) throw error;
    const { jobService } = this;
    const load = jobService.pylo_loads.find(({ id }) => id === loadId);
    jobService.pylo_loads = jobService.pylo_loads.filter((one) => one !== load);
    const isDone = load?.way_points?.every((stop) => !isOpen(stop));
    if (load && !isDone) new FeedbackNotifier().info('You are no longer assigned to this load.');
    return null;
  }
}
