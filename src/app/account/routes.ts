/*
 * Ties the account paths to their pages, each behind a `load` function, so a page's code is
 * imported when that function is called and not with this list. The history and the profile editor
 * are each reached by two paths, which differ in `ahead` or `data`.
 */
import { PageRoute } from '@platform/page-stack';

/**
 * Shared by the driver's own path and the consumer's tab.
 */
const history = () => import('./history-page/history-page.component').then((file) => file.HistoryPageComponent);
const editProfile = () => import('./edit-profile-page/edit-profile-page.component').then((file) => file.EditProfilePageComponent);

/**
 * Spread into `appRoutes`, so a path here must not clash with one there.
 */
export const accountRoutes: readonly PageRoute[] = [
  { path: 'driver_history_jobs/:appType', ahead: ['driver'], load: history },
  { path: 'history_detail/:appType/:uuidJob', load: () => import('./history-detail-page/history-detail-page.component').then((file) => file.HistoryDetailPageComponent) },
  { path: 'consumer_edit_profile', load: editProfile },
  { path: 'consumer_edit_profile_load', load: editProfile, data: { type: 'load' } },
  { path: 'consumer_notification_settings', load: () => import('./notification-settings-page/notification-settings-page.component').then((file) => file.NotificationSettingsPageComponent) },
  { path: 'tab_to_history/:appType', ahead: ['consumer'], load: history, data: { routTab: true } },
  { path: 'tab_to_account', load: () => import('./account-consumer-page/account-consumer-page.component').then((file) => file.AccountConsumerPageComponent), data: { routTab: true } },
];
