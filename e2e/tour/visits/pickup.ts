/*
 * Visits to the items page that a driver works through at pickup. The address is the same for each
 * visit, so the job is chosen by loading its timeline into JobService beforehand. The steps then
 * approve, reject or add items and stop at the state to be seen.
 */
import { jobUuid } from '../../../backend/state.ts';
import { addMore, addServices, approveItem, giveReason, itemsPage, rejectItem, tapOnItem } from '../../steps/pickup.ts';
import type { Step, Visit } from '../visit.ts';

function visit(name: string, job: string, steps?: Step): Visit {
  const before: Step = (phone) =>
    phone.inApp(async (app, uuid) => {
      const jobs = app.get('JobService');
      // The load is awaited, so the page finds a finished timeline and not a promise.
      jobs.selectTimelineJob = await jobs.timelines.load(uuid);
    }, jobUuid(job));
  return { who: { name: 'trucker', role: 'driver' }, address: itemsPage, name, before, steps };
}

export const visits: Visit[] = [
  visit('decided', 'road-items', async (phone) => {
    await approveItem(phone, 'Three-seat sofa');
    await rejectItem(phone, 'Coffee table', 'A leg is missing.');
    await addServices(phone, 'Carry upstairs');
  }),
  visit('twenty', 'road-many'),
  visit('debris', 'road-debris'),
  visit('donation', 'road-donation'),
  visit('confirm', 'road-items', (phone) => tapOnItem(phone, 'Coffee table', 'Approve')),
  visit('reject', 'road-items', (phone) => tapOnItem(phone, 'Coffee table', 'reject')),
  visit('reason', 'road-items', async (phone) => {
    // This tap alone leaves the question for a reason open, and giveReason answers it.
    await tapOnItem(phone, 'Coffee table', 'reject');
    await giveReason(phone, 'A leg is missing.');
  }),
  visit('add', 'road-items', (phone) => phone.tap('Add more')),
  visit('services', 'road-items', async (phone) => {
    // One service is added first, so the list is opened again with a choice already made.
    await addServices(phone, 'Carry upstairs');
    await addMore(phone, 'ADD SERVICE');
  }),
  visit('bags', 'road-debris', (phone) => addMore(phone, 'ADD EXTRA ITEM')),
];
