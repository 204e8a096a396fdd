// Drivers of the retail-route edition and their loads.
import { addLoad, addSupportChat } from '../seeding/loads.ts';
import { addPerson } from '../seeding/people.ts';
import type { World } from '../state.ts';

export function people(world: World): void {
  const route = addPerson(world, 'route', 'driver of the retail-route edition, with loads to deliver', {
    firstName: 'Rita',
    lastName: 'Vargas',
    driver: { isPylo: true },
    inReadme: true,
  });
  addSupportChat(world, route, 'Good morning Rita, dock 4 is open from 8.');
}

export function jobs(world: World): void {
  addLoad(world, 'morning', 'to pick up today: a stock stop and five orders, one of them will-call', {
    driver: 'route',
  });
  addLoad(world, 'closed', "yesterday's, all done", { driver: 'route', statusId: 10, inDays: -1 });
}
