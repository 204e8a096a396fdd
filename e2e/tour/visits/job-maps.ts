/*
 * Visits to the maps of a job in transit, seen by its customer and its driver, small and full
 * screen. Both open the same address, so the role decides which map is shown.
 */
import { expect } from '@playwright/test';
import { jobUuid } from '../../../backend/state.ts';
import type { Phone } from '../../phone.ts';
import { customer, type Visit } from '../visit.ts';

const address = `gallery-maps/${jobUuid('both-in-transit')}`;
const watcher = { name: 'neighbour', role: 'consumer' } as const;
const rider = { name: 'both', role: 'driver' } as const;

/**
 * Makes a step for the given map element. It ends when the marker D is visible on the enlarged
 * map, not at the click.
 */
const enlarge = (map: string) => async (phone: Phone) => {
  await phone.page.locator(map).getByRole('button', { name: 'Full screen' }).click();
  await expect(phone.page.locator('full-screen-map img[alt=D]')).toBeVisible();
};

export const visits: Visit[] = [
  { who: customer, address: 'gallery-maps' },
  { who: watcher, address, name: 'full job map', steps: enlarge('h-points-routes-map') },
  { who: rider, address, name: 'driver' },
  { who: rider, address, name: 'full driving map', steps: enlarge('h-points-routes-map-v2') },
];
