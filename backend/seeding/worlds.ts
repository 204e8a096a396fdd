import { readdirSync } from 'node:fs';
import type { World } from '../state.ts';
import { newWorld } from '../state.ts';

/** What a file in `worlds/` exports. The people of all groups are there before the first job is added. */
export interface Group {
  people?: (world: World) => void;
  jobs?: (world: World) => void;
}

const folder = new URL('../worlds/', import.meta.url);

/** Every file in `worlds/`, by its name. */
export const groups: Record<string, Group> = {};
for (const file of readdirSync(folder).sort()) {
  if (/^[\w-]+\.ts$/.test(file)) groups[file.slice(0, -3)] = await import(new URL(file, folder).href);
}

/** A test or `--world` names one of these. */
const worlds: Record<string, Record<string, Group>> = { demo: groups, empty: {} };

export function seedWorld(name: string, chosen = worlds[name]): World {
  if (!chosen) throw new Error(`There is no world "${name}". Known: ${Object.keys(worlds).join(', ')}`);
  const world = newWorld(name);
  const { lastId } = world;
  for (const part of ['people', 'jobs'] as const) {
    for (const [groupName, group] of Object.entries(chosen)) {
      world.seedingGroup = groupName;
      group[part]?.(world);
    }
  }
  world.lastId = lastId;
  return world;
}
