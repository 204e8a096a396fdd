import { PageRoute } from '@platform/page-stack';
import { notBuilt } from '@shared/not-built-page/not-built';

const welcome = () => import('./welcome-to-vendaro-page/welcome-to-vendaro-page.component').then((f) => f.WelcomeToVendaroPageComponent);
const welcomeDisclosure = () => import('./terms-welcome-v2-page/terms-welcome-v2-page.component').then((f) => f.TermsWelcomeV2PageComponent);
const consents = () => import('./terms-v2-page/terms-v2-page.component').then((f) => f.TermsV2PageComponent);

export const legalRoutes: readonly PageRoute[] = [
  { path: 'terms-v2', load: consents },
  { path: 'terms-v2-old-drv', load: consents, data: { type: 'old_drv' } },
  { path: 'terms-welcome-v2', load: welcomeDisclosure },
  { path: 'terms-welcome-v2-old-drv', load: welcomeDisclosure, data: { type: 'old_drv' } },
  { path: 'driver-screening-policy-page', load: notBuilt }, // DriverScreeningPolicyPageComponent
  { path: 'validate-turn-page', load: () => import('./validate-turn-page/validate-turn-page.component').then((f) => f.ValidateTurnPageComponent) },
  { path: 'terms-a-summary-of-your-rights', load: notBuilt }, // TermsDetailV2ASummaryOfYourRightsPageComponent
  { path: 'terms-a-summary-of-your-state-rights', load: notBuilt }, // TermsDetailV2ASummaryOfYourStateRightsPageComponent
  { path: 'terms-authorization-of-ackground-investigation', load: notBuilt }, // TermsDetailV2AuthorizationOfAckgroundInvestigationPageComponent
  { path: 'terms-disclosure', load: notBuilt }, // TermsDetailV2DisclosurePageComponent
  { path: 'terms-dinamik/:key', load: () => import('./terms-dinamik-page/terms-dinamik-page.component').then((f) => f.TermsDinamikPageComponent) },
  { path: 'driver-welcome-to-vendaro-page', load: welcome },
  { path: 'driver-welcome-to-vendaro-page-old-drv', load: welcome, data: { type: 'old_drv' } },
  { path: 'terms', load: notBuilt }, // TermsPageComponent
  { path: 'terms-driver', load: notBuilt }, // TermsDriverPageComponent
  { path: 'terms-driver-modal', load: notBuilt, data: { type: 'modal' } }, // TermsDriverPageComponent
  { path: 'privacy-policy', load: notBuilt }, // PrivacyPolicyPageComponent
];
