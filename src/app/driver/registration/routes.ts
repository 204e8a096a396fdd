import { PageRoute } from '@platform/page-stack';
import { notBuilt } from '@shared/not-built-page/not-built';

const screeningForm = () => import('./driver-background-check-page/driver-background-check-page.component').then((file) => file.DriverBackgroundCheckPageComponent);

export const driverRegistrationRoutes: readonly PageRoute[] = [
  { path: 'driver-register-welcome', load: notBuilt }, // DriverRegisterWelcomePageComponent
  { path: 'driver-register-terms', load: notBuilt }, // DriverRegisterTermsPageComponent
  { path: 'driver-register-faq', load: notBuilt }, // DriverRegisterFaqPageComponent
  { path: 'driver-register-necessarily-info', load: notBuilt }, // DriverRegisterNecessarilyInfoPageComponent
  { path: 'driver-register-screening-process-page', load: notBuilt }, // DriverRegisterScreeningProcessPageComponent
  { path: 'driverregister', load: notBuilt }, // DriverRegisterPageComponent
  { path: 'moderate-information', load: notBuilt }, // ModerateInformationPageComponent
  { path: 'driver_background_check_page_load', load: screeningForm, data: { type: 'load' } },
  { path: 'driver_background_check_page-sign_ip', load: screeningForm, data: { type: 'sign_ip' } },
  { path: 'driver_background_check_page', load: screeningForm },
  { path: 'driver-accept-sign', load: notBuilt }, // DriverAcceptSignPageComponent
  { path: 'driver-accept-sign-old-drv', load: notBuilt, data: { type: 'old_drv' } }, // DriverAcceptSignPageComponent
  { path: 'mandatory_compliance', load: notBuilt }, // DriverMandatoryComplianceComponent
];
