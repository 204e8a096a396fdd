// Drivers of the retail-route edition and their loads.
import { loadStatus, orderStatus } from '../../src/app/core/models/route-status.ts';
import { addJob } from '../seeding/jobs.ts';
import { addLoad, addRouteMessage, plainStops } from '../seeding/loads.ts';
import { personNamed } from '../seeding/names.ts';
import { addPerson } from '../seeding/people.ts';
import type { World } from '../state.ts';

/**
 * The four drivers carry isPylo; route-customer is a plain customer without a driver record. This
 * must run before jobs(), which looks route-chat up by name.
 */
export function people(world: World): void {
  const route = addPerson(world, 'route', 'driver of the retail-route edition, with loads to deliver', {
    firstName: 'Rita',
    lastName: 'Vargas',
    driver: { isPylo: true },
    inReadme: true,
  });
  // Without an order as last argument the message is one from support; jobs() passes an order for
  // the message of a customer.
  addRouteMessage(world, route, 'Good morning Rita, dock 4 is open from 8.');
  const underWay = addPerson(world, 'route-chat', 'route driver under way, with messages from support and a customer', {
    firstName: 'Ravi',
    lastName: 'Chandra',
    gender: 'male',
    driver: { isPylo: true },
  });
  addRouteMessage(world, underWay, 'Hello Ravi, the ramp on 7th Street is closed today.');
  addPerson(world, 'route-underway', 'route driver in the middle of a load', {
    firstName: 'Uma',
    lastName: 'Wells',
    driver: { isPylo: true },
  });
  addPerson(world, 'route-long', 'route driver with forty stops', {
    firstName: 'Lena',
    lastName: 'Ortiz',
    driver: { isPylo: true },
  });
  addPerson(world, 'route-customer', "customer of the route driver's ordinary job", {
    firstName: 'Carla',
    lastName: 'Reyes',
  });
}

export function jobs(world: World): void {
  // Seven stops: an empty object is a plain delivery, the second adds just an address line, and
  // the last three set fields of their order. The two returns differ in that the last one has the
  // status needsNoCheck. No statusId is given for the load itself, unlike the started ones below.
  addLoad(world, 'morning', 'to pick up today: three bags, four deliveries, a will-call order and two returns', {
    driver: 'route',
    stops: [
      {},
      { lineTwo: 'Apt. 12' },
      {},
      {},
      { order: { willcall: true } },
      { order: { returnToStock: true } },
      { order: { returnToStock: true, statusId: orderStatus.needsNoCheck } },
    ],
  });
  addLoad(world, 'packed', 'needs no camera: the bags are scanned, three deliveries, nothing to return', {
    driver: 'route',
    isPacked: true,
    stops: plainStops(3),
  });
  // An ordinary job for a route driver, so it goes through addJob and not addLoad. It passes no
  // day, so the label relies on tomorrow being the default.
  addJob(world, 'route-job', "the route driver's ordinary job, tomorrow", {
    consumer: 'route-customer',
    driver: 'route',
    step: 'driverAssigned',
  });
  // One stop for each state in the label, with the flat number as an extra on a plain one. Note
  // that missed takes a number, while isDone and skipped are booleans.
  addLoad(world, 'half-done', 'stops that are done, skipped, missed, plain and to return', {
    driver: 'route-underway',
    statusId: loadStatus.started,
    stops: [
      { isDone: true },
      { skipped: true },
      { missed: 3 },
      { lineTwo: 'Apt. 12' },
      {},
      { order: { returnToStock: true } },
    ],
  });
  addLoad(world, 'long', 'forty stops', { driver: 'route-long', statusId: loadStatus.started, stops: plainStops(40) });
  // Passes no stops and leaves them to addLoad.
  addLoad(world, 'closed', "yesterday's, all done", { driver: 'route', statusId: loadStatus.closed, inDays: -1 });

  // The load is kept because the message below needs one of its orders.
  const started = addLoad(world, 'under-way', 'started; the first customer has written', {
    driver: 'route-chat',
    statusId: loadStatus.pickedUp,
  });
  // Index 1 is the stop of the first customer, so the load needs at least two way points; with
  // fewer this line throws.
  const order = started.way_points[1]!.quillet_order;
  // The driver is looked up by name because the variable in people() is out of reach here.
  addRouteMessage(world, personNamed(world, 'route-chat'), 'Please leave it behind the blue gate.', order);
}
