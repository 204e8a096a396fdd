import { PageRoute } from '@platform/page-stack';
import { notBuilt } from '@shared/not-built-page/not-built';

const timeline = () => import('./driver-job-timeline-page/driver-job-timeline-page.component').then((file) => file.DriverJobTimelinePageComponent);

export const driverJobRoutes: readonly PageRoute[] = [
  { path: 'driver_driver_job_timeline_page_demo', load: timeline },
  { path: 'driver_driver_job_timeline_page/:uuid', load: timeline },
  { path: 'job_with_pin', load: notBuilt }, // DriverJobTimelineWithPinComponent
  { path: 'job_with_sign', load: notBuilt }, // DriverJobTimelineWithSignComponent
  { path: 'driver_driver_arrived_at_startpoint_tl', load: () => import('./driver-arrived-at-startpoint-page/driver-arrived-at-startpoint-page.component').then((file) => file.DriverArrivedAtStartpointPageComponent) },
];
