import type { Type } from '@angular/core';
import { EnvironmentManagerService } from '@core/environment/environment-manager.service';
import { GoogleGeocodeService, type RouteSummary } from '@core/services/places/google-geocode.service';
import { JobService } from '@core/services/jobs/job.service';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { RouteFields } from '@core/services/jobs/route-fields';
import { blankPosition, GeoLocation } from '@platform/location';
import { toastTexts } from '@testing/fakes';
import { openScreen, type ScreenOptions } from '@testing/open-screen';
import { DriverPyloDirectionsComponent } from './driver-pylo-directions/driver-pylo-directions.component';
import { DriverScheduledCustomerWpStatusComponent } from './driver-scheduled-customer-wp-status/driver-scheduled-customer-wp-status.component';
import { DriverScheduledWpStatusComponent } from './driver-scheduled-wp-status/driver-scheduled-wp-status.component';
import { DriverSkippedWpStatusComponent } from './stop-status/driver-skipped-wp-status.component';

const DOOR = { latitude: 33.5, longitude: -112 };
const LOST = 'You are no longer assigned to this load.';
const CALLED_OFF = 'This stop is no longer on your route.';
const south = (metres: number) => ({ ...DOOR, latitude: DOOR.latitude - metres / 111195 });
const stock = { id: 1, name: 'Dock', address: { lineOne: '1 Dock Rd', ...DOOR } };
const order = { trackingNumber: 'T1', pro_user: { firstName: 'Mia', lastName: null } };
const way_points = [
  { id: 10, statusId: 1, stock, address: stock.address },
  { id: 11, statusId: 1, quillet_order: order, address: { lineOne: '2 Elm St', ...DOOR } },
  { id: 12, statusId: 1, quillet_order: order, address: { lineOne: '3 Nowhere Ln' } },
  { id: 13, statusId: 1, quillet_order: { ...order, returnToStock: true } },
];
const route = (words: string) =>
  ({ steps: [{ html_instructions: words }], encodedPolylinePoints: '_p~iF~ps|U' }) as RouteSummary;

/** In production, 201 m from the door. */
async function open<T>(page: Type<T>, wpKey: number, options: ScreenOptions = {}) {
  const gps = { at: south(201), isOn: true, readings: 0, questions: 0 };
  const location: Partial<GeoLocation> = {
    isEnabled: async () => gps.isOn,
    authorize: async () => void gps.questions++,
    turnOn: async () => {},
    current: async () => (gps.readings++, { ...blankPosition(), ...gps.at }),
  };
  const directions = vi.fn(async (): Promise<RouteSummary | null> => route('Turn onto Elm St'));
  const screen = await openScreen(page, {
    params: { loadKey: '0', wpKey: String(wpKey) },
    query: gps.at,
    providers: [{ provide: GeoLocation, useValue: location }],
    ...options,
    before: (core) => {
      Object.assign(core.get(EnvironmentManagerService), { envType: 'prod' });
      core.get(GoogleGeocodeService).hitDirectionsAPI = directions;
      core.get(JobService).applyLoads([{ id: 7, statusId: 3, stock, way_points }]);
      return options.before?.(core);
    },
  });
  const text = () => screen.element.textContent!.replace(/\s+/g, ' ');
  return { ...screen, gps, directions, text };
}

describe('a stop of a route', () => {
  const page = DriverScheduledCustomerWpStatusComponent;

  it.each([
    [1, 'pylo-directions-page/0/1', 'pylo-success-wp-step1-page/0/1'],
    [-1, 'pylo-directions-page/0/-1', 'pylo-check-bag-page/0/-1'],
  ])('stop %i is reached within 200 m, and no longer beyond', async (wpKey, far, near) => {
    const screen = await open(page, wpKey);
    await screen.tap('DIRECTIONS');
    screen.gps.at = south(199);
    await screen.settle(10000);
    expect(screen.gps.readings).toBe(0);
    await screen.uncover();
    await screen.tap('MAKE DELIVERY');
    expect(screen.visited).toEqual([far, near]);

    await screen.uncover();
    screen.gps.at = south(201);
    await screen.settle(2000);
    expect(screen.text()).toContain('DIRECTIONS');
  });

  it('never makes the system ask for the location', async () => {
    const screen = await open(page, 1);
    screen.gps.isOn = false;
    await screen.settle(10000);
    expect(screen.gps.readings).toBe(0);
    screen.gps.isOn = true;
    await screen.settle(2000);
    expect(screen.gps.readings).toBe(1);
  });

  it('can be delivered without coordinates and without a last name', async () => {
    const screen = await open(page, 2);
    expect(screen.text()).toContain('MAKE DELIVERY');
    expect(screen.text()).toMatch(/Name: Mia ?Address/);
    expect(screen.maps[0].pins).toEqual([]);
  });

  it('is delivered from anywhere once its recipient has signed: there may be no line at the door', async () => {
    const screen = await open(page, 1);
    const idCheck = { verificationDocTypeId: 3, verificationDocExpiry: '2060-06-30' };
    screen.page['place'].signed = { idCheck, strokes: [], entries: {} };
    await screen.settle();
    await screen.tap('MAKE DELIVERY');
    expect(screen.visited).toEqual(['driver-pylo-sigh-comfirm-scheduled-customer-modal/0/1']);
  });

  it('is left with one word if its parcel was called back while the page was coming', async () => {
    const screen = await open(page, 3);
    await screen.settle(10);
    expect([toastTexts(), screen.visited]).toEqual([[CALLED_OFF], ['driver_schedule_way_points_page/0']]);
  });

  it('is left at the first refused tap if the load has gone to another driver without a word', async () => {
    const screen = await open(page, 1);
    screen.http.answers = { 'way-point/11': { status: 404 }, 'loads/7': { status: 404 } };
    await screen.tap('SKIP');
    await screen.settle();
    expect([toastTexts(), screen.visited]).toEqual([[LOST], ['driver_status']]);
  });

  it('is skipped only once the back end has accepted it', async () => {
    const screen = await open(page, 1, { answers: { 'way-point/11': { status: 422, json: { message: 'No' } } } });
    const stop = () => screen.get(JobService).pylo_loads[0].way_points![1];
    await screen.tap('SKIP');
    expect([!!stop().skipped, screen.visited]).toEqual([false, []]);
    screen.http.answers = {};
    await screen.tap('SKIP');
    expect([stop().skipped, stop().statusId, screen.visited]).toEqual([true, 1, ['driver_schedule_way_points_page/0']]);
  });

  it('the stock stop is completed with empty notes', async () => {
    const screen = await open(DriverScheduledWpStatusComponent, 0);
    await screen.tap('COMPLETED');
    const [{ body }] = screen.http.to('loads/7/way-point/10');
    expect(JSON.parse(String(body))).toMatchObject({ statusId: 10, skipped: false, completedNotes: '' });
    expect(screen.visited).toEqual(['driver_schedule_way_points_page/0']);
  });
});

describe('directions of a route', () => {
  const page = DriverPyloDirectionsComponent;

  it("never shows the last stop's turns, and asks for a route only after a move", async () => {
    const screen = await open(page, 1, {
      before: ({ get }) => {
        get(RouteFields).headFor(DOOR)(route('Turn onto Old Rd'));
        vi.mocked(get(GoogleGeocodeService).hitDirectionsAPI).mockRejectedValueOnce(new Error('No network'));
      },
    });
    await screen.settle(6000);
    expect(screen.text()).not.toContain('Turn');
    expect(screen.directions).toHaveBeenCalledTimes(1);
    expect(screen.hasLoader()).toBe(false);

    screen.gps.at = south(100);
    await screen.settle(2000);
    expect(screen.text()).toContain('Turn onto Elm St');
    expect(screen.text()).not.toContain('PICKUP ITEMS');
    expect(screen.maps[0].line).toEqual([{ latitude: 38.5, longitude: -120.2 }, DOOR]);
  });

  const [dock, mia, , back] = way_points;
  const called = { ...mia, quillet_order: { ...order, returnToStock: true } };
  const list = 'driver_schedule_way_points_page/0';

  it.each([
    ['the stop is taken off the route', 1, { json: { data: { way_points: [dock, back] } } }, CALLED_OFF, list],
    ['its parcel is called back', 1, { json: { data: { way_points: [dock, called] } } }, CALLED_OFF, list],
    ['the load is closed', 1, { json: { data: { statusId: 10 } } }, CALLED_OFF, list],
    ['the load is closed before the return trip', -1, { json: { data: { statusId: 10 } } }, CALLED_OFF, list],
    ['the load is given to another driver', 1, { status: 403 }, LOST, 'driver_status'],
    ['the return trip is given to another driver', -1, { status: 404 }, LOST, 'driver_status'],
  ])('end, with one word, once %s', async (_, wpKey, answer, word, path) => {
    const screen = await open(page, wpKey);
    const news = () => screen.get(WebSocketService).envPyloLoadUpdate.emit({});
    screen.http.answers = { 'loads/7': answer };
    news();
    news();
    await screen.settle(10);
    expect([toastTexts(), screen.visited]).toEqual([[word], [path]]);
  });

  it.each([
    ['a stop that was delivered', page, 1, [dock, { ...mia, statusId: 10 }]],
    ['a return trip of which all is back', page, -1, [dock, { ...back, statusId: 10 }]],
    ['a page that only shows the stop', DriverSkippedWpStatusComponent, 1, [dock, called]],
  ])('say nothing when the load of %s closes', async (_, page, wpKey, way_points) => {
    const screen = await open<unknown>(page, wpKey);
    screen.http.answers = { 'loads/7': { json: { data: { statusId: 10, way_points } } } };
    screen.get(WebSocketService).envPyloLoadUpdate.emit({});
    await screen.settle(10);
    expect([toastTexts(), screen.visited]).toEqual([[], []]);
  });

  it('offers the pick-up on arrival at the stock', async () => {
    const screen = await open(page, 0, { data: { type: 0 } });
    expect(screen.text()).not.toContain('PICKUP ITEMS');
    screen.gps.at = south(199);
    await screen.settle(2000);
    await screen.tap('PICKUP ITEMS');
    expect(screen.visited).toEqual(['pylo-check-bag-page/0/0']);
  });

  it('asks once for the location, and goes on when it is on again', async () => {
    const screen = await open(page, 1);
    Object.assign(screen.gps, { isOn: false, at: south(500) });
    await screen.settle(10000);
    expect(screen.gps.questions).toBe(1);
    screen.gps.isOn = true;
    await screen.settle(2000);
    expect(screen.directions).toHaveBeenCalledTimes(2);
  });
});
