/*
 * Maps the paths of the legal pages to functions that import each page when it is called for. Some
 * pages serve two paths and tell them apart by the type in the route's data. ConsentChain compares
 * that type with "old_drv" to choose its mode, then adds "-old-drv" to the next path, so the mode
 * lasts from page to page.
 */
import { PageRoute } from '@platform/page-stack';

/**
 * Named because two routes share it, as with the three loaders below; both paths of a pair open
 * the same class.
 */
const welcome = () => import('./welcome-to-vendaro-page/welcome-to-vendaro-page.component').then((f) => f.WelcomeToVendaroPageComponent);
const welcomeDisclosure = () => import('./terms-welcome-v2-page/terms-welcome-v2-page.component').then((f) => f.TermsWelcomeV2PageComponent);
const consents = () => import('./terms-v2-page/terms-v2-page.component').then((f) => f.TermsV2PageComponent);
const driverTerms = () => import('./terms-driver-page/terms-driver-page.component').then((f) => f.TermsDriverPageComponent);

/**
 * Each "-old-drv" path needs its data as well as its name, since the pages read the mode from the
 * data and not from the path. With goOn('terms-v2') an old driver's page asks for
 * "terms-v2-old-drv", so the suffix has to match exactly. For the driver terms, a type of any
 * non-empty text counts as modal.
 */
export const legalRoutes: readonly PageRoute[] = [
  { path: 'terms-v2', load: consents },
  { path: 'terms-v2-old-drv', load: consents, data: { type: 'old_drv' } },
  { path: 'terms-welcome-v2', load: welcomeDisclosure },
  { path: 'terms-welcome-v2-old-drv', load: welcomeDisclosure, data: { type: 'old_drv' } },
  { path: 'driver-screening-policy-page', load: () => import('./driver-screening-policy-page/driver-screening-policy-page.component').then((f) => f.DriverScreeningPolicyPageComponent) },
  { path: 'validate-turn-page', load: () => import('./validate-turn-page/validate-turn-page.component').then((f) => f.ValidateTurnPageComponent) },
  { path: 'terms-a-summary-of-your-rights', load: () => import('./disclosures/summary-of-rights-page.component').then((f) => f.TermsDetailV2ASummaryOfYourRightsPageComponent) },
  { path: 'terms-a-summary-of-your-state-rights', load: () => import('./disclosures/summary-of-state-rights-page.component').then((f) => f.TermsDetailV2ASummaryOfYourStateRightsPageComponent) },
  { path: 'terms-authorization-of-ackground-investigation', load: () => import('./disclosures/authorization-page.component').then((f) => f.TermsDetailV2AuthorizationOfAckgroundInvestigationPageComponent) },
  { path: 'terms-disclosure', load: () => import('./disclosures/disclosure-page.component').then((f) => f.TermsDetailV2DisclosurePageComponent) },
  { path: 'terms-dinamik/:key', load: () => import('./terms-dinamik-page/terms-dinamik-page.component').then((f) => f.TermsDinamikPageComponent) },
  { path: 'driver-welcome-to-vendaro-page', load: welcome },
  { path: 'driver-welcome-to-vendaro-page-old-drv', load: welcome, data: { type: 'old_drv' } },
  { path: 'terms', load: () => import('./terms-page/terms-page.component').then((f) => f.TermsPageComponent) },
  { path: 'terms-driver', load: driverTerms },
  { path: 'terms-driver-modal', load: driverTerms, data: { type: 'modal' } },
  { path: 'privacy-policy', load: () => import('./privacy-policy-page/privacy-policy-page.component').then((f) => f.PrivacyPolicyPageComponent) },
];
