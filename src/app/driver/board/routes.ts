/*
 * Lists the pages of the driver board by path. Each entry has a loader that imports its component
 * only when it is called, so the code of a page is not needed before that.
 */
import { PageRoute } from '@platform/page-stack';

/**
 * Both schedule paths use this loader and open the same component; only the data of the tab path
 * tells them apart.
 */
const jobs = () => import('./driver-schedule-page/driver-schedule-page.component').then((file) => file.DriverSchedulePageComponent);

export const driverBoardRoutes: readonly PageRoute[] = [
  {
    path: 'driver_status',
    ahead: ['driver'],
    load: () => import('./driver-status-page/driver-status-page.component').then((file) => file.DriverStatusPageComponent),
  },
  {
    path: 'accept-job',
    load: () => import('./accept-job-page/accept-job-page.component').then((file) => file.AcceptJobPageComponent),
  },
  {
    path: 'driver_find_jobs',
    load: () => import('./driver-find-jobs-page/driver-find-jobs-page.component').then((file) => file.DriverFindJobsPageComponent),
  },
  {
    path: 'job_detail_page',
    ahead: ['consumer', 'driver'],
    load: () => import('./job-detail-page/job-detail-page.component').then((file) => file.JobDetailPageComponent),
  },
  { path: 'driver_schedule_page', ahead: ['driver'], load: jobs },
  { path: 'driver_schedule_page-tab', ahead: ['driver'], load: jobs, data: { type: 'tab' } },
];
