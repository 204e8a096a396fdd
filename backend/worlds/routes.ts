// Drivers of the retail-route edition and their loads.
import { addLoad, addRouteMessage } from '../seeding/loads.ts';
import { personNamed } from '../seeding/names.ts';
import { addPerson } from '../seeding/people.ts';
import type { World } from '../state.ts';

export function people(world: World): void {
  const route = addPerson(world, 'route', 'driver of the retail-route edition, with loads to deliver', {
    firstName: 'Rita',
    lastName: 'Vargas',
    driver: { isPylo: true },
    inReadme: true,
  });
  addRouteMessage(world, route, 'Good morning Rita, dock 4 is open from 8.');
  const underWay = addPerson(world, 'route-chat', 'route driver under way, with messages from support and a customer', {
    firstName: 'Ravi',
    lastName: 'Chandra',
    gender: 'male',
    driver: { isPylo: true },
  });
  addRouteMessage(world, underWay, 'Hello Ravi, the ramp on 7th Street is closed today.');
}

export function jobs(world: World): void {
  addLoad(world, 'morning', 'to pick up today: a stock stop and five orders, one of them will-call', {
    driver: 'route',
  });
  addLoad(world, 'closed', "yesterday's, all done", { driver: 'route', statusId: 10, inDays: -1 });

  const started = addLoad(world, 'under-way', 'started; the first customer has written', {
    driver: 'route-chat',
    statusId: 2,
  });
  const order = started.way_points[1]!.quillet_order;
  addRouteMessage(world, personNamed(world, 'route-chat'), 'Please leave it behind the blue gate.', order);
}
