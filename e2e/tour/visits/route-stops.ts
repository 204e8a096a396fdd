/*
 * Visits to the stops of a route under way: their status, directions and details. Addresses end in
 * two indexes, with -1 in second place for the return.
 */
import type { Visit } from '../visit.ts';

const who = { name: 'route-underway', role: 'driver' } as const;
/**
 * A position for the query string, used where the driver should be at the stop; the visit named
 * "skipped and far" goes without it.
 */
const AT = 'latitude=33.4484&longitude=-112.074';

export const visits: Visit[] = [
  { who, address: `driver-scheduled-customer-wp-status/0/4?${AT}` },
  { who, address: 'driver-scheduled-customer-wp-status/0/2', name: 'skipped and far' },
  { who, address: `driver-scheduled-customer-wp-status/0/-1?${AT}`, name: 'return' },
  { who, address: 'pylo-directions-page/0/4' },
  { who, address: 'pylo-directions-page/0/-1', name: 'return' },
  { who, address: 'pylo-directions-stock-page/0/0' },
  {
    who,
    address: 'driver_scheduled-wp-status/0/0',
    // Matches the button by the start of its name, so what follows "STOCK-" does not matter.
    steps: (phone) => phone.page.getByRole('button', { name: /^STOCK-/ }).click(),
  },
  { who, address: 'driver_pylo_wait_poin_detail_page/0/4' },
  { who, address: 'driver_pylo_wait_poin_detail_page/0/0', name: 'stock' },
  { who, address: 'driver_pylo_wait_poin_detail_page/7/7', name: 'nothing' },
  { who, address: 'driver_completed-wp-status/0/1' },
  { who, address: 'driver_skipped-wp-status/0/2' },
];
