/*
 * Tests the screening form from the outside: what it refuses, what it sends, and how it goes on
 * after signing or a failure. `open` starts the page with one profile that is both the stored user
 * and the answer to a reload, and records warnings. The tests vary single fields or answers, tap
 * the submit button and compare the request bodies.
 */
import { type Json, State } from '@core/models';
import { DriverService } from '@core/services/drivers/driver.service';
import { GoogleGeocodeService } from '@core/services/places/google-geocode.service';
import { MediaService } from '@core/services/media/media.service';
import { UserService } from '@core/services/session/user.service';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';
import type { Picture } from '@platform/images';
import type { FakeAnswer } from '@testing/fakes';
import { openScreen, ScreenOptions } from '@testing/open-screen';
import { DriverBackgroundCheckPageComponent } from './driver-background-check-page.component';

const SUBMIT = 'Confirm & Submit';
/**
 * Arkansas is inactive, so it can be stored in a licence but isn't on offer.
 */
const states = [
  { id: 3, name: 'Arizona', isActive: true },
  { id: 4, name: 'Arkansas', isActive: false },
];
/**
 * The state id is text here and a number in the request, so the tests cover the conversion too.
 */
const normal = {
  type: 'normal',
  isCurrent: true,
  updated_at: '2024-01-01 10:00:00',
  number: 'D1',
  stateId: '4',
  class: 'D',
  expiryDate: '2090-03-01',
  licenseImages: ['back', 'front'],
};
const commercial = { ...normal, type: 'commercial', number: 'C-1' };
const refused = { status: 422, json: { message: 'No.' } };

/**
 * Signed by default, so that a submit goes straight to the update; the tests of signing turn
 * `hasConsentSign` off.
 */
function profile(driver: Json = {}): Json {
  return { uuid: 'me', driver: { ssn: '012-34-5678', ein: null, hasConsentSign: true, licenses: [normal], ...driver } };
}

/** No stored picture ever comes. */
async function open(driver: Json = {}, options: ScreenOptions = {}) {
  vi.spyOn(MediaService.prototype, 'transportWeb').mockRejectedValue(undefined);
  const warn = vi.spyOn(FeedbackNotifier.prototype, 'warningTextField').mockResolvedValue(undefined as never);
  // The answers are merged after `...options`, which would otherwise replace the defaults as a
  // whole. A test's own answer for the same path wins.
  const screen = await openScreen(DriverBackgroundCheckPageComponent, {
    user: profile(driver),
    ...options,
    answers: { 'states?count=10000': { json: states }, '/user': { json: profile(driver) }, ...options.answers },
  });
  await screen.settle(100); // the lower part of the form
  return {
    ...screen,
    warnings: () => warn.mock.calls.map(([field, text]) => [(field as HTMLElement).dataset['field'], text]),
    updates: () => screen.http.to('background-check/update').map(({ body }) => JSON.parse(body as string)),
  };
}

afterEach(() => vi.restoreAllMocks());

describe('the screening form', () => {
  it('sends back what is stored, also without its pictures, and takes the newest current licence', async () => {
    // One is current but older, one newer but not current: neither the date nor the flag alone
    // would lead to `normal`.
    const licenses = [
      { ...normal, number: 'older', updated_at: '2020-01-01 10:00:00' },
      { ...normal, number: 'not current', isCurrent: false, updated_at: '2025-01-01 10:00:00' },
      normal,
    ];
    // With a `checkrId` the SSN goes back as it came, even though "masked" is no number.
    const screen = await open({ licenses, checkrId: 'c', ssn: 'masked', ein: '01-2345678', hasTrailerHitch: true });
    expect(screen.element.textContent).toContain('Arkansas');
    expect(screen.element.textContent).toContain('03/01/2090');
    await screen.tap(SUBMIT);
    const license = { number: 'D1', stateId: 4, class: 'D', expiryDate: '2090-03-01', imagePaths: ['back', 'front'] };
    // The profile has no `hasDui`, which goes out as false, and no commercial licence, which is
    // left out.
    expect(screen.updates()).toEqual([
      {
        ssn: 'masked',
        ein: '01-2345678',
        hasTrailerHitch: true,
        hasDui: false,
        licenses: [{ ...license, isCurrent: true, type: 'normal' }],
      },
    ]);
    expect(screen.isOpen()).toBe(false);
  });

  // Each row spoils one thing in a profile that could otherwise be sent. A commercial licence may
  // be absent, but one that is stored needs its number.
  it.each<[Json, string, string]>([
    [{ ssn: '1-2-3' }, 'ssn', 'Please enter Social Number.'],
    [{ licenses: [{ ...normal, stateId: 99 }] }, 'driverLicense.stateId', 'Please enter State.'],
    [{ licenses: [{ ...normal, expiryDate: '2020-01-01' }] }, 'driverLicense.expiryDate', 'Please enter expiry Date.'],
    [{ licenses: [{ ...normal, class: 'Q' }] }, 'driverLicense.class', 'Please select license class.'],
    [
      { licenses: [normal, { ...commercial, number: '' }] },
      'commercialDriverLicense.number',
      'Please enter License Number.',
    ],
    [{ hasMilitaryId: 1, hasMilitaryIdImages: ['back'] }, 'mediaMilitaryIdPathsFront', 'Please add photo Front Side.'],
  ])('refuses %j at %s', async (driver, field, text) => {
    const screen = await open(driver);
    await screen.tap(SUBMIT);
    expect(screen.warnings()).toEqual([[field, text]]);
    expect(screen.updates()).toEqual([]);
  });

  it('is never sent from a profile that lacks its numbers', async () => {
    // The reload fails twice here, quietly on entry and again at the tap, so the form stays
    // barred.
    const screen = await open({ ssn: undefined, ein: undefined, checkrId: 'c' }, { answers: { '/user': refused } });
    await screen.tap(SUBMIT);
    expect(screen.updates()).toEqual([]);
    // Now the same tap completes the profile, refills the form and sends it, with the EIN from the
    // reload.
    screen.http.answers['/user'] = { json: profile({ ein: '01-2345678' }) };
    await screen.tap(SUBMIT);
    expect(screen.updates()).toMatchObject([{ ssn: '012-34-5678', ein: '01-2345678' }]);
  });

  it("gives the phone's state only to a licence whose state the driver has not chosen", async () => {
    // Keeps the phone's state back until the driver has chosen one.
    let locate!: (state: State) => void;
    vi.spyOn(GoogleGeocodeService.prototype, 'getMeState').mockReturnValue(new Promise((done) => (locate = done)));
    const screen = await open({}, { data: { type: 'sign_ip' } });
    const [chosen, other] = screen.page.form.licenses.map(({ group }) => group.controls.stateId);
    // In this mode the stored licence isn't filled in.
    expect(screen.page.form.driverLicense.group.value.number).toBe('');
    // `setValue` leaves a control pristine, so the driver's edit has to be marked by hand.
    chosen.markAsDirty();
    chosen.setValue(3);
    locate(new State(states[1]));
    await screen.settle();
    expect([chosen.value, other.value]).toEqual([3, 4]);
  });

  describe('without a consent signature', () => {
    // Submits, which opens the signing page, then leaves a drawing in the service and uncovers the
    // form, as a return from signing would.
    async function sign(upload: { path?: string }, answers: Record<string, FakeAnswer> = {}) {
      const uploads = vi.spyOn(MediaService.prototype, 'dataUploadImage').mockResolvedValue(upload);
      const before: ScreenOptions['before'] = ({ get }) => (get(DriverService).turnGetFormData = { disclosures: [] });
      const screen = await open({ hasConsentSign: false }, { answers, before });
      await screen.tap(SUBMIT);
      expect(screen.visited).toEqual(['driver-accept-sign']);
      screen.get(UserService).signImg = {} as Picture;
      await screen.uncover();
      return { ...screen, uploads };
    }

    it('sends nothing after a refused upload, nor at a later return', async () => {
      const screen = await sign({});
      // An upload without a path counts as refused. `takeSignature` has already removed the
      // drawing, so the second return finds nothing to send.
      await screen.cover();
      await screen.uncover();
      expect(screen.uploads).toHaveBeenCalledTimes(1);
      expect([...screen.http.to('consent-sign'), ...screen.updates()]).toEqual([]);
    });

    it('repeats nothing that was accepted when the profile does not load', async () => {
      // The consent and the update are accepted, but the reload after them fails and keeps the
      // page open. The next tap has only the reload left to do.
      const screen = await sign({ path: 'signature' }, { '/user': refused });
      expect(screen.isOpen()).toBe(true);
      screen.http.answers['/user'] = { json: profile() };
      await screen.tap(SUBMIT);
      expect([screen.http.to('consent-sign').length, screen.updates().length, screen.isOpen()]).toEqual([1, 1, false]);
    });
  });
});
