/*
 * Builds one demo job from a name and a sparse description, adds it to the world and plays its
 * history up to the wanted step. `addJob` lists the seed first, because that sets the counter from
 * which `nextId` numbers the items, new addresses and service lines. Price, PIN, station and shop
 * are drawn with `seededNumber` from phrases that contain the name, so a name gives the same draw
 * each time. People have to be seeded before a job that names them, since an unknown name throws.
 */
import { goodsOfSubtype } from '../../src/app/core/models/job-goods.ts';
import { day, hour, minute, now, readUtc, timeIn, utc } from '../clock.ts';
import { addonCatalogue, coupons, isSmall, jobCreation, packageOf, waystations } from '../data/catalogue.ts';
import { newJob } from '../defaults.ts';
import type { Address, Job, JobAddonLine, World } from '../state.ts';
import { jobUuid, nextId, seededNumber } from '../state.ts';
import { addressFor } from './addresses.ts';
import { addHistory, type History } from './history.ts';
import { bagOfDebris, boxes, type SeededItem } from './items.ts';
import { beginSeed, known, personNamed } from './names.ts';

/** "booked" came with the job; the driver added the others at the pick-up. */
export interface SeededService {
  name: string;
  /**
   * `lineOf` turns this into flags: only "booked" leaves `afterPayment` false, and "open" is
   * neither paid nor rejected. A booked line starts unpaid and becomes paid when the history
   * reaches `jobPosted`.
   */
  state: 'booked' | 'open' | 'paid' | 'rejected';
  quantity?: number;
  /** for one that isn't in the catalogue, or costs something else */
  price?: number;
}

type Plain = Pick<
  Job,
  'uuid' | 'cost' | 'is2HoursRange' | 'scheduledTime' | 'contactlessCloseId' | 'proofs' | 'details'
>;

export interface SeededJob extends History, Partial<Plain> {
  /** people by their names, of any group */
  consumer: string;
  driver?: string;
  helper?: string;
  /** who gets the offer, if not the drivers of this group */
  offeredTo?: string[];
  subtype?: 'retail' | 'retail_small' | 'as_is' | 'used_small' | 'waste' | 'donation';
  /** days from the phones' today, negative in the past */
  inDays?: number;
  /** "HH:mm" on the phones' clock */
  at?: string;
  /** what differs from the addresses that the name gives */
  from?: Partial<Address>;
  to?: Partial<Address>;
  items?: SeededItem[];
  services?: SeededService[];
  coupon?: string;
}

/** A job with its history. Whatever isn't given comes from its name, and from nothing else. */
export function addJob(world: World, name: string, shows: string, seeded: SeededJob): Job {
  const { subtype = 'retail', inDays = 1, at = '10:00', uuid = jobUuid(name), coupon } = seeded;
  beginSeed(world, { kind: 'job', name, shows, key: uuid });
  const { kind, isWaste: isDisposal = false } = goodsOfSubtype(subtype);
  const scheduledTime = seeded.scheduledTime ?? utc(timeIn(inDays, at));
  // The age of the oldest message in milliseconds. The leading 0 keeps `Math.max` from giving
  // -Infinity when there are no messages.
  const firstMessage = Math.max(0, ...(seeded.messages ?? []).map(({ minutesAgo = 0 }) => minutesAgo)) * minute;
  // The earlier of two limits wins: six hours before the oldest message, and a day before the
  // appointment. At noon, a job for tomorrow at 10:00 without messages is created at 06:00 today;
  // at 18:00 it would be 10:00 today.
  const created = utc(Math.min(now() - firstMessage - 6 * hour, (readUtc(scheduledTime) || now()) - day));
  const items = seeded.items ?? [kind === 'debris' ? bagOfDebris(2) : boxes];
  const addedIds = new Set<number>();
  const job = newJob({
    uuid,
    type: isDisposal ? 'disposal' : 'delivery',
    subtype,
    // The app sends the PIN as a number, so it must not begin with 0.
    pin: 10_000 + seededNumber(`PIN of ${name}`, 90_000),
    cost: seeded.cost ?? 64 + seededNumber(`price of ${name}`, 37),
    coupon: coupon
      ? known(
          coupons.find(({ code }) => code === coupon),
          `coupon "${coupon}"`,
        )
      : null,
    consumerUuid: personNamed(world, seeded.consumer).uuid,
    helperUuid: seeded.helper ? personNamed(world, seeded.helper).uuid : null,
    offeredTo: (seeded.offeredTo ?? peopleOfGroup(world)).map((one) => personNamed(world, one).uuid),
    ...endsOf(world, name, seeded, isDisposal),
    items: items.map(({ isAddedByDriver, ...item }) => {
      const id = nextId(world);
      if (isAddedByDriver) addedIds.add(id);
      const packageType = isSmall(subtype) ? packageOf(4) : null;
      // The order decides: an item's own fields win over the defaults, even a `packageType` of
      // null, and the new id wins over a given one. Constants such as `boxes` can serve several
      // jobs, so without the clone their nested lists would be shared.
      return { isCollected: false, isRejected: false, packageType, ...structuredClone(item), id };
    }),
    addons: (seeded.services ?? []).map((service) => lineOf(world, service, subtype)),
    is2HoursRange: !!seeded.is2HoursRange,
    contactlessCloseId: seeded.contactlessCloseId ?? 0,
    proofs: seeded.proofs ?? [],
    scheduledTime,
    created_at: created,
    updated_at: created,
    details: {
      description: '',
      scheduledTimeNotes: 'Please ring the bell.',
      isHazardous: true,
      ...(isDisposal ? { bagCount: bagsIn(items) } : kind === 'new' ? storeDetails(name) : {}),
      ...seeded.details,
    },
  });
  world.jobs.push(job);
  addHistory(world, job, seeded, seeded.driver ? personNamed(world, seeded.driver) : null, addedIds);
  return job;
}

/**
 * Sees only the people listed so far in the group being seeded, so one added after the job gets no
 * offer from it.
 */
const peopleOfGroup = (world: World): string[] =>
  world.seeds.filter(({ kind, group }) => kind === 'person' && group === world.seedingGroup).map(({ name }) => name);

const bagsIn = (items: SeededItem[]): number =>
  items.reduce((sum, item) => sum + (item['type'] === 'bag' ? Number(item['quantity']) : 0), 0);

/** A delivery ends at the customer's first address and a disposal starts there; with changes it is an unsaved one. */
function endsOf(world: World, name: string, { consumer, from, to }: SeededJob, isDisposal: boolean): Partial<Job> {
  const [home] = personNamed(world, consumer).addresses;
  // `home` goes in with the id it has in the customer's list, while `addressFor` draws a new one.
  // Even an empty `to` counts as a change.
  if (!isDisposal) {
    return {
      startpointAddress: addressFor(world, `start of ${name}`, from),
      endpointAddress: home && !to ? home : addressFor(world, `end of ${name}`, to),
    };
  }
  // The station's place id takes precedence over the word in `addressFor`, so a station whose
  // place isn't in `places` throws.
  const station = waystations[seededNumber(`station of ${name}`, waystations.length)]!;
  return {
    startpointAddress: home && !from ? home : addressFor(world, `start of ${name}`, from),
    endpointAddress: addressFor(world, station.name, {
      googlePlaceId: station.placeId,
      businessName: station.name,
      ...to,
    }),
    waystation: { uuid: station.uuid, name: station.name },
  };
}

/**
 * Subtypes that use the services of another type; one that isn't listed here, such as "waste",
 * stands for itself.
 */
const serviceTypes: Record<string, string> = { retail_small: 'retail', used_small: 'as_is', donation: 'waste' };

function lineOf(world: World, { name, state, quantity = 1, ...given }: SeededService, subtype: string): JobAddonLine {
  const type = serviceTypes[subtype] ?? subtype;
  const addon = addonCatalogue.find((one) => one.name === name && one.type === type);
  // A given price wins, even 0; with neither that nor a catalogue entry of this name and type, the
  // seed throws. Two at 15 make a `total` of 30.
  const price = known(given.price ?? addon?.price, `price of "${name}"`);
  return {
    id: nextId(world),
    jobAddonId: addon?.id ?? nextId(world),
    name,
    type,
    quantity,
    price,
    total: price * quantity,
    isPaid: state === 'paid',
    rejectedByConsumer: state === 'rejected',
    afterPayment: state !== 'booked',
  };
}

/**
 * The caller spreads the seed's own `details` over these, so changing the shop there means
 * changing the flat and the nested fields together.
 */
function storeDetails(name: string) {
  const stores = jobCreation.storeManagements;
  const store = stores[seededNumber(`store of ${name}`, stores.length)]!;
  return {
    estimatedJobValue: 420,
    receiptImagePath: '/media/get/receipt.png',
    storeManagementUuid: store.uuid,
    storeManagement: { uuid: store.uuid, name: store.name },
    storeManagementName: store.name,
  };
}
