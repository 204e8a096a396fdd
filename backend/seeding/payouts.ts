import { timeIn, utc } from '../clock.ts';
import { earningsOf } from '../jobs/price.ts';
import { type Job, type Payout, userByUuid, type World } from '../state.ts';
import { known } from './names.ts';

/** Pays finished jobs of one driver out, so many days from today. Oldest first. */
export function addPayout(world: World, status: Payout['status'], inDays: number, jobs: Job[]): void {
  const driver = known(userByUuid(world, jobs[0]?.driverUuid ?? null)?.driver, 'driver to pay');
  for (const job of jobs) job.paidStatus = status;
  driver.payouts.unshift({ amount: earningsOf(jobs), status, updated_at: utc(timeIn(inDays, '09:00')) });
}
