/*
 * Maps the paths of the consumer's event pages to dynamic imports, so that the code of a page is
 * fetched only when its load function is called.
 */
import { PageRoute } from '@platform/page-stack';

export const consumerEventsRoutes: readonly PageRoute[] = [
  { path: 'driver-profile-viewer-page/:uuidDriver', load: () => import('./driver-profile-viewer-page/driver-profile-viewer-page.component').then((file) => file.DriverProfileViewerPageComponent) },
  { path: 'items-confirmation-from-driver', load: () => import('./items-confirmation-from-driver-page/items-confirmation-from-driver-page.component').then((file) => file.ItemsConfirmationFromDriverPageComponent) },
];
