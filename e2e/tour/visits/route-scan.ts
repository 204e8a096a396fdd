/*
 * Visits to the checks of packages at pickup and on return. Before pickup, the details of the
 * loads are fetched into the app. Results of a scan are shown by writing fields into the component
 * on screen, so that is done as a step, once the page is up.
 */
import type { PyloCheckBagPageComponent } from '../../../src/app/routes-edition/pylo-check-bag-page/pylo-check-bag-page.component.ts';
import type { Phone } from '../../phone.ts';
import type { Visit } from '../visit.ts';

const beforePickUp = {
  who: { name: 'route', role: 'driver' },
  // A tap on a load's card would have brought its stops.
  before: (phone: Phone) =>
    phone.inApp(async (app) => {
      const jobs = app.get('JobService');
      // Loads are taken one at a time, and each detail is applied before the next is requested.
      // With no loads the loop does nothing, and the pages would have no stops to show.
      for (const { id } of jobs.pylo_loads) jobs.applyLoadDetail(id, await jobs.getDriverJobPyloById(id));
    }),
} as const;

/** The tour's camera sees no label. */
const showing = (state: Partial<PyloCheckBagPageComponent>) => (phone: Phone) =>
  phone.inApp((app, state) => void Object.assign(app.screen<PyloCheckBagPageComponent>(), state), state);

export const visits: Visit[] = [
  { ...beforePickUp, address: 'pylo-check-bag-page/0/0' },
  { ...beforePickUp, address: 'pylo-check-bag-page/1/0', name: 'accepted' },
  { ...beforePickUp, address: 'pylo-check-bag-page/0/0', name: 'not matched', steps: showing({ isAccessCode: false }) },
  {
    ...beforePickUp,
    address: 'pylo-check-bag-page/0/0',
    name: 'refused in words',
    steps: showing({ isShowScanError: true, txtScanError: 'This package is not part of your load.' }),
  },
  { ...beforePickUp, address: 'pylo-check-willcall-page/0/5' },
  { who: { name: 'route-underway', role: 'driver' }, address: 'pylo-check-bag-page/0/-1', name: 'return' },
];
