// Customers who have something to pay: a job, extra services or a tip.
import { bagOfDebris, fridge, lamp, sofa } from '../seeding/items.ts';
import { addJob } from '../seeding/jobs.ts';
import { addPerson, home } from '../seeding/people.ts';
import { seededUuid, type World } from '../state.ts';

export function people(world: World): void {
  const { cards } = addPerson(world, 'payer', 'customer with jobs to pay and one to tip', {
    firstName: 'Petra',
    lastName: 'Young',
    addresses: [home, { name: 'Office', businessName: 'Young Design', suite: '12', billingAddress: true }],
  });
  // Inserted at index 1, so the first card keeps its place. The copy needs its own id, or the two
  // could not be told apart; at least one card must have been seeded.
  cards.splice(1, 0, { ...cards[0]!, id: seededUuid('second card of payer'), cardNumber: '378282******005' });
  // Overrides billingAddress after spreading home, so the address itself stays usable while no
  // billing address is marked.
  addPerson(world, 'nocard', 'customer without a card or a billing address', {
    firstName: 'Nick',
    lastName: 'Carver',
    gender: 'male',
    addresses: [{ ...home, billingAddress: false }],
    cards: [],
  });
  addPerson(world, 'extras', 'customer who is asked to pay extra services on two jobs', {
    firstName: 'Eva',
    lastName: 'Torres',
  });
}

// Oldest first: the lists show the last one on top.
export function jobs(world: World): void {
  // The driver 'hauler' is added in following.ts, so these jobs depend on the people there too.
  const done = { driver: 'hauler', step: 'jobCompleted', inDays: -1, cost: 80 };
  // Shared defaults; keys written after the spread win, which is how 'nocard-priced' gets another
  // consumer.
  const priced = { consumer: 'payer', step: 'priced', inDays: 2 };

  addJob(world, 'to-tip', 'completed for $80, no tip yet', { ...done, consumer: 'payer', items: [fridge] });
  addJob(world, 'priced-free', 'nothing to pay: FREE100', { ...priced, cost: 70, coupon: 'FREE100' });
  addJob(world, 'priced-junk', 'to a way station, with FIVEOFF', {
    ...priced,
    subtype: 'waste',
    cost: 95,
    coupon: 'FIVEOFF',
    items: [bagOfDebris(3)],
  });
  // 95 for the job and 25 for the service make 120, and 10% off leaves 108.
  addJob(world, 'priced-coupon', 'WELCOME10 and a service of $25: $108', {
    ...priced,
    cost: 95,
    coupon: 'WELCOME10',
    items: [sofa, lamp],
    services: [{ name: 'Carry upstairs', state: 'booked' }],
  });
  addJob(world, 'priced-plain', 'priced at $72.50', { ...priced, subtype: 'as_is', cost: 72.5, items: [sofa] });

  addJob(world, 'nocard-done', 'completed for $80, no tip yet', { ...done, consumer: 'nocard' });
  addJob(world, 'nocard-priced', 'priced at $64', { ...priced, consumer: 'nocard', cost: 64 });

  // The step at which added services wait for the customer's answer.
  const waiting = { consumer: 'extras', driver: 'hauler', inDays: 0, step: 'itemsConfirmationFromDriver' };
  addJob(world, 'extras-free', 'one service to confirm, free with FREE100', {
    ...waiting,
    coupon: 'FREE100',
    services: [{ name: 'Carry upstairs', state: 'open' }],
  });
  // Carrying upstairs costs 25 and two units of unpacking 30, together 55; 10% off leaves 49.50.
  // The rejected assembly adds nothing, so a change to a price or quantity has to be carried into
  // the label.
  addJob(world, 'extras-open', 'two services to pay, $49.50 with WELCOME10; a third was rejected earlier', {
    ...waiting,
    coupon: 'WELCOME10',
    services: [
      { name: 'Assembly', state: 'rejected' },
      { name: 'Carry upstairs', state: 'open' },
      { name: 'Unpacking', state: 'open', quantity: 2 },
    ],
  });
}
