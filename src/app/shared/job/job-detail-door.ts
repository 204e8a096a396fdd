import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, map, merge } from 'rxjs';
import type { Job, JobDetailParams } from '@core/models';
import { JobDetailService } from '@core/services/jobs/job-detail.service';
import { JobService } from '@core/services/jobs/job.service';
import { SessionService } from '@core/services/session/session.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';

/** For a field of a driver's list: opens a job's detail, and sends what the driver has said there to an offer. */
export class JobDetailDoor {
  private readonly jobService = inject(JobService);
  private readonly detail = inject(JobDetailService);
  private readonly session = inject(SessionService);
  private readonly app = inject(AppService);
  private readonly once = runOnce(inject(LoadingIndicatorService));
  private handedOver?: JobDetailParams;

  /** `sent` follows an accepted request; only a job that was taken comes with the back end's words. */
  constructor(sent: (message?: string) => Promise<unknown>) {
    merge(
      this.jobService.envDriverTakeJob.pipe(map((uuid) => ({ uuid, isTaken: true }))),
      this.jobService.envDriverRejectJob.pipe(map((uuid) => ({ uuid, isTaken: false }))),
    )
      .pipe(
        // Every list in the history hears the answer, all of them covered: it is for the one that opened the detail.
        filter(() => this.detail.params === this.handedOver),
        takeUntilDestroyed(),
      )
      .subscribe(({ uuid, isTaken }) =>
        this.once(async () => {
          const reply = await this.jobService.acceptOrRejectUnassigned(uuid, isTaken);
          await sent(isTaken ? reply?.message : undefined);
        }),
      );
  }

  isHelper(job: Job): boolean {
    return this.session.currentUser?.uuid !== job.driverUuid;
  }

  open(job: Job, type: 'driver' | 'accept-job'): Promise<unknown> {
    this.detail.params = this.handedOver = { jobUuid: job.uuid, type, isDriverHelper: this.isHelper(job) };
    return this.app.goRoute(['job_detail_page']);
  }
}
