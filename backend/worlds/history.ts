// A customer with two pages of past jobs, and the driver who earned by them.
import { bagOfDebris, boxes, fridge, lamp, packaged, sofa } from '../seeding/items.ts';
import { addJob, type SeededJob } from '../seeding/jobs.ts';
import { addPayout } from '../seeding/payouts.ts';
import { addPerson } from '../seeding/people.ts';
import type { World } from '../state.ts';

export function people(world: World): void {
  // The label holds while each job of this customer is completed or cancelled; an open one would
  // count as under way.
  addPerson(world, 'regular', 'customer with two pages of history and nothing under way: can be deleted', {
    inReadme: true,
    firstName: 'Rosa',
    middleName: 'Marie',
    lastName: 'Delgado',
    landline: '6025550142',
  });
  addPerson(world, 'earner', 'driver with payouts and a balance to withdraw, whose e-mail is not confirmed', {
    inReadme: true,
    firstName: 'Eli',
    lastName: 'Navarro',
    gender: 'male',
    emailVerified: false,
    driver: {},
  });
}

/**
 * Shared by both ends of the long job; the endpoint replaces elevator 1 by 0 after the spread, so
 * that both values occur.
 */
const building = {
  floor: '12',
  gateCode: '4711#',
  elevator: 1,
  flightOfStairs: 3,
  managementName: 'Palo Verde Property Management',
  managementPhone: '6025550177',
  zip4: '2210',
};

export function jobs(world: World): void {
  // Defaults describe a finished five-star job of these two people. Since given is spread last, a
  // key there replaces the default, and null removes it.
  const past = (name: string, shows: string, inDays: number, given: Partial<SeededJob>) =>
    addJob(world, `past-${name}`, shows, {
      consumer: 'regular',
      driver: 'earner',
      step: 'jobCompleted',
      review: { rating: 5, body: 'Friendly and careful.' },
      inDays,
      ...given,
    });
  const parcel = [packaged('Coffee machine', 4)];

  // The calls inside the array run first, from day -48 to day -24, so the jobs exist, oldest
  // first, before the payout of day -14 takes them.
  addPayout(world, 'Paid', -14, [
    past('fridge', 'the oldest, on the second page', -48, { items: [fridge] }),
    past('donation', 'a donation', -41, { subtype: 'donation', items: [sofa] }),
    past('used-small', 'a small delivery of used goods', -36, { subtype: 'used_small', cost: 27.5, items: parcel }),
    past('debris', 'a disposal', -30, { subtype: 'waste', items: [bagOfDebris(5)] }),
    past('sofa', 'used goods, three stars', -24, { subtype: 'as_is', items: [sofa], review: { rating: 3, body: '' } }),
  ]);
  // Without review: null the cancelled job would inherit the five stars. It stands between the
  // payouts to keep the jobs in order of date.
  past('canceled', 'cancelled after its driver had taken it', -17, {
    step: 'driverAssigned',
    ends: 'canceled',
    review: null,
  });
  // Done by another driver, so it must not be put into a payout of 'earner'.
  past('faceless', 'done by a driver without a photo', -13, { driver: 'profile', items: [lamp] });
  // Second payout, still in progress and dated yesterday, for the jobs of day -11 and day -9.
  addPayout(world, 'Processing', -1, [
    past('small', 'a small retail delivery', -11, { subtype: 'retail_small', cost: 24, items: parcel }),
    past('tipped', 'with a tip of 8.00', -9, { items: [lamp, boxes], tips: 8 }),
  ]);
  // This job and the ones after it are in no payout, and so make up the balance that 'earner' can
  // withdraw.
  past('yard', 'a disposal whose driver is not yet paid', -6, { subtype: 'waste' });
  // Strains the layout with long texts, a price above a thousand and every building field filled.
  past('long', 'a long description and all building details', -5, {
    subtype: 'as_is',
    cost: 1264.5,
    items: [sofa, fridge, boxes],
    review: { rating: 4, body: 'Heavy work, well done.' },
    from: {
      ...building,
      businessName: 'Second Chance Furniture Warehouse',
      suite: '210',
      additionalInfoByVendaro: 'The loading dock is behind the building, next to the green water tank.',
    },
    to: { ...building, buildingBlock: 'Building C', apartment: '1204', elevator: 0 },
    details: {
      description:
        'The sofa comes apart in two pieces, and its feet can be screwed off. Please keep the fridge upright all the ' +
        'way and bring blankets, since the stairwell has just been painted. My neighbour opens the door if I am late.',
    },
  });
  // Nothing is overridden, so this one shows the defaults of past as they are.
  past('boxes', 'a retail delivery whose driver is not yet paid', -3, {});
  past('untipped', 'of 45.00, without a tip', -2, { cost: 45, items: [lamp] });
}
