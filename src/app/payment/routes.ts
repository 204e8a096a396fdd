import { PageRoute } from '@platform/page-stack';
import { notBuilt } from '@shared/not-built-page/not-built';

export const paymentRoutes: readonly PageRoute[] = [
  { path: 'credit_card', load: notBuilt }, // CreditCardPageComponent
  { path: 'pay-billing-address-page/:id', load: notBuilt, data: { type: 'address' } }, // HBillingAddressPageComponent
  { path: 'pay-card-page/:id', load: notBuilt, data: { type: 'card' } }, // HBillingAddressPageComponent
  { path: 'job_payment_review_consumer_page', load: notBuilt }, // JobPaymentReviewConsumerPageComponent
  { path: 'job_payment_review_consumer_page/:uuidJob', load: notBuilt }, // JobPaymentReviewConsumerPageComponent
  { path: 'job_payment_consumer_page/:uuidJob', load: notBuilt }, // JobPaymentConsumerPageComponent
  { path: 'consumer-addons-paid', load: notBuilt }, // AddonsPaidPageComponent
];
