import { filter, merge, type Observable } from 'rxjs';
import { Job, type Json } from '../../models';
import type { WebSocketService } from '../live/web-socket.service';
import type { AppService } from '../ui/app.service';
import { consumerEvents } from './job-events';

const ownPages = new Map([
  ['jobPosted', 'job_timeline_consumer_page_v2_job_posted'],
  ['jobCompleted', 'job_timeline_consumer_page_v2_job_completed'],
  ['driverAssigned', 'job_timeline_consumer_page_v2_driver_assigned'],
]);

/** The other events are cards on the timeline screen. */
export function hasOwnPage(eventName: string): boolean {
  return ownPages.has(eventName);
}

/** The path of the page that shows the job's newest event. */
export function timelinePath({ uuid, jobEvents }: Pick<Job, 'uuid' | 'jobEvents'>): string[] {
  const page = ownPages.get(consumerEvents(jobEvents)[0]?.name);
  return page ? [page] : ['job_timeline_consumer_page', uuid];
}

interface TimelinePage {
  readonly uuid: string;
  readonly inView: boolean;
  refresh(how: { loader: boolean }): Promise<unknown>;
}

/** What the consumer's timeline pages can't know by themselves: who is on top, and what came between two of them. */
export class ConsumerTimelines {
  readonly pages = new Set<TimelinePage>();
  readonly news: Observable<{ jobUuid?: string } | undefined>;

  private readonly newsCounts = new Map<string | undefined, number>();
  private readonly countsAtLoad = new WeakMap<Job, number | undefined>();

  constructor(
    private readonly socket: WebSocketService,
    app: AppService,
    private readonly request: (uuid: string) => Promise<Json | null>,
  ) {
    this.news = merge(socket.envJobNewEvent, socket.envJobCompleted, app.envContactlessCloseJobRequest);
    this.news.subscribe((notice) => {
      this.newsCounts.set(notice?.jobUuid, (this.newsCounts.get(notice?.jobUuid) ?? 0) + 1);
    });
  }

  /** All that may change what this job costs, or asks its consumer. */
  newsOf(uuid: string | undefined): Observable<unknown> {
    const { envJobUpdated, envAddonsAdded } = this.socket;
    return merge(this.news, envJobUpdated, envAddonsAdded).pipe(filter((notice) => notice?.jobUuid === uuid));
  }

  /** A job that is built anew keeps only the events that have a card or a page. */
  async load(uuid: string): Promise<Job | undefined> {
    const count = this.newsCounts.get(uuid);
    const json = await this.request(uuid);
    if (!json) return undefined;
    const job = new Job(json);
    this.countsAtLoad.set(job, count);
    return job;
  }

  /** News of the job has come since it was asked for. */
  isBehind(job: Job): boolean {
    return this.countsAtLoad.get(job) !== this.newsCounts.get(job.uuid);
  }

  onTop(uuid: string): TimelinePage | undefined {
    return [...this.pages].find((page) => page.inView && page.uuid === uuid);
  }
}
