/*
 * Builds jobs with a believable past. It makes the job from defaults that depend on its position
 * in the world, adds it to the list and then replays the driver's steps as events twelve minutes
 * apart. The final step decides the status and whether the items are collected. Items come from
 * two small builders that take their ids from the same world.
 */
import { day, now, timeIn, utc } from '../clock.ts';
import { jobCreation, waystations } from '../data/catalogue.ts';
import { addEvent, driverSteps } from '../jobs/events.ts';
import type { Job, JobItem, User, World } from '../state.ts';
import { newJob } from '../defaults.ts';
import { nextId, seededUuid } from '../state.ts';
import { addressAt } from './people.ts';

/**
 * Takes User objects for both parties, which addJob turns into uuids; remaining Job fields pass
 * through and win over the defaults.
 */
export interface SeededJob extends Partial<Job> {
  consumer: User;
  driver?: User;
  /** the last step that the driver has done */
  step?: string;
  /** days from today, negative in the past */
  inDays?: number;
}

/** A posted job with its history up to a step; the n-th job of a world always has the same uuid. */
export function addJob(world: World, { consumer, driver, step, inDays = 1, ...given }: SeededJob): Job {
  // Read before the push, so the first job has index 0; index 7, for example, costs 64 + 9 * 2 =
  // 82.
  const index = world.jobs.length;
  const isDisposal = given.type === 'disposal';
  const scheduled = timeIn(inDays, '10:00');
  // Posted at least three hours ago and at least a day before the appointment, so a job planned
  // for next week is not posted in the future.
  const posted = utc(Math.min(now() - 3 * 3_600_000, scheduled - day));
  const station = isDisposal ? waystations[0]! : null;
  const job = newJob({
    uuid: seededUuid(`job ${index}`),
    subtype: isDisposal ? 'waste' : 'retail',
    status: driver ? 'assigned' : 'unassigned',
    isPriceConfirmed: 1,
    isPaid: true,
    pin: 54_000 + index,
    cost: 64 + 9 * (index % 5),
    consumerUuid: consumer.uuid,
    driverUuid: driver?.uuid ?? null,
    startpointAddress: isDisposal && consumer.addresses[0] ? consumer.addresses[0] : addressAt(world, 53 * (index + 2)),
    endpointAddress: station
      ? addressAt(world, 380, { businessName: station.name })
      : (consumer.addresses[0] ?? addressAt(world, 7)),
    waystation: station && { uuid: station.uuid, name: station.name },
    scheduledTime: utc(scheduled),
    created_at: posted,
    updated_at: posted,
    ...given,
  });
  // Built again after newJob, because spreading given would otherwise leave partial details
  // without these defaults.
  job.details = {
    description: '',
    scheduledTimeNotes: 'Please ring the bell.',
    isHazardous: true,
    ...(isDisposal ? { bagCount: 4 } : storeDetails(index)),
    ...given.details,
  };
  world.jobs.push(job);
  // An unpaid job was not posted yet and so has no history.
  if (job.isPaid) addSteps(world, job, posted, step);
  return job;
}

function storeDetails(index: number) {
  // The modulo goes round the list of stores, which must not be empty.
  const store = jobCreation.storeManagements[index % jobCreation.storeManagements.length]!;
  return {
    estimatedJobValue: 420,
    receiptImagePath: '/media/get/receipt.png',
    storeManagementUuid: store.uuid,
    storeManagement: { uuid: store.uuid, name: store.name },
    storeManagementName: store.name,
  };
}

function addSteps(world: World, job: Job, posted: string, step = 'driverAssigned'): void {
  // The stored time has no zone; the T and the Z make it parse as UTC instead of local time.
  let at = Date.parse(`${posted.replace(' ', 'T')}Z`);
  // Moves the shared clock forward on each call, so it must be called once per event.
  const next = () => utc((at += 12 * 60_000));
  addEvent(world, job, 'jobPosted', {}, posted);
  if (!job.driverUuid) return;
  // Takes the steps up to and including the given one, which has to be a name in driverSteps: for
  // another, indexOf gives -1 and the slice is empty.
  for (const name of driverSteps.slice(0, driverSteps.indexOf(step) + 1)) {
    // Nothing was changed at the pick-up, so the customer was not asked.
    if (name === 'itemsConfirmationFromDriver' && step !== name) continue;
    // The arrival time is worked out before next() moves the clock: with the previous step at
    // 10:00, the event is at 10:12 and the arrival at 10:40.
    addEvent(
      world,
      job,
      name,
      name === 'driverInTransit' ? { estimatedArrivalTime: utc(at + 40 * 60_000) } : {},
      next(),
    );
  }
  // Compares positions in driverSteps, so later steps count as collected too.
  const isPickedUp = driverSteps.indexOf(step) >= driverSteps.indexOf('driverItemsCollected');
  if (isPickedUp) for (const item of job.items) item.isCollected = true;
  if (step === 'jobCompleted') Object.assign(job, { status: 'completed', completed_at: job.updated_at });
  else if (step !== 'driverAssigned') job.status = 'live';
}

export function itemOf(world: World, name: string, given: Partial<JobItem> = {}): JobItem {
  return {
    id: nextId(world),
    type: 'item',
    name,
    quantity: 1,
    weight: 60,
    length: 40,
    width: 24,
    height: 30,
    itemImage: null,
    packageType: 4,
    isFragile: false,
    wasteMaterials: [],
    isCollected: false,
    isRejected: false,
    isRejectedReason: '',
    ...given,
  };
}

/**
 * Copies the measures from the catalogue's bag so that item and wasteBag agree. The wasteBag is
 * the catalogue's own object, so changing it would change the catalogue.
 */
export function bagOfDebris(world: World, quantity: number): JobItem {
  const bag = jobCreation.jobWasteBag[1]!;
  const { length, width, height } = bag;
  const wasteMaterials = jobCreation.materialTypes.slice(0, 2);
  return itemOf(world, '', { type: 'bag', quantity, weight: 80, length, width, height, wasteBag: bag, wasteMaterials });
}
