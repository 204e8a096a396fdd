import { PageRoute } from '@platform/page-stack';
import { notBuilt } from '@shared/not-built-page/not-built';

export const legalRoutes: readonly PageRoute[] = [
  { path: 'terms-v2', load: notBuilt }, // TermsV2PageComponent
  { path: 'terms-v2-old-drv', load: notBuilt, data: { type: 'old_drv' } }, // TermsV2PageComponent
  { path: 'terms-welcome-v2', load: notBuilt }, // TermsWelcomeV2PageComponent
  { path: 'terms-welcome-v2-old-drv', load: notBuilt, data: { type: 'old_drv' } }, // TermsWelcomeV2PageComponent
  { path: 'driver-screening-policy-page', load: notBuilt }, // DriverScreeningPolicyPageComponent
  { path: 'validate-turn-page', load: notBuilt }, // ValidateTurnPageComponent
  { path: 'terms-a-summary-of-your-rights', load: notBuilt }, // TermsDetailV2ASummaryOfYourRightsPageComponent
  { path: 'terms-a-summary-of-your-state-rights', load: notBuilt }, // TermsDetailV2ASummaryOfYourStateRightsPageComponent
  { path: 'terms-authorization-of-ackground-investigation', load: notBuilt }, // TermsDetailV2AuthorizationOfAckgroundInvestigationPageComponent
  { path: 'terms-disclosure', load: notBuilt }, // TermsDetailV2DisclosurePageComponent
  { path: 'terms-dinamik/:key', load: notBuilt }, // TermsDinamikPageComponent
  { path: 'driver-welcome-to-vendaro-page', load: notBuilt }, // WelcomeToVendaroPageComponent
  { path: 'driver-welcome-to-vendaro-page-old-drv', load: notBuilt, data: { type: 'old_drv' } }, // WelcomeToVendaroPageComponent
  { path: 'terms', load: notBuilt }, // TermsPageComponent
  { path: 'terms-driver', load: notBuilt }, // TermsDriverPageComponent
  { path: 'terms-driver-modal', load: notBuilt, data: { type: 'modal' } }, // TermsDriverPageComponent
  { path: 'privacy-policy', load: notBuilt }, // PrivacyPolicyPageComponent
];
