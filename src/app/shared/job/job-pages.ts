import { inject } from '@angular/core';
import { Job } from '@core/models';
import type { PagedJson, PageMeta } from '@core/services/jobs/job-requests';
import { LiveContent, type LiveLoad, type LoadResult } from '@core/services/live/live-content';
import { SessionService } from '@core/services/session/session.service';
import { UserService } from '@core/services/session/user.service';

/** A list of a driver's jobs, a page at a time. No jobs are asked for while the driver isn't verified. */
export class JobPages {
  private readonly session = inject(SessionService);
  private readonly users = inject(UserService);

  jobs: Job[] = [];
  meta?: PageMeta;
  /** An answer has brought a list, if only an empty one. */
  isAnswered = false;

  private wantedPage?: number;
  private readonly live = new LiveContent({
    load: (load) => this.fetch(load),
    show: (answer, load) => this.take(answer, load),
  });

  constructor(
    private readonly ask: (page: number) => Promise<PagedJson | null>,
    private readonly shown: (load: LiveLoad, isOtherPage: boolean) => void,
  ) {}

  get driverIsVerified(): boolean {
    return !!this.session.currentUser?.driver?.isVerified;
  }

  get shownPage(): number {
    return this.meta?.current_page ?? 1;
  }

  /** For the first load and for taps: a failure is told. */
  async refresh(page: number, loader = true): Promise<LoadResult> {
    this.wantedPage = page;
    return this.driverIsVerified ? this.live.refresh({ loader }) : 'skipped';
  }

  /** For news, which leads to the first page. */
  reload(): Promise<LoadResult> {
    this.wantedPage = 1;
    return this.live.reload();
  }

  private async fetch(load: LiveLoad): Promise<PagedJson | null> {
    const page = this.wantedPage ?? this.shownPage;
    this.wantedPage = undefined;
    // The background check takes days, and no frame tells of its end.
    if (!this.driverIsVerified && load.isCatchUp) await this.users.reloadProfile();
    if (!this.driverIsVerified) return null;
    const answer = await load.call(() => this.ask(page));
    // A later page that has run empty would say that there are no jobs at all.
    const hasRunEmpty = page > 1 && answer?.data?.length === 0;
    return hasRunEmpty ? load.call(() => this.ask(1)) : answer;
  }

  private take(answer: PagedJson | null, load: LiveLoad): void {
    const pageBefore = this.shownPage;
    this.meta = answer?.meta ?? this.meta;
    if (!Array.isArray(answer?.data)) return;
    this.jobs = answer.data.map((json) => new Job(json));
    this.isAnswered = true;
    this.shown(load, this.shownPage !== pageBefore);
  }
}
