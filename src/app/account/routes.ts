import { PageRoute } from '@platform/page-stack';
import { notBuilt } from '@shared/not-built-page/not-built';

export const accountRoutes: readonly PageRoute[] = [
  { path: 'driver_history_jobs/:appType', load: notBuilt }, // HistoryPageComponent
  { path: 'history_detail/:appType/:uuidJob', load: () => import('./history-detail-page/history-detail-page.component').then((file) => file.HistoryDetailPageComponent) },
  { path: 'consumer_edit_profile', load: notBuilt }, // EditProfilePageComponent
  { path: 'consumer_edit_profile_load', load: notBuilt, data: { type: 'load' } }, // EditProfilePageComponent
  { path: 'consumer_notification_settings', load: notBuilt }, // NotificationSettingsPageComponent
  { path: 'tab_to_history/:appType', load: notBuilt, data: { routTab: true } }, // HistoryPageComponent
  { path: 'tab_to_account', load: notBuilt, data: { routTab: true } }, // AccountConsumerPageComponent
];
