/*
 * Shows the loads that `JobService` holds and keeps no copy of its own: what the server answers
 * goes into the service first. Refreshing and opening a load share one `once`, which is built on
 * the loader.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import type { RouteLoad } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';
import { GpsDialogComponent } from '@shared/gps-dialog/gps-dialog.component';
import { PageFrame } from '@shared/page-frame';

/** A plain list of the driver's loads, the closed ones too. */
@Component({
  selector: 'driver-schedule-page',
  templateUrl: './driver-pylo-schedule-page.component.html',
  host: { class: 'scenery' },
  imports: [PageFrame, GpsDialogComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverPyloSchedulePageComponent {
  private readonly once = runOnce(this.loadingIndicatorService);

  constructor(
    protected readonly jobService: JobService,
    private readonly appService: AppService,
    private readonly loadingIndicatorService: LoadingIndicatorService,
    private readonly page: PageContext,
  ) {}

  goRefresh(): void {
    void this.once(async () => {
      // An empty list or an answer without data changes nothing, so the loads already held stay.
      const loads = (await this.jobService.getDriverJobsPylo())?.data;
      if (Array.isArray(loads) && loads.length) this.jobService.applyLoads(loads, true);
    });
  }

  /**
   * The details are stored before the page is opened, which finds its load in the service by
   * index. That index is looked up by id only after the answer, as the list may have changed
   * meanwhile: load 7 in third place gives key 2.
   */
  goTimelinePageJob({ id }: RouteLoad): void {
    void this.once(async () => {
      const hasStops = this.jobService.applyLoadDetail(id, await this.jobService.getDriverJobPyloById(id));
      if (!hasStops || !this.page.inView) return;
      const key = this.jobService.pylo_loads.findIndex((load) => load.id === id);
      await this.appService.goRoute(['driver_schedule_way_points_page', key], null, false, { type: 'wpsList' });
    });
  }

  goPrev(): void {
    void this.appService.goRoute(['driver_status'], null, true);
  }
}
