import { PageRoute } from '@platform/page-stack';

const savedCards = () => import('./credit-card-page/credit-card-page.component').then((file) => file.CreditCardPageComponent);
/**
 * Serves two paths with one component; only `data.type`, 'address' or 'card', tells the two apart.
 */
const choice = () => import('./h-billing-address-page/h-billing-address-page.component').then((file) => file.HBillingAddressPageComponent);
const review = () => import('./job-payment-review-consumer-page/job-payment-review-consumer-page.component').then((file) => file.JobPaymentReviewConsumerPageComponent);

export const paymentRoutes: readonly PageRoute[] = [
  { path: 'credit_card', load: savedCards },
  { path: 'pay-billing-address-page/:id', load: choice, data: { type: 'address' } },
  { path: 'pay-card-page/:id', load: choice, data: { type: 'card' } },
  { path: 'job_payment_review_consumer_page', ahead: ['consumer'], load: review },
  { path: 'job_payment_review_consumer_page/:uuidJob', ahead: ['consumer'], load: review },
  { path: 'job_payment_consumer_page/:uuidJob', ahead: ['consumer'], load: () => import('./job-payment-consumer-page/job-payment-consumer-page.component').then((file) => file.JobPaymentConsumerPageComponent) },
  { path: 'consumer-addons-paid', load: () => import('./addons-paid-page/addons-paid-page.component').then((file) => file.AddonsPaidPageComponent) },
];
