import { PageRoute } from '@platform/page-stack';
import { notBuilt } from '@shared/not-built-page/not-built';

export const driverBoardRoutes: readonly PageRoute[] = [
  { path: 'driver_status', load: notBuilt }, // DriverStatusPageComponent
  { path: 'accept-job', load: notBuilt }, // AcceptJobPageComponent
  { path: 'driver_find_jobs', load: notBuilt }, // DriverFindJobsPageComponent
  { path: 'job_detail_page', load: notBuilt }, // JobDetailPageComponent
  { path: 'driver_schedule_page', load: notBuilt }, // DriverSchedulePageComponent
  { path: 'driver_schedule_page-tab', load: notBuilt, data: { type: 'tab' } }, // DriverSchedulePageComponent
];
