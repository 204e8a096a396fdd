/*
 * Maps the paths of the route pages to their components. Each entry imports its component only
 * when the path is opened, so a page's code is loaded on first use. `RoutePlace` builds paths as
 * plain strings and reads the parameters `loadKey`, `key` and `wpKey` by name, so a changed
 * spelling has to change on both sides together.
 */
import { PageRoute } from '@platform/page-stack';

/**
 * Shared by two paths below, which therefore open the same component; only the path tells them
 * apart, since neither entry has `data`.
 */
const packageScan = () => import('./pylo-check-bag-page/pylo-check-bag-page.component').then((m) => m.PyloCheckBagPageComponent);

/**
 * Keys are places in lists at the moment of opening, not ids: `pylo-check-bag-page/0/2` means the
 * third stop of the first load. A `wpKey` of -1 stands for the return trip, and a Deliveries `key`
 * of -1 goes with the list of loads. Where a path has no `wpKey`, `RoutePlace` is content with a
 * load alone. The two directions paths share a component and differ by `data.type`, 1 or 0.
 */
export const routesEditionRoutes: readonly PageRoute[] = [
  { path: 'driver_schedule_way_points_page/:key', load: () => import('./driver-schedule-way-points-page/driver-schedule-way-points-page.component').then((m) => m.DriverScheduleWayPointsPageComponent) },
  { path: 'driver_pylo_schedule_page', load: () => import('./driver-pylo-schedule-page/driver-pylo-schedule-page.component').then((m) => m.DriverPyloSchedulePageComponent) },
  { path: 'driver_pylo_wait_poin_detail_page/:loadKey/:wpKey', load: () => import('./pylo-wait-point-detail-page/pylo-wait-point-detail-page.component').then((m) => m.PyloWaitPointDetailPageComponent) },
  { path: 'driver_skipped-wp-status/:loadKey/:wpKey', load: () => import('./stop-status/driver-skipped-wp-status.component').then((m) => m.DriverSkippedWpStatusComponent) },
  { path: 'driver_scheduled-wp-status/:loadKey/:wpKey', load: () => import('./driver-scheduled-wp-status/driver-scheduled-wp-status.component').then((m) => m.DriverScheduledWpStatusComponent) },
  { path: 'driver-scheduled-customer-wp-status/:loadKey/:wpKey', load: () => import('./driver-scheduled-customer-wp-status/driver-scheduled-customer-wp-status.component').then((m) => m.DriverScheduledCustomerWpStatusComponent) },
  { path: 'driver-pylo-skipped-scheduled-customer-modal/:loadKey/:wpKey', load: () => import('./pylo-skipped-scheduled-customer-modal/pylo-skipped-scheduled-customer-modal.component').then((file) => file.PyloSkippedScheduledCustomerModalComponent) },
  { path: 'driver-pylo-sigh-comfirm-scheduled-customer-modal/:loadKey/:wpKey', load: () => import('./pylo-sigh-comfirm-scheduled-customer-modal/pylo-sigh-comfirm-scheduled-customer-modal.component').then((file) => file.PyloSighComfirmScheduledCustomerModalComponent) },
  { path: 'pylo-success-wp-step1-page/:loadKey/:wpKey', load: () => import('./pylo-success-wp-step1-page/pylo-success-wp-step1-page.component').then((file) => file.PyloSuccessWpStep1PageComponent) },
  { path: 'pylo-directions-page/:loadKey/:wpKey', load: () => import('./driver-pylo-directions/driver-pylo-directions.component').then((m) => m.DriverPyloDirectionsComponent), data: { type: 1 } },
  { path: 'pylo-directions-stock-page/:loadKey/:wpKey', load: () => import('./driver-pylo-directions/driver-pylo-directions.component').then((m) => m.DriverPyloDirectionsComponent), data: { type: 0 } },
  { path: 'pylo-check-bag-page/:loadKey/:wpKey', load: packageScan },
  { path: 'pylo-check-willcall-page/:loadKey/:wpKey', load: packageScan },
  { path: 'pylo-stop-route-custom-page/:loadKey', load: () => import('./driver-stop-route-custom/driver-stop-route-custom.component').then((m) => m.DriverStopRouteCustomComponent) },
  { path: 'pylo-summary-route-page/:loadKey', load: () => import('./driver-summary-route/driver-summary-route.component').then((m) => m.DriverSummaryRouteComponent) },
  { path: 'driver_completed-wp-status/:loadKey/:wpKey', load: () => import('./stop-status/driver-completed-wp-status.component').then((m) => m.DriverCompletedWpStatusComponent) },
];
