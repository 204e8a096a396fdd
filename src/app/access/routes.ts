/*
 * Maps the paths of the access pages to their components for the page stack. LoginPageComponent is
 * imported directly and serves three paths, which differ in their data; the other pages are
 * imported dynamically when their load function is called. Pages navigate by these literal
 * strings, so a path renamed here must also be renamed in the goRoute calls that use it.
 */
import { CoreStart } from '@core/root/core-start';
import { PageRoute } from '@platform/page-stack';
import { LoginPageComponent } from './login-page/login-page.component';

/**
 * Two routes share this loader. The driver's route adds typeApp as data, while the customer's
 * passes none, so the page has to tell them apart by that.
 */
const forgotPassword = () => import('./forgot-password-page/forgot-password-page.component').then((f) => f.ForgotPasswordPageComponent);

/**
 * Only the empty path has a guard. The spelling of the paths is part of the contract with the
 * callers: the code page, for example, sends everyone but drivers to 'consumer_sigh_up', exactly
 * as written here.
 */
export const accessRoutes: readonly PageRoute[] = [
  { path: '', component: LoginPageComponent, canActivate: CoreStart },
  { path: 'start-menu', load: () => import('./start-menu-page/start-menu-page.component').then((f) => f.StartMenuPageComponent) },
  { path: 'phone-confirmation-send', ahead: ['guest'], load: () => import('./phone-confirmation-send-page/phone-confirmation-send-page.component').then((f) => f.PhoneConfirmationSendPageComponent) },
  { path: 'phone-confirmation-code-send', load: () => import('./phone-confirmation-code-send-page/phone-confirmation-code-send-page.component').then((f) => f.PhoneConfirmationCodeSendPageComponent) },
  { path: 'driver-login', component: LoginPageComponent, data: { type: 'driver' } },
  { path: 'driver-forgot-password', load: forgotPassword, data: { typeApp: 'driver' } },
  { path: 'news', load: () => import('./news-page/news-page.component').then((f) => f.NewsPageComponent) },
  { path: 'news-details/:id', load: () => import('./news-details-page/news-details-page.component').then((f) => f.NewsDetailsPageComponent) },
  { path: 'special', load: () => import('./special-page/special-page.component').then((f) => f.SpecialPageComponent) },
  { path: 'retailer', load: () => import('./retailer-page/retailer-page.component').then((f) => f.RetailerPageComponent) },
  { path: 'new-app-version', load: () => import('./new-app-version/new-app-version.component').then((f) => f.NewAppVersionComponent) },
  { path: 'login', component: LoginPageComponent, data: { type: 'consumer' } },
  { path: 'consumer_sigh_up', load: () => import('./sigh-up-page/sigh-up-page.component').then((f) => f.SighUpPageComponent) },
  { path: 'consumer_forgot_password', ahead: ['guest'], load: forgotPassword },
  { path: 'consumer_change_your_password', load: () => import('./change-your-password-page/change-your-password-page.component').then((f) => f.ChangeYourPasswordPageComponent) },
  { path: 'consumer-special-login-confirmation', load: () => import('./special-login-confirmation-page/special-login-confirmation-page.component').then((f) => f.SpecialLoginConfirmationPageComponent) },
  { path: 'consumer-retailers-confirmation', load: () => import('./retailers-confirmation-page/retailers-confirmation-page.component').then((f) => f.RetailersConfirmationPageComponent) },
];
