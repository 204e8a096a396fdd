/*
 * Visits to the first pages of job creation: the discounts page and the page where type, day and
 * time are chosen. Most states are reached by tapping labels in turn, which the taps helper turns
 * into a step. The planner's visits open stored drafts for editing.
 */
import { jobUuid } from '../../../backend/state.ts';
import { fillJobForm } from '../../steps/creation.ts';
import type { Phone } from '../../phone.ts';
import { customer, type Visit } from '../visit.ts';

const planner = { name: 'planner', role: 'consumer' } as const;
const discounts = { who: customer, address: 'discounts_consumer_create_job' };
const type = { who: customer, address: 'create_job' };

/**
 * Builds a step from labels. They are tapped strictly in order, as a later one may appear only
 * after an earlier tap: "New and Retail items" follows "ITEMS".
 */
const taps =
  (...names: string[]) =>
  async (phone: Phone) => {
    for (const name of names) await phone.tap(name);
  };

export const visits: Visit[] = [
  discounts,
  { ...discounts, name: 'coupon', steps: taps('APPLY COUPON') },
  { ...discounts, name: 'promotion', steps: taps('APPLY PROMOTION') },
  { who: planner, address: `edit_job/${jobUuid('draft-new-big')}`, name: 'promotion' },
  { who: planner, address: `edit_job/${jobUuid('draft-new-small')}`, name: 'coupon' },
  type,
  { ...type, name: 'chooser', steps: taps('ITEMS') },
  { ...type, name: 'sizes', steps: taps('ITEMS', 'New and Retail items') },
  { ...type, name: 'day', steps: taps('PLEASE SELECT DATE') },
  { ...type, name: 'start', steps: taps('START TIME') },
  { ...type, name: 'big', before: (phone) => fillJobForm(phone, 'used_big') },
  { ...type, name: 'small', before: (phone) => fillJobForm(phone, 'new_small') },
  {
    who: planner,
    address: 'create_job',
    name: 'edited donation',
    // The draft is opened first, and open then leaves it by "skip this step" to arrive at
    // create_job with the donation being edited.
    before: (phone) => phone.goTo(`edit_job/${jobUuid('draft-donation')}`),
    open: taps('skip this step'),
  },
];
