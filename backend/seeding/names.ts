import type { Seed, User, World } from '../state.ts';
import { personUuid, seedNumber, userByUuid } from '../state.ts';

const idsPerSeed = 1000;

/** Lists a seed, and lets `nextId` count on in the thousand ids that belong to its name. */
export function beginSeed(world: World, seed: Omit<Seed, 'group'>): void {
  const own = seedNumber(seed.kind, seed.name);
  const other = world.seeds.find(({ kind, name }) => seedNumber(kind, name) === own);
  if (other) throw new Error(`The ${seed.kind} "${seed.name}" needs another name: "${other.name}" has its ids.`);
  world.seeds.push({ ...seed, group: world.seedingGroup });
  world.lastId = own * idsPerSeed;
}

export function personNamed(world: World, name: string): User {
  const user = userByUuid(world, personUuid(name));
  if (!user) throw new Error(`No group has a person "${name}".`);
  return user;
}

/** For names in a seed that must be in a catalogue. */
export function known<T>(found: T | undefined, what: string): T {
  if (found === undefined) throw new Error(`There is no ${what}.`);
  return found;
}
