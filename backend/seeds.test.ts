/*
 * Checks what seeding leaves behind, first in worlds built directly with seedWorld, then through a
 * whole back end opened for the test. The direct tests compare records, ids and event names; the
 * last two sign in demo accounts and look at the same seeds over HTTP. Each call of seedWorld
 * builds a world of its own, so a job added for one check does not turn up in the next.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { readUtc, setClock, utc } from './clock.ts';
import { added, boxes, lamp, rejected, sofa } from './seeding/items.ts';
import { addJob, type SeededJob } from './seeding/jobs.ts';
import { addLoad } from './seeding/loads.ts';
import { addPerson } from './seeding/people.ts';
import { type Group, groups, seedWorld } from './seeding/worlds.ts';
import { jobUuid, loadId, type World } from './state.ts';
import { type Json, openBackend } from './testing.ts';

test('a group that comes first, and uses people of later ones, changes nothing of the others', (t) => {
  // Both worlds are seeded at one mocked moment; with a running clock their timestamps could
  // differ and the deep comparison would fail.
  t.mock.timers.enable({ apis: ['Date'], now: readUtc('2031-03-04 18:00:00') });
  setClock();
  const early: Group = {
    people: (world) => addPerson(world, 'early bird', '', { driver: {} }),
    jobs: (world) => {
      addJob(world, 'early job', '', { consumer: 'customer', driver: 'both', items: [sofa, lamp] });
      addLoad(world, 'early load', '', { driver: 'route' });
    },
  };
  const [before, after] = [seedWorld('demo'), seedWorld('demo', { early, ...groups })];
  // seedWorld takes the groups in the order of the object, so the person, job and load of `early`
  // are record 0 of their lists. slice(1) drops them, and the rest must match the plain world in
  // full, ids and times included.
  for (const list of ['users', 'jobs', 'loads'] as const) assert.deepEqual(after[list].slice(1), before[list]);
  assert.deepEqual(after.messages, before.messages);
  assert.ok(after.loads.some(({ id }) => id === loadId('morning')));
});

test('no two seeds share an id, and nothing has happened after now', () => {
  const { jobs, messages, users, lastId } = seedWorld('demo');
  const events = jobs.flatMap((job) => job.events);
  const parts = [
    ...events,
    ...messages,
    ...jobs.flatMap((job) => job.items),
    ...users.flatMap((user) => user.addresses),
  ];
  // Events, messages, items and addresses count as one pool: an item may not share its id with a
  // message either. One duplicate makes the Set smaller than the list.
  assert.equal(new Set(parts.map(({ id }) => id)).size, parts.length);
  // seedWorld puts lastId back to its starting value of 1,000,000,000 and nextId counts up from
  // there, so ids below it cannot clash with those given out later.
  assert.ok(parts.every(({ id }) => id < lastId));
  assert.deepEqual(
    events.filter((event) => event.created_at > utc()),
    [],
  );
});

/**
 * The group `one` stands after the demo groups, so its job is added last, and `played` below can
 * pick it with at(-1).
 */
const seedOne = (name: string, job: SeededJob): World =>
  seedWorld('demo', { ...groups, one: { jobs: (world) => addJob(world, name, '', job) } });

test('a slip in a seed is named at the start', () => {
  // The first slip takes a name that a demo job already has. The others use the free name `x`, so
  // that each fails for the reason its pattern names.
  const slips: [string, SeededJob, RegExp][] = [
    ['sofa', { consumer: 'customer' }, /needs another name/],
    ['x', { consumer: 'nobody' }, /person "nobody"/],
    ['x', { consumer: 'customer', step: 'driverArrived' }, /step "driverArrived"/],
    ['x', { consumer: 'customer', step: 'driverInTransit' }, /no driver/],
    ['x', { consumer: 'customer', coupon: 'NONE' }, /coupon "NONE"/],
  ];
  for (const [name, job, told] of slips) assert.throws(() => seedOne(name, job), told);
});

test('changes at the pick-up leave the history that the real steps would', () => {
  const step = 'itemsConfirmationFromDriver';
  const items = [sofa, rejected(lamp, 'Broken'), added(boxes)];
  const service = (state: 'open' | 'paid' | 'rejected') => ({ name: 'Assembly', state });
  const played = (given: Partial<SeededJob>) =>
    seedOne('x', { consumer: 'customer', driver: 'driver', ...given }).jobs.at(-1)!;
  // Each case pairs a seed with the events expected from the pick-up on. A rejected service adds
  // addonsRejected after the step, but not while another service is still open. A job seeded past
  // the step, as in the last case, gets the consumer's confirmation and the payment filled in
  // before driverItemsCollected, though the seed does not set itemsConfirmed.
  const cases: [Partial<SeededJob>, string[]][] = [
    [{ step: 'driverItemsCollected' }, ['driverItemsCollected']],
    [{ step, items, itemsConfirmed: true }, [step, 'itemsConfirmedFromConsumer']],
    [{ step, items, services: [service('rejected')] }, ['addonsAdded', step, 'addonsRejected']],
    [{ step, services: [service('rejected'), service('open')] }, ['addonsAdded', step]],
    [
      { step: 'driverItemsCollected', items, services: [service('paid')] },
      ['addonsAdded', step, 'itemsConfirmedFromConsumer', 'addonsPaid', 'driverItemsCollected'],
    ],
  ];
  for (const [given, names] of cases)
    assert.deepEqual(
      played(given)
        .events.slice(4)
        .map(({ name }) => name),
      names,
    );

  // Without itemsConfirmed the last event is the driver's request itself, whose payload must name
  // the first two items of the stored list and leave out the third.
  const asked = played({ step, items });
  assert.deepEqual(asked.events.at(-1)?.payload['changedItems'], [asked.items[0]?.id, asked.items[1]?.id]);
  assert.deepEqual(
    asked.items.map((item) => item.isCollected),
    [true, false, true],
  );
});

test("a seeded offer stays in its group; one that is paid in the app heads every driver's list", async (t) => {
  const { signIn } = await openBackend(t);
  const [near, far, consumer] = [await signIn('driver'), await signIn('terms'), await signIn('both')];
  const offers = async (who: typeof near) =>
    (await who.get('/api/main/jobs-unassigned')).json.data.map((job: Json) => job.uuid);
  const seeded = await offers(near);
  assert.ok(seeded.includes(jobUuid('debris')));
  assert.deepEqual(await offers(far), []);

  const draft = jobUuid('both-draft');
  const [card] = (await consumer.get('/api/main/user/cards')).json.data;
  const payment = { pay_payment_token_id: card.id, billingAddressId: consumer.user.defaultAddressId };
  await consumer.post(`/api/main/transactions/job/${draft}`, payment);
  // The paid draft goes to the front and the list holds ten at most: with ten seeded offers the
  // last one drops out, with fewer all of them stay.
  assert.deepEqual(await offers(near), [draft, ...seeded].slice(0, 10));
  assert.deepEqual(await offers(far), [draft]);
});

test("today's jobs lie on the phones' day, and the clock runs on from their hour", async (t) => {
  const { call, signIn } = await openBackend(t);
  // Each scheduled time is ten in the morning on the phone's own day. In Phoenix, seven hours
  // behind UTC, 03:30 on the 5th is still 20:30 on the 4th, so the job lies at 17:00 UTC on the
  // 4th. In New York the offset changes between the moment (00:30, five hours behind) and the job
  // (10:00, four hours behind).
  const cases = [
    ['America/Phoenix', '2031-03-05 03:30:00', '2031-03-04 17:00:00'],
    ['Pacific/Auckland', '2031-03-04 13:30:00', '2031-03-04 21:00:00'],
    ['America/New_York', '2031-03-09 05:30:00', '2031-03-09 14:00:00'], // the night in which summer time begins
  ] as const;
  for (const [timeZone, moment, scheduled] of cases) {
    await call('POST', '/control/reset', { now: readUtc(moment), timeZone });
    // A reset brings a new world with an empty session list, so the driver signs in again in each
    // round.
    const driver = await signIn('driver');
    const path = `/api/main/jobs/${jobUuid('sofa')}`;
    assert.equal((await driver.get(path)).json.data.scheduledTime, scheduled, timeZone);
    const { updated_at } = (await driver.post(`${path}/event?type=driverStartedJob`)).json.data;
    // The first 16 characters reach as far as the minute, which leaves room for the seconds that
    // pass during the calls.
    assert.equal(updated_at.slice(0, 16), moment.slice(0, 16));
  }
});
