/*
 * Lists pages as pairs of a path and a loader: a component's code is fetched when its `load` is
 * called, and `gallery` is left out when `VENDARO_ENV` is 'prod'.
 */
import { PageRoute } from '@platform/page-stack';

export const sharedRoutes: readonly PageRoute[] = [
  { path: 'barcode-scanner-cmd', load: () => import('./h-barcode-scanner/h-barcode-scanner.component').then((f) => f.HBarcodeScannerComponent) },
  { path: 'camera', load: () => import('./h-camera/h-camera.component').then((f) => f.HCameraComponent) },
  ...(VENDARO_ENV === 'prod' ? [] : [{ path: 'gallery', load: () => import('./gallery/gallery-page.component').then((f) => f.GalleryPageComponent) }]),
];
