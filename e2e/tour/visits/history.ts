/*
 * Visits to the job history of customers and drivers, including an empty one and the driver's
 * withdrawal of earnings.
 */
import type { Person } from '../../phone.ts';
import { driver, type Step, type Visit } from '../visit.ts';

const earner: Person = { name: 'earner', role: 'driver' };
const customers = 'tab_to_history/consumer';
const drivers = 'driver_history_jobs/driver';

/**
 * The first tap brings up the question and the second answers it. The outcome depends on the
 * person: the visits name it "e-mail" for earner and "result" for driver.
 */
const withdraw: Step = async (phone) => {
  await phone.tap('withdraw');
  await phone.tap('yes withdraw');
};

export const visits: Visit[] = [
  { who: { name: 'regular', role: 'consumer' }, address: customers },
  { who: { name: 'new', role: 'consumer' }, address: customers, name: 'empty' },
  { who: earner, address: drivers },
  { who: earner, address: drivers, name: 'jobs', steps: (phone) => phone.tap(/^Jobs$/i) },
  { who: driver, address: drivers, name: 'question', steps: (phone) => phone.tap('withdraw') },
  { who: earner, address: drivers, name: 'e-mail', steps: withdraw },
  { who: driver, address: drivers, name: 'result', steps: withdraw },
];
