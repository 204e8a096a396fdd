import { globSync, readFileSync } from 'node:fs';
import { seededUuid } from '../../backend/state.ts';

/** A demo account, in the role it has chosen. */
export interface Visitor {
  name: string;
  role?: 'consumer' | 'driver';
}

export interface Visit {
  /** As in the route table. */
  path: string;
  address: string;
}

const nobody: Visitor = { name: 'nobody' };
const customer: Visitor = { name: 'customer', role: 'consumer' };
const driver: Visitor = { name: 'driver', role: 'driver' };
const newDriver: Visitor = { name: 'starter' };
const oldDriver: Visitor = { name: 'screening' };
const routeDriver: Visitor = { name: 'route', role: 'driver' };

/** The first line that fits a path tells who looks at it. */
const visitors: [RegExp, Visitor][] = [
  [/^$|login$|forgot_password|forgot-password|sigh_up|phone-confirmation|^special$|^retailer$/, nobody],
  [/^(driver-register-(welcome|terms)|driverregister|terms|terms-driver|privacy-policy|gallery)$/, nobody],
  [/pylo|wp-status|way_points/, routeDriver],
  [/sign_ip|driver-register|mandatory_compliance/, newDriver],
  [/^terms|turn|welcome-to|accept-sign|moderate/, oldDriver],
  [/driver-profile-viewer|from-driver|v2_driver/, customer],
  [/driver|accept-job|job_detail|job_with/, driver],
  [/./, customer],
];

/** What stands for ":name" in a path. The fourth job of the demo world is the customer's, and the driver has it. */
const parameters: Record<string, string> = {
  uuid: seededUuid('job 3'),
  uuidJob: seededUuid('job 3'),
  uuidDriver: seededUuid('driver'),
  appType: 'consumer',
  loadKey: '0',
  wpKey: '1',
  key: '0',
  id: 'null',
  nameEvent: 'driverAssigned',
};

/** Addresses that the names above don't make right. */
const addresses: Record<string, string> = {
  'news-details/:id': 'news-details/100', // one of the list that the tour has just seen
  'phone-confirmation-send': 'phone-confirmation-send?type=consumer',
  'driver_history_jobs/:appType': 'driver_history_jobs/driver',
  'driver_schedule_way_points_page/:key': 'driver_schedule_way_points_page/0?type=wpsList',
  'pylo-chat': 'pylo-chat?loadKey=0&wpKey=1',
};

/** The rows of the app's route table, without the screens that are still to come, by who looks at them. */
export function visits(): Map<Visitor, Visit[]> {
  const table = globSync('src/app/**/routes.ts').reduce((all, file) => all + readFileSync(file, 'utf8'), '');
  const found = new Map<Visitor, Visit[]>();
  for (const [, path = '', screen] of table.matchAll(/\bpath: '([^']*)',\s*(?:load|component): (\w*)/g)) {
    if (screen === 'notBuilt') continue;
    const [, visitor] = visitors.find(([fits]) => fits.test(path))!;
    const address = addresses[path] ?? path.replace(/:(\w+)/g, (_, name: string) => parameters[name] ?? name);
    found.set(visitor, [...(found.get(visitor) ?? []), { path, address }]);
  }
  return found;
}
