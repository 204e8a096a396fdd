import { PageRoute } from '@platform/page-stack';
import { sharedRoutes } from '@shared/routes';
import { accessRoutes } from './access/routes';
import { accountRoutes } from './account/routes';
import { chatRoutes } from './chat/routes';
import { consumerCreateJobRoutes } from './consumer/create-job/routes';
import { consumerEventsRoutes } from './consumer/events/routes';
import { consumerHomeRoutes } from './consumer/home/routes';
import { consumerTimelineRoutes } from './consumer/timeline/routes';
import { driverBoardRoutes } from './driver/board/routes';
import { driverInformationRoutes } from './driver/information/routes';
import { driverJobRoutes } from './driver/job/routes';
import { driverRegistrationRoutes } from './driver/registration/routes';
import { legalRoutes } from './legal/routes';
import { mapsRoutes } from './maps/routes';
import { paymentRoutes } from './payment/routes';
import { routesEditionRoutes } from './routes-edition/routes';

/**
 * Every page of the app by its path. Only the first screen is linked into the start script; the others load
 * when they are first opened.
 */
export const appRoutes: readonly PageRoute[] = [
  ...accessRoutes,
  ...sharedRoutes,
  ...mapsRoutes,
  ...consumerCreateJobRoutes,
  ...consumerHomeRoutes,
  ...consumerTimelineRoutes,
  ...consumerEventsRoutes,
  ...driverBoardRoutes,
  ...driverJobRoutes,
  ...driverRegistrationRoutes,
  ...driverInformationRoutes,
  ...paymentRoutes,
  ...chatRoutes,
  ...legalRoutes,
  ...routesEditionRoutes,
  ...accountRoutes,
];
