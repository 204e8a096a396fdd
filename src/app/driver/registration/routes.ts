/*
 * Maps the paths of the driver's registration to pages that are loaded on demand. Each `load` runs
 * its import when called and picks the component class from the module. Pages lead to each other
 * by these path strings, as the terms page does with 'driverregister', so a renamed path must be
 * changed there too.
 */
import { PageRoute } from '@platform/page-stack';

/**
 * Shared by two paths; only the second brings data, the type 'old_drv'.
 */
const acceptSign = () => import('./driver-accept-sign-page/driver-accept-sign-page.component').then((f) => f.DriverAcceptSignPageComponent);
/**
 * One component for three paths: the type is 'load' or 'sign_ip', and the plain path brings none,
 * so the page must do without it there.
 */
const screeningForm = () => import('./driver-background-check-page/driver-background-check-page.component').then((file) => file.DriverBackgroundCheckPageComponent);

/**
 * The paths mix hyphens and underscores and have to be written exactly by whoever navigates, as in
 * 'driver_background_check_page-sign_ip'.
 */
export const driverRegistrationRoutes: readonly PageRoute[] = [
  { path: 'driver-register-welcome', load: () => import('./driver-register-welcome-page/driver-register-welcome-page.component').then((f) => f.DriverRegisterWelcomePageComponent) },
  { path: 'driver-register-terms', load: () => import('./driver-register-terms-page/driver-register-terms-page.component').then((f) => f.DriverRegisterTermsPageComponent) },
  { path: 'driver-register-faq', load: () => import('./driver-register-faq-page/driver-register-faq-page.component').then((f) => f.DriverRegisterFaqPageComponent) },
  { path: 'driver-register-necessarily-info', load: () => import('./driver-register-necessarily-info-page/driver-register-necessarily-info-page.component').then((f) => f.DriverRegisterNecessarilyInfoPageComponent) },
  { path: 'driver-register-screening-process-page', load: () => import('./driver-register-screening-process-page/driver-register-screening-process-page.component').then((f) => f.DriverRegisterScreeningProcessPageComponent) },
  { path: 'driverregister', load: () => import('./driver-register-page/driver-register-page.component').then((f) => f.DriverRegisterPageComponent) },
  { path: 'moderate-information', load: () => import('./moderate-information-page/moderate-information-page.component').then((f) => f.ModerateInformationPageComponent) },
  { path: 'driver_background_check_page_load', load: screeningForm, data: { type: 'load' } },
  { path: 'driver_background_check_page-sign_ip', load: screeningForm, data: { type: 'sign_ip' } },
  { path: 'driver_background_check_page', load: screeningForm },
  { path: 'driver-accept-sign', load: acceptSign },
  { path: 'driver-accept-sign-old-drv', load: acceptSign, data: { type: 'old_drv' } },
  { path: 'mandatory_compliance', load: () => import('./driver-mandatory-compliance/driver-mandatory-compliance.component').then((f) => f.DriverMandatoryComplianceComponent) },
];
