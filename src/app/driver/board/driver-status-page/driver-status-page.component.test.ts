/*
 * Runs the driver's home with fakes for battery, location, links and permissions, so that a test
 * decides the state of the phone and sees what would be dialled. Time is moved on with
 * `settle(ms)`, which drives the battery poll, the location monitor and the seconds of a hold. The
 * monitor has to be stopped after a test, since leaving the page does not end it.
 */
import { SystemPermissionsService } from '@core/services/media/system-permissions.service';
import { AppService } from '@core/services/ui/app.service';
import { Battery } from '@platform/battery';
import { Links } from '@platform/links';
import { GeoLocation } from '@platform/location';
import { openScreen } from '@testing/open-screen';
import { DriverStatusPageComponent } from './driver-status-page.component';

async function openHome({ level = 80, isPlugged = false, isOn = async () => true } = {}) {
  const links = { dial: vi.fn(), sms: vi.fn() };
  const read = vi.fn(async () => ({ level, isPlugged }));
  const location = { isEnabled: isOn, authorize: vi.fn(), turnOn: () => Promise.reject() };
  const permissions = { initPermissionLocation: vi.fn(), initPermissionCallPhone: vi.fn() };
  const providers = [
    { provide: SystemPermissionsService, useValue: permissions },
    { provide: Links, useValue: links },
    { provide: Battery, useValue: { read } },
    { provide: GeoLocation, useValue: location },
  ];
  const screen = await openScreen(DriverStatusPageComponent, { providers });
  // The first battery reading is due after zero milliseconds; this lets it arrive before a test
  // looks.
  await screen.settle(1);
  const app = screen.get(AppService);
  stopMonitor = () => app.stopGeolocationMon();
  const key = (type: string) =>
    screen.element.querySelector('hold-control button')!.dispatchEvent(new KeyboardEvent(type, { key: ' ' }));
  return { ...screen, app, links, read, location, permissions, key };
}

/** The monitor is meant to outlive the page. */
let stopMonitor = () => {};

describe('DriverStatusPageComponent', () => {
  afterEach(() => stopMonitor());

  // The level is rounded before it is compared with 30: 29.6 becomes 30 and gives no warning, 29
  // warns unless plugged in, and -1 is shown as its absolute value, 1.
  it.each([
    [29.6, false, undefined],
    [29, true, undefined],
    [29, false, '29 %'],
    [-1, false, '1 %'],
  ])('shows of a battery at %s, plugged %s, at once: %s', async (level, isPlugged, shown) => {
    const { element } = await openHome({ level, isPlugged });
    expect(element.querySelector('.card b')?.textContent).toBe(shown);
  });

  it('neither warns nor refuses before the location has answered, and reads no battery while covered', async () => {
    // The answer is held back until the test gives it, so the tap on MY GIGS falls in the time
    // when the location is still unknown and has to wait.
    let answer!: (isOn: boolean) => void;
    const { element, tap, settle, visited, read } = await openHome({
      isOn: () => new Promise((resolve) => (answer = resolve)),
    });
    expect(element.textContent).not.toContain('Geolocation');
    await tap('MY GIGS');
    answer(true);
    await settle();
    expect(visited).toEqual(['driver_schedule_page']);
    // Readings from before the navigation are forgotten. Three seconds in view would bring about
    // three more; covered, there must be none.
    read.mockClear();
    await settle(3000);
    expect(read).not.toHaveBeenCalled();
  });

  it('asks for the location once, in the way that explains it', async () => {
    const { settle, location, permissions } = await openHome({ isOn: async () => false });
    // Two minutes outlast the one minute in which a request counts as recent, so a repeated
    // question would show up here.
    await settle(120_000);
    expect(permissions.initPermissionLocation).toHaveBeenCalledOnce();
    expect(location.authorize).not.toHaveBeenCalled();
  });

  it('calls once for each hold of four seconds', async () => {
    const { key, settle, links } = await openHome();
    // The second number is the running total of calls. A hold of 3.9 seconds adds none, one of 4
    // seconds adds one, and one of 9 seconds adds only one more, because the counting stops once
    // it has fired.
    for (const [ms, calls] of [
      [3900, 0],
      [4000, 1],
      [9000, 2],
    ]) {
      key('keydown');
      await settle(ms);
      key('keyup');
      await settle(1000);
      expect(links.dial).toHaveBeenCalledTimes(calls);
    }
    expect(links.dial).toHaveBeenCalledWith('911');
  });

  it.each(['covered', 'suspended'])('calls nobody when %s during a hold', async (how) => {
    const { key, settle, links, cover, app } = await openHome();
    key('keydown');
    // Three of the four seconds have passed. Without the interruption, the further three below
    // would complete the hold and dial.
    await settle(3000);
    if (how === 'covered') await cover();
    else app.envApplicationSuspendEvent.emit();
    await settle(3000);
    expect(links.dial).not.toHaveBeenCalled();
  });
});
