import { PageRoute } from '@platform/page-stack';
import { notBuilt } from '@shared/not-built-page/not-built';

export const consumerEventsRoutes: readonly PageRoute[] = [
  { path: 'driver-profile-viewer-page/:uuidDriver', load: notBuilt }, // DriverProfileViewerPageComponent
  { path: 'items-confirmation-from-driver', load: notBuilt }, // ItemsConfirmationFromDriverPageComponent
];
