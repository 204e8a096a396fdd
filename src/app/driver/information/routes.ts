import { PageRoute } from '@platform/page-stack';
import { notBuilt } from '@shared/not-built-page/not-built';

export const driverInformationRoutes: readonly PageRoute[] = [
  { path: 'driver_account_page', load: notBuilt }, // DriverAccountPageComponent
  { path: 'driver_vehicle_editor_page_load', load: notBuilt, data: { type: 'load' } }, // DriverVehicleEditorPageComponent
  { path: 'driver_vehicle_editor_page_sign_ip', load: notBuilt, data: { type: 'sign_ip' } }, // DriverVehicleEditorPageComponent
  { path: 'driver_vehicle_editor_page', load: notBuilt }, // DriverVehicleEditorPageComponent
  { path: 'driver_vehicle_editor_page_account_info', load: notBuilt, data: { type: 'driver-account-info' } }, // DriverVehicleEditorPageComponent
  { path: 'driver-v-e-vehicle-info', load: notBuilt }, // DriverVEVehicleInfoComponent
  { path: 'driver-v-e-vehicle-info-sign_ip', load: notBuilt, data: { type: 'sign_ip' } }, // DriverVEVehicleInfoComponent
  { path: 'driver-other-settings', load: notBuilt }, // OtherSettingsPageComponent
  { path: 'driver-other-settings-sign_ip', load: notBuilt, data: { type: 'sign_ip' } }, // OtherSettingsPageComponent
  { path: 'driver-v-e-trailers', load: notBuilt }, // DriverVETrailerComponent
  { path: 'driver-v-e-trailers-sign_ip', load: notBuilt, data: { type: 'sign_ip' } }, // DriverVETrailerComponent
  { path: 'driver-v-e-register-info', load: notBuilt }, // DriverVERegisterInfoComponent
  { path: 'driver-v-e-register-info-sign_ip', load: notBuilt, data: { type: 'sign_ip' } }, // DriverVERegisterInfoComponent
  { path: 'driver-v-e-insurance', load: notBuilt }, // DriverVEInsuranceComponent
  { path: 'driver-v-e-insurance-sign_ip', load: notBuilt, data: { type: 'sign_ip' } }, // DriverVEInsuranceComponent
  { path: 'driver_working_hours', load: notBuilt }, // WorkingHoursComponent
  { path: 'driver_working_dey', load: notBuilt }, // WorkingDeyComponent
];
