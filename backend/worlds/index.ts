import type { World } from '../state.ts';
import { demo } from './demo.ts';

/** Each fills a new world; a test or `--world` names it. */
export const worlds: Record<string, (world: World) => void> = {
  demo,
  empty: () => {},
};
