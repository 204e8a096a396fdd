/*
 * Maps the paths of the job creation steps to their page components. Each load is a function
 * around a dynamic import, so building the list fetches no page; the class arrives once load is
 * called and its promise resolves. Some components stand behind several paths and can tell them
 * apart by the route's data.
 */
import { PageRoute } from '@platform/page-stack';

/**
 * Serves five paths that differ in data.type, from 'new' to 'donation'. Repeated calls yield the
 * same class, as a module is evaluated once.
 */
const itemEditor = () => import('./item-detail-job-page/item-detail-job-page.component').then((f) => f.ItemDetailJobPageComponent);

/**
 * Shared by edit_job/:uuidJob, which passes a type, and discounts_consumer_create_job, which
 * passes no data, so the page cannot count on data.type being there.
 */
const discounts = () => import('./consumer-create-job-discounts/consumer-create-job-discounts.component').then((f) => f.ConsumerCreateJobDiscountsComponent);
/**
 * Stops at the module instead of picking a class, because the 'to' and 'from' routes take
 * different exports from it.
 */
const addressSteps = () => import('./adr-consumer-create-job-page/adr-consumer-create-job-page.component');

/**
 * Pages are opened by these path strings, as the summary step does with 'create_job' when the
 * start has passed, so renaming one means changing its callers too.
 */
export const consumerCreateJobRoutes: readonly PageRoute[] = [
  { path: 'create_job', ahead: ['consumer'], load: () => import('./consumer-create-job-first-slide/consumer-create-job-first-slide.component').then((f) => f.ConsumerCreateJobFirstSlideComponent) },
  { path: 'edit_job/:uuidJob', load: discounts, data: { type: 'edit_job' } },
  { path: 'adr_to_consumer_create_job', ahead: ['consumer'], load: () => addressSteps().then((f) => f.AdrToConsumerCreateJobPageComponent), data: { type: 'to' } },
  { path: 'adr_from_consumer_create_job', ahead: ['consumer'], load: () => addressSteps().then((f) => f.AdrConsumerCreateJobPageComponent), data: { type: 'from' } },
  { path: 'items_list_consumer_create_job', ahead: ['consumer'], load: () => import('./items-list-consumer-create-job-page/items-list-consumer-create-job-page.component').then((f) => f.ItemsListConsumerCreateJobPageComponent) },
  { path: 'item_detail_job_consumer_new', ahead: ['consumer'], load: itemEditor, data: { type: 'new' } },
  { path: 'item_detail_job_consumer_used', ahead: ['consumer'], load: itemEditor, data: { type: 'used' } },
  { path: 'item_detail_job_consumer_debris', ahead: ['consumer'], load: itemEditor, data: { type: 'debris' } },
  { path: 'item_detail_job_consumer_debris_other', ahead: ['consumer'], load: itemEditor, data: { type: 'debris_other' } },
  { path: 'item_detail_job_consumer_donation', ahead: ['consumer'], load: itemEditor, data: { type: 'donation' } },
  { path: 'debris_items_consumer_create_job', ahead: ['consumer'], load: () => import('./consumer-create-job-debris-itemse/consumer-create-job-debris-itemse.component').then((f) => f.ConsumerCreateJobDebrisItemseComponent) },
  { path: 'donation_items_consumer_create_job', ahead: ['consumer'], load: () => import('./consumer-create-job-donation-items/consumer-create-job-donation-items.component').then((f) => f.ConsumerCreateJobDonationItemsComponent) },
  { path: 'new_items_consumer_create_job', ahead: ['consumer'], load: () => import('./items-list-consumer-new/items-list-consumer-new.component').then((f) => f.ItemsListConsumerNewComponent) },
  { path: 'discounts_consumer_create_job', ahead: ['consumer'], load: discounts },
  { path: 'summary_consumer_create_job', ahead: ['consumer'], load: () => import('./summary-consumer-create-job-page/summary-consumer-create-job-page.component').then((f) => f.SummaryConsumerCreateJobPageComponent) },
];
