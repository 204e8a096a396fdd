/*
 * Maps the paths of the consumer's timeline to their pages, each fetched by a dynamic import when
 * its route is opened.
 */
import { PageRoute } from '@platform/page-stack';

/**
 * Shared by two paths that open the same component: one carries just the job's uuid, the other
 * also an event name.
 */
const timelineScreen = () => import('./job-timeline-consumer-page/job-timeline-consumer-page.component').then((file) => file.JobTimelineConsumerPageComponent);

/**
 * Navigation must repeat these paths to the letter, including the hyphen in `driver_started-job`,
 * where its neighbours have underscores.
 */
export const consumerTimelineRoutes: readonly PageRoute[] = [
  { path: 'job_timeline_consumer_page/:uuidJob', ahead: ['consumer'], load: timelineScreen },
  { path: 'job_timeline_consumer_page_reload/:uuidJob/:nameEvent', load: timelineScreen },
  { path: 'job_timeline_consumer_page_v2_job_posted', load: () => import('./job-timeline-consumer-job-posted/job-timeline-consumer-job-posted.component').then((file) => file.JobTimelineConsumerJobPostedComponent) },
  { path: 'job_timeline_consumer_page_v2_job_completed', ahead: ['consumer'], load: () => import('./job-timeline-consumer-job-completed/job-timeline-consumer-job-completed.component').then((file) => file.JobTimelineConsumerJobCompletedComponent) },
  { path: 'job_timeline_consumer_page_v2_driver_assigned', load: () => import('./job-timeline-consumer-driver-assigned/job-timeline-consumer-driver-assigned.component').then((file) => file.JobTimelineConsumerDriverAssignedComponent) },
  { path: 'job_timeline_consumer_page_v2_driver_started-job', load: () => import('./job-timeline-consumer-driver-started-job/job-timeline-consumer-driver-started-job.component').then((file) => file.JobTimelineConsumerDriverStartedJobComponent) },
];
