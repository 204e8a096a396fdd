/*
 * Visits to the legal texts, opened by address with no further steps: the general terms and the
 * privacy policy without an account, the others as a driver.
 */
import { driver, nobody, type Visit } from '../visit.ts';

export const visits: Visit[] = [
  { who: nobody, address: 'terms' },
  { who: nobody, address: 'privacy-policy' },
  { who: driver, address: 'terms-driver' },
  { who: driver, address: 'terms-driver-modal' },
  { who: driver, address: 'driver-screening-policy-page' },
  { who: driver, address: 'terms-a-summary-of-your-rights' },
  { who: driver, address: 'terms-a-summary-of-your-state-rights' },
  { who: driver, address: 'terms-authorization-of-ackground-investigation' },
  { who: driver, address: 'terms-disclosure' },
];
