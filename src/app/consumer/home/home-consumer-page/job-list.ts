import { DestroyRef, inject } from '@angular/core';
import { Job } from '@core/models';
import type { PagedJson } from '@core/services/jobs/job-requests';
import { JobService } from '@core/services/jobs/job.service';
import type { LiveLoad } from '@core/services/live/live-content';
import { HttpService } from '@core/services/session/http.service';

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

  /** The job, if it stands on another page. A failure is none of the list's. */
  async readUnlisted(jobUuid: string | undefined): Promise<Job[]> {
    if (!jobUuid || this.has(jobUuid)) return [];
    const json = await this.http.quietly(() => this.jobService.getJobDetail(jobUuid)).catch(() => null);
    return json ? [new Job(json)] : [];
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

  /** False when the job could not be had, or the list is over. */
  async updateDataJob(jobUuid: string): Promise<boolean> {
    const turn = ++this.turn;
    const json = await this.http.quietly(() => this.jobService.getJobDetail(jobUuid)).catch(() => null);
    if (!json || this.isOver) return false;
    const job = this.newerOf(new Job(json), turn);
    this.jobService.jobs = this.jobService.jobs.map((shown) => (shown.uuid === job.uuid ? job : shown));
    return true;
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
