/*
 * Visits to a driver's route: its loads, its stops as a list or a map, and its summary. Different
 * people hold a route not started, one under way and a long one.
 */
import type { Phone } from '../../phone.ts';
import type { Visit } from '../visit.ts';

const route = { name: 'route', role: 'driver' } as const;
const underway = { name: 'route-underway', role: 'driver' } as const;
const long = { name: 'route-long', role: 'driver' } as const;
const stops = 'driver_schedule_way_points_page/0?type=wpsList';

/**
 * The tap returns before the stops are drawn, so the step waits for the first button whose name
 * starts with #.
 */
async function showMap(phone: Phone): Promise<void> {
  await phone.tap('MAP');
  await phone.page.locator('stops-map').getByRole('button', { name: /^#/ }).first().waitFor();
}

export const visits: Visit[] = [
  { who: route, name: 'loads', address: 'driver_schedule_way_points_page/-1?type=loadsList' },
  { who: route, name: 'not started', address: stops },
  { who: underway, name: 'under way', address: stops },
  { who: underway, name: 'map', address: stops, steps: showMap },
  { who: long, name: 'long', address: stops },
  { who: underway, address: 'pylo-stop-route-custom-page/0' },
  { who: underway, address: 'pylo-summary-route-page/0' },
  { who: route, address: 'driver_pylo_schedule_page' },
];
