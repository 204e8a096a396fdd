/*
 * Maps the paths of the driver's job pages to functions that import each page's component on
 * demand.
 */
import { PageRoute } from '@platform/page-stack';

/**
 * Shared by the demo path and the one with a `uuid`, so both open the same component. The import
 * starts when the function is called, not when this table is read.
 */
const timeline = () => import('./driver-job-timeline-page/driver-job-timeline-page.component').then((file) => file.DriverJobTimelinePageComponent);

export const driverJobRoutes: readonly PageRoute[] = [
  { path: 'driver_driver_job_timeline_page_demo', load: timeline },
  { path: 'driver_driver_job_timeline_page/:uuid', ahead: ['driver'], load: timeline },
  { path: 'driver_driver_arrived_at_startpoint_tl', ahead: ['driver'], load: () => import('./driver-arrived-at-startpoint-page/driver-arrived-at-startpoint-page.component').then((file) => file.DriverArrivedAtStartpointPageComponent) },
  { path: 'job_with_pin', load: () => import('./driver-job-timeline-with-pin/driver-job-timeline-with-pin.component').then((file) => file.DriverJobTimelineWithPinComponent) },
  { path: 'job_with_sign', load: () => import('./driver-job-timeline-with-sign/driver-job-timeline-with-sign.component').then((file) => file.DriverJobTimelineWithSignComponent) },
];
