import { PageRoute } from '@platform/page-stack';
import { notBuilt } from '@shared/not-built-page/not-built';

export const consumerTimelineRoutes: readonly PageRoute[] = [
  { path: 'job_timeline_consumer_page/:uuidJob', load: notBuilt }, // JobTimelineConsumerPageComponent
  { path: 'job_timeline_consumer_page_reload/:uuidJob/:nameEvent', load: notBuilt }, // JobTimelineConsumerPageComponent
  { path: 'job_timeline_consumer_page_v2_job_posted', load: notBuilt }, // JobTimelineConsumerJobPostedComponent
  { path: 'job_timeline_consumer_page_v2_job_completed', load: notBuilt }, // JobTimelineConsumerJobCompletedComponent
  { path: 'job_timeline_consumer_page_v2_driver_assigned', load: notBuilt }, // JobTimelineConsumerDriverAssignedComponent
  { path: 'job_timeline_consumer_page_v2_driver_started-job', load: notBuilt }, // JobTimelineConsumerDriverStartedJobComponent
];
