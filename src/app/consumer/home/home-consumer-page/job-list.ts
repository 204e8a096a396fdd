import { DestroyRef, inject } from '@angular/core';
import { Job } from '@core/models';
import { awaitedFromConsumer } from '@core/services/jobs/job-events';
import type { PagedJson } from '@core/services/jobs/job-requests';
import { JobService } from '@core/services/jobs/job.service';
import type { LiveLoad } from '@core/services/live/live-content';
import { fateOf, HttpService } from '@core/services/session/http.service';

export interface ListAnswer {
  body: PagedJson;
  turn: number;
}

let listsMade = 0;

/** Keeps `jobs` of `JobService`: of all answers about a job, that to the newest request stands. */
export class JobList {
  private readonly jobService = inject(JobService);
  private readonly http = inject(HttpService);
  private readonly owner = inject(DestroyRef);
  private readonly number = ++listsMade;

  isLoading = false;
  private wantedPage?: number;
  private turn = 0;
  private readonly turns = new WeakMap<Job, number>();
  private abandon?: () => void;

  get shownPage(): number {
    return this.jobService.metaPages?.current_page ?? 1;
  }

  /** The Home tab opens a new home over the old one, whose late answers must not reach the list that they share. */
  private get isOver(): boolean {
    return this.owner.destroyed || this.number !== listsMade;
  }

  has(jobUuid: string): boolean {
    return this.jobService.jobs.some(({ uuid }) => uuid === jobUuid);
  }

  /** The jobs on other pages that may wait for her. A failure is none of the list's. */
  async readUnlisted(): Promise<Job[]> {
    const { jobs, mayWait } = this.jobService;
    for (const { uuid } of jobs) mayWait.delete(uuid);
    return (await Promise.all([...mayWait].map((uuid) => this.read(uuid)))).filter((job) => job !== null);
  }

  /** For the next load, which needn't wait for the one that runs. */
  turnTo(page: number): void {
    this.wantedPage = page;
    this.abandon?.();
  }

  /** Nothing for an answer without a body, or when another page is wanted by now. */
  load(load: LiveLoad): Promise<ListAnswer | null> {
    const page = this.wantedPage ?? this.shownPage;
    this.wantedPage = undefined;
    this.isLoading = true;
    const abandoned = new Promise<null>((resolve) => (this.abandon = () => resolve(null)));
    return Promise.race([this.fetch(page, load), abandoned]).finally(() => (this.isLoading = false));
  }

  take({ body, turn }: ListAnswer): void {
    this.jobService.metaPages = body.meta;
    if (!Array.isArray(body.data)) return;
    this.jobService.jobs = body.data.map((json) => this.newerOf(new Job(json), turn));
  }

  /** The job, also of another page; null when it could not be had, or the list is over. */
  async updateDataJob(jobUuid: string): Promise<Job | null> {
    const turn = ++this.turn;
    const read = await this.read(jobUuid);
    if (!read || this.isOver) return null;
    const job = this.newerOf(read, turn);
    this.jobService.jobs = this.jobService.jobs.map((shown) => (shown.uuid === job.uuid ? job : shown));
    return job;
  }

  /** Null also for a job that she does as its driver: its news comes, too. */
  private async read(jobUuid: string): Promise<Job | null> {
    const { mayWait, sessionService } = this.jobService;
    mayWait.delete(jobUuid);
    const json = await this.http
      .quietly(() => this.jobService.getJobDetail(jobUuid))
      .catch((error) => {
        // The next load asks once more, unless it would be refused again.
        if (fateOf(error) !== 'refused') mayWait.add(jobUuid);
        return null;
      });
    const me = sessionService.currentUser?.uuid;
    const job = json && (json['consumerUuid'] ?? me) === me ? new Job(json) : null;
    if (job && awaitedFromConsumer(job)) mayWait.add(jobUuid);
    return job;
  }

  private async fetch(page: number, load: LiveLoad): Promise<ListAnswer | null> {
    const turn = ++this.turn;
    const body = await load.call(() => this.jobService.getConsumerJobs(page));
    if (!body || this.isOver) return null;
    const hasRunEmpty = page > 1 && body.data?.length === 0;
    if (!hasRunEmpty) return { body, turn };
    return this.fetch(Math.min(page - 1, body.meta?.last_page || 1), load);
  }

  private newerOf(job: Job, turn: number): Job {
    const shown = this.jobService.jobs.find(({ uuid }) => uuid === job.uuid);
    if (shown && (this.turns.get(shown) ?? 0) > turn) return shown;
    this.turns.set(job, turn);
    return job;
  }
}
