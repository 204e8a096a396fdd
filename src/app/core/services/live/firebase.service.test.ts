/*
 * Checks how push notifications reach the app: the phone's registration with the back end, and the
 * way from a tapped message to a screen. The service tests build a signed-in app over fakes, feed
 * tokens and taps in as the platform would, and move a fake clock, since navigation follows a
 * delay. They then read the registration requests sent or the routes visited. The table at the end
 * runs on plain data, without app or clock, and compares just the kinds and order of the steps.
 */
import { fakeCore } from '@testing/fakes';
import { Push, PushMessage } from '@platform/push';
import { User } from '../../models';
import { AuthToken } from '../../models/auth-token';
import { AppService } from '../ui/app.service';
import { DriverService } from '../drivers/driver.service';
import { FirebaseService } from './firebase.service';
import { pushScript } from './push-script';
import { SessionService } from '../session/session.service';

function start(stored = {}) {
  // Holds the callbacks that the service hands to the push plugin, so a test can play the phone.
  // An undefined `tap` means that nobody listens for taps yet.
  const phone = { token: (_: string) => {}, tap: undefined as ((message: PushMessage) => void) | undefined };
  const push = {
    areNotificationsEnabled: async () => true,
    getToken: vi.fn(async () => 'token-1'),
    onToken: vi.fn(async (callback: typeof phone.token) => void (phone.token = callback)),
    onTapped: vi.fn(async (callback: typeof phone.tap) => void (phone.tap = callback)),
  };
  const core = fakeCore({
    stored,
    providers: [
      { provide: Push, useValue: push },
      { provide: DriverService, useValue: { enterDriverSide: () => {} } },
    ],
  });
  const session = core.get(SessionService);
  session.saveToken(new AuthToken({ token_type: 'Bearer', access_token: 'a', expires_in: 3600 }));
  session.currentUser = new User({ uuid: 'u' });
  const firebase = core.get(FirebaseService);
  const registered = () => core.http.to('devices/register').map(({ body }) => JSON.parse(String(body)));
  return { ...core, phone, push, session, firebase, registered, app: core.get(AppService) };
}

/**
 * Also lets pending promises settle, so `pass(0)` is enough where no timer is involved.
 */
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

describe('FirebaseService', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it('registers the phone once for each token', async () => {
    const { firebase, phone, registered } = start({ hardwareUuid: 'old phone' });
    firebase.init();
    await pass(0);
    // The same token that `getToken` has already given: the list below must still hold one entry.
    phone.token('token-1');
    await pass(0);
    expect(registered()).toEqual([
      {
        uuid: 'token-1',
        userUuid: 'u',
        hardwareUuid: 'phone-1',
        oldHardwareUuid: 'old phone',
        platform: 'Android 14 - SDK 34',
        manufacturer: 'Maker',
        model: 'Model',
        appVersion: '2.3.1 a',
      },
    ]);
    phone.token('token-2');
    await pass(0);
    // The stored old id went out with the first registration; from then on the field carries the
    // text 'null', not a JSON null.
    expect(registered()[1]).toMatchObject({ uuid: 'token-2', oldHardwareUuid: 'null' });
  });

  it('registers a phone without pushes too, and again when its token comes late', async () => {
    const { firebase, push, phone, registered } = start();
    push.getToken.mockRejectedValue(new Error('No service'));
    firebase.init();
    await pass(0);
    expect(registered()).toMatchObject([{ uuid: 'no_initialized_push' }]);
    phone.token('token-1');
    await pass(0);
    expect(registered()[1]).toMatchObject({ uuid: 'token-1' });
  });

  it('opens what was tapped, once a main screen stands', async () => {
    const { firebase, phone, app, visited } = start();
    firebase.init();
    await pass(9000);
    // However long the start takes, no tap is listened for before a main screen stands.
    // `inEnvLoadApp` must then subscribe in the same turn, as `phone.tap` is called right after
    // it.
    expect(phone.tap).toBeUndefined();
    app.inEnvLoadApp();
    phone.tap!({ data: { type: 'job.consumer.driverStartedJob', jobUuid: 'j' } });
    // Pins the delay from both sides: nothing at 2999 ms, the page at 3000.
    await pass(2999);
    expect(visited).toEqual([]);
    await pass(1);
    expect(visited).toEqual(['job_timeline_consumer_page/j']);
  });

  it('leads to the added services that were tapped', async () => {
    const { firebase, http, visited } = start();
    const paymentDetails = { jobAddons: [{ id: 1, afterPayment: true }] };
    http.answers['jobs/timeline/j'] = { json: { uuid: 'j', type: { value: 'delivery' }, paymentDetails } };
    // Not awaited, because it finishes only as the fake clock moves. `JobService` waits 2000 ms
    // before it reads the job, which fits into the 3000 below.
    void firebase.goMessage({ data: { type: 'job.consumer.addonsAdded', jobUuid: 'j' } });
    await pass(3000);
    expect(visited).toEqual(['consumer-addons-paid']);
  });

  it('opens nothing for a user who has signed out', async () => {
    const { firebase, session, visited } = start();
    void firebase.goMessage({ data: { type: 'job.consumer.driverStartedJob', jobUuid: 'j' } });
    session.removeSession();
    // Emptied in place, since the fake keeps writing to this very array; a route opened by the
    // sign-out itself doesn't count.
    visited.length = 0;
    await pass(3000);
    expect(visited).toEqual([]);
  });

  // An empty driver record is enough to count as a driver, while null shuts the driver's pages but
  // not the consumer's.
  it.each([
    ['job.driver.jobUpdated', {}, ['driver_driver_job_timeline_page/j']],
    ['job.driver.jobUpdated', null, []],
    ['job.driver.assignProposalsForJob', null, []],
    ['chat.driver.newMessage', null, []],
    ['job.consumer.jobUpdated', null, ['job_timeline_consumer_page/j']],
  ])("opens the driver's side only to drivers: %s for %j", async (type, driver, path) => {
    const { firebase, session, visited } = start();
    session.currentUser = new User({ uuid: 'u', driver });
    void firebase.goMessage({ data: { type, jobUuid: 'j' } });
    await pass(3000);
    expect(visited).toEqual(path);
  });
});

// Undefined stands for no script: a missing job, an unknown type or no data at all. Added services
// have none either, though the service does open a page for them, as tested above.
it.each([
  [{ type: 'job.driver.jobCanceled', jobUuid: 'j' }, ['editTypeAuth', 'goRoute driver_driver_job_timeline_page/j']],
  [{ type: 'job.driver.assignProposalsForJob', jobUuid: 'j' }, ['editTypeAuth', 'goRoute driver_schedule_page']],
  [
    { type: 'chat.x.newMessage', jobUuid: 'j', role: 'customer', chatId: '2' },
    ['editTypeAuth', 'goRoute job_timeline_consumer_page/j', 'openChat', 'selectTabChat'],
  ],
  [{ type: 'job.consumer.addonsAdded', jobUuid: 'j' }, undefined],
  [{ type: 'job.consumer.jobUpdated' }, undefined],
  [{ type: 'sale', jobUuid: 'j' }, undefined],
  [undefined, undefined],
])('finds the way for %j', (data, expected) => {
  // Joins a route's parts, so ['driver_driver_job_timeline_page', 'j'] reads 'goRoute
  // driver_driver_job_timeline_page/j'. Other steps are compared by type alone, so their values go
  // unchecked.
  const steps = pushScript(data)?.steps.map((step) =>
    step.type === 'goRoute' ? `goRoute ${step.values.routArr.join('/')}` : step.type,
  );
  expect(steps).toEqual(expected);
});
