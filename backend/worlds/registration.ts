// People on their way to becoming drivers.
import { addPerson } from '../seeding/people.ts';
import type { World } from '../state.ts';

export function people(world: World): void {
  addPerson(world, 'starter', 'driver half-way through registration: the driver entry opens the information hub', {
    firstName: 'Stan',
    lastName: 'Kowalski',
    gender: 'male',
    newcomer: {},
    inReadme: true,
  });
}
