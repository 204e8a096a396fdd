import { PageRoute } from '@platform/page-stack';
import { notBuilt } from '@shared/not-built-page/not-built';

const otherSettings = () => import('./other-settings-page/other-settings-page.component').then((file) => file.OtherSettingsPageComponent);

export const driverInformationRoutes: readonly PageRoute[] = [
  { path: 'driver_account_page', load: () => import('./driver-account-page/driver-account-page.component').then((file) => file.DriverAccountPageComponent) },
  { path: 'driver_vehicle_editor_page_load', load: notBuilt, data: { type: 'load' } }, // DriverVehicleEditorPageComponent
  { path: 'driver_vehicle_editor_page_sign_ip', load: notBuilt, data: { type: 'sign_ip' } }, // DriverVehicleEditorPageComponent
  { path: 'driver_vehicle_editor_page', load: notBuilt }, // DriverVehicleEditorPageComponent
  { path: 'driver_vehicle_editor_page_account_info', load: notBuilt, data: { type: 'driver-account-info' } }, // DriverVehicleEditorPageComponent
  { path: 'driver-v-e-vehicle-info', load: notBuilt }, // DriverVEVehicleInfoComponent
  { path: 'driver-v-e-vehicle-info-sign_ip', load: notBuilt, data: { type: 'sign_ip' } }, // DriverVEVehicleInfoComponent
  { path: 'driver-other-settings', load: otherSettings },
  { path: 'driver-other-settings-sign_ip', load: otherSettings, data: { type: 'sign_ip' } },
  { path: 'driver-v-e-trailers', load: notBuilt }, // DriverVETrailerComponent
  { path: 'driver-v-e-trailers-sign_ip', load: notBuilt, data: { type: 'sign_ip' } }, // DriverVETrailerComponent
  { path: 'driver-v-e-register-info', load: notBuilt }, // DriverVERegisterInfoComponent
  { path: 'driver-v-e-register-info-sign_ip', load: notBuilt, data: { type: 'sign_ip' } }, // DriverVERegisterInfoComponent
  { path: 'driver-v-e-insurance', load: notBuilt }, // DriverVEInsuranceComponent
  { path: 'driver-v-e-insurance-sign_ip', load: notBuilt, data: { type: 'sign_ip' } }, // DriverVEInsuranceComponent
  { path: 'driver_working_hours', load: () => import('./working-hours/working-hours.component').then((file) => file.WorkingHoursComponent) },
  { path: 'driver_working_dey', load: () => import('./working-dey/working-dey.component').then((file) => file.WorkingDeyComponent) },
];
