/*
 * Visits to the consent and terms pages, made by one person. Where a page has a box to tick, the
 * step finds it by part of its label. One document is reached through a button on the terms page.
 */
import { box } from '../../steps/consenting.ts';
import type { Person } from '../../phone.ts';
import type { Visit } from '../visit.ts';

const who: Person = { name: 'consenting' };

export const visits: Visit[] = [
  { who, address: 'driver-welcome-to-vendaro-page' },
  { who, address: 'driver-welcome-to-vendaro-page-old-drv', steps: (phone) => box(phone, 'I have read').check() },
  { who, address: 'terms-welcome-v2' },
  { who, address: 'terms-welcome-v2-old-drv', steps: (phone) => box(phone, 'I do not have a middle name').check() },
  { who, address: 'terms-v2' },
  { who, address: 'terms-v2-old-drv', steps: (phone) => box(phone, 'summary of my rights').check() },
  {
    who,
    address: 'terms-dinamik/summary_of_rights',
    // The button that open clicks is on this page, so it must be showing first.
    before: (phone) => phone.goTo('terms-v2'),
    open: (phone) => phone.page.getByRole('button', { name: 'See full document' }).first().click(),
  },
  { who, address: 'validate-turn-page' },
];
