/*
 * Maps the paths of the driver's information to their pages, each fetched by a dynamic import when
 * its load function is called. Several paths lead to the same component and differ only in the
 * type they carry as data. The hub reads that type while it is being built and takes its texts,
 * checks and next step from it, so the path that opens it decides how it behaves.
 */
import { PageRoute } from '@platform/page-stack';

/**
 * Shared by four paths. The hub compares the type with 'load', 'sign_ip' and
 * 'driver-account-info'; the plain path gives none of these, so all three flags stay false.
 */
const hub = () => import('./driver-vehicle-editor-page/driver-vehicle-editor-page.component').then((file) => file.DriverVehicleEditorPageComponent);
const vehicleInfo = () => import('./driver-v-e-vehicle-info/driver-v-e-vehicle-info.component').then((file) => file.DriverVEVehicleInfoComponent);
const registration = () => import('./driver-v-e-register-info/driver-v-e-register-info.component').then((file) => file.DriverVERegisterInfoComponent);
const insurance = () => import('./driver-v-e-insurance/driver-v-e-insurance.component').then((file) => file.DriverVEInsuranceComponent);
const trailer = () => import('./driver-v-e-trailer/driver-v-e-trailer.component').then((file) => file.DriverVETrailerComponent);
const otherSettings = () => import('./other-settings-page/other-settings-page.component').then((file) => file.OtherSettingsPageComponent);

/**
 * The hub makes some of these paths by adding '-sign_ip' to a plain one, as when
 * 'driver-v-e-insurance' has an unset mark on the sign-up road. The compiler can't check such a
 * string, so a form opened that way needs both entries, spelled alike up to the suffix.
 */
export const driverInformationRoutes: readonly PageRoute[] = [
  { path: 'driver_account_page', load: () => import('./driver-account-page/driver-account-page.component').then((file) => file.DriverAccountPageComponent) },
  { path: 'driver_vehicle_editor_page_load', load: hub, data: { type: 'load' } },
  { path: 'driver_vehicle_editor_page_sign_ip', load: hub, data: { type: 'sign_ip' } },
  { path: 'driver_vehicle_editor_page', load: hub },
  { path: 'driver_vehicle_editor_page_account_info', load: hub, data: { type: 'driver-account-info' } },
  { path: 'driver-v-e-vehicle-info', load: vehicleInfo },
  { path: 'driver-v-e-vehicle-info-sign_ip', load: vehicleInfo, data: { type: 'sign_ip' } },
  { path: 'driver-other-settings', load: otherSettings },
  { path: 'driver-other-settings-sign_ip', load: otherSettings, data: { type: 'sign_ip' } },
  { path: 'driver-v-e-trailers', load: trailer },
  { path: 'driver-v-e-trailers-sign_ip', load: trailer, data: { type: 'sign_ip' } },
  { path: 'driver-v-e-register-info', load: registration },
  { path: 'driver-v-e-register-info-sign_ip', load: registration, data: { type: 'sign_ip' } },
  { path: 'driver-v-e-insurance', load: insurance },
  { path: 'driver-v-e-insurance-sign_ip', load: insurance, data: { type: 'sign_ip' } },
  { path: 'driver_working_hours', load: () => import('./working-hours/working-hours.component').then((file) => file.WorkingHoursComponent) },
  { path: 'driver_working_dey', load: () => import('./working-dey/working-dey.component').then((file) => file.WorkingDeyComponent) },
];
