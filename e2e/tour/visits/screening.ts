/*
 * Lists the visits an end-to-end tour pays to the driver's background check pages. Each entry
 * pairs a person with an address, and some add steps that bring the same page into a further
 * state, told apart by its own name.
 */
import { licenseField, submitScreening } from '../../steps/screening.ts';
import { driver, type Visit } from '../visit.ts';

const commercial = { name: 'commercial', role: 'driver' } as const;
const consenting = { name: 'consenting' };
const plain = 'driver_background_check_page';
const signUp = `${plain}-sign_ip`;

export const visits: Visit[] = [
  { who: commercial, address: plain },
  { who: driver, address: `${plain}_load` },
  { who: driver, address: `${plain}_load`, name: 'question', steps: (phone) => phone.tap('Close') },
  { who: consenting, address: signUp },
  { who: consenting, address: signUp, name: 'warning', steps: submitScreening },
  { who: consenting, address: signUp, name: 'states', steps: (phone) => licenseField(phone, 'stateId').click() },
  { who: consenting, address: signUp, name: 'expiry', steps: (phone) => licenseField(phone, 'expiryDate').click() },
];
