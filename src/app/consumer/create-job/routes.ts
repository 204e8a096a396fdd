import { PageRoute } from '@platform/page-stack';
import { notBuilt } from '@shared/not-built-page/not-built';

export const consumerCreateJobRoutes: readonly PageRoute[] = [
  { path: 'create_job', load: notBuilt }, // ConsumerCreateJobFirstSlideComponent
  { path: 'edit_job/:uuidJob', load: notBuilt, data: { type: 'edit_job' } }, // ConsumerCreateJobDiscountsComponent
  { path: 'adr_to_consumer_create_job', load: notBuilt, data: { type: 'to' } }, // AdrToConsumerCreateJobPageComponent
  { path: 'adr_from_consumer_create_job', load: notBuilt, data: { type: 'from' } }, // AdrConsumerCreateJobPageComponent
  { path: 'items_list_consumer_create_job', load: notBuilt }, // ItemsListConsumerCreateJobPageComponent
  { path: 'item_detail_job_consumer_new', load: notBuilt, data: { type: 'new' } }, // ItemDetailJobPageComponent
  { path: 'item_detail_job_consumer_used', load: notBuilt, data: { type: 'used' } }, // ItemDetailJobPageComponent
  { path: 'item_detail_job_consumer_debris', load: notBuilt, data: { type: 'debris' } }, // ItemDetailJobPageComponent
  { path: 'item_detail_job_consumer_debris_other', load: notBuilt, data: { type: 'debris_other' } }, // ItemDetailJobPageComponent
  { path: 'item_detail_job_consumer_donation', load: notBuilt, data: { type: 'donation' } }, // ItemDetailJobPageComponent
  { path: 'debris_items_consumer_create_job', load: notBuilt }, // ConsumerCreateJobDebrisItemseComponent
  { path: 'donation_items_consumer_create_job', load: notBuilt }, // ConsumerCreateJobDonationItemsComponent
  { path: 'new_items_consumer_create_job', load: notBuilt }, // ItemsListConsumerNewComponent
  { path: 'discounts_consumer_create_job', load: notBuilt }, // ConsumerCreateJobDiscountsComponent
  { path: 'summary_consumer_create_job', load: notBuilt }, // SummaryConsumerCreateJobPageComponent
];
