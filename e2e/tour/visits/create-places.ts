/*
 * Visits to the pickup address, drop-off address and summary pages of job creation. The address
 * pages share one preparation, a form filled for used_big, and differ in the steps taken on them.
 * The summaries skip those pages by having fillJobForm supply addresses and a price estimate.
 */
import { chooseAddress } from '../../steps/addresses.ts';
import { fillJobForm } from '../../steps/creation.ts';
import type { Phone } from '../../phone.ts';
import type { Visit } from '../visit.ts';

const who = { name: 'mover', role: 'consumer' } as const;
const before = (phone: Phone) => fillJobForm(phone, 'used_big');
const from = { who, before, address: 'adr_from_consumer_create_job' };
const to = { who, before, address: 'adr_to_consumer_create_job' };
const priceEstimate = { cost: 80 };

/**
 * The app must come to rest after the tap, before chooseAddress works with what the tap has
 * opened.
 */
async function search(phone: Phone, text: string): Promise<void> {
  await phone.tap('NEW ADDRESS');
  await phone.rest();
  await chooseAddress(phone, text);
}

export const visits: Visit[] = [
  { ...from, name: 'saved' },
  { ...from, name: 'none saved', who: { ...who, name: 'new' }, steps: (phone) => phone.tap('NEXT') },
  { ...from, name: 'new', steps: (phone) => search(phone, '1200 E Cam') },
  {
    ...from,
    name: 'map',
    steps: async (phone) => {
      await search(phone, '1200 E Cam');
      await phone.tap('Pick address from map');
      // Without exact, Playwright matches any part of the alt text in any case, so "Ad" would also
      // find "Loading" or "Address".
      await phone.page.getByAltText('Ad', { exact: true }).waitFor();
    },
  },
  { ...to, name: 'saved' },
  {
    ...to,
    name: 'state not served',
    steps: async (phone) => {
      await search(phone, '94103');
      await phone.tap('NEXT');
    },
  },
  {
    who,
    address: 'summary_consumer_create_job',
    name: 'delivery',
    // The store is given as "other", with its name in the custom field.
    before: (phone) =>
      fillJobForm(phone, 'new_big', {
        addresses: true,
        values: { priceEstimate, storeManagementUuid: 'other', storeManagementCustom: 'Corner Kitchen Shop' },
      }),
  },
  {
    who,
    address: 'summary_consumer_create_job',
    name: 'disposal',
    before: (phone) => fillJobForm(phone, 'debris', { addresses: true, values: { priceEstimate } }),
  },
];
