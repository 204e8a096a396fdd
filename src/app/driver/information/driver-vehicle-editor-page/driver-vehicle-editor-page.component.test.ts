/*
 * Tests the hub from which a driver opens the forms about himself and his vehicle. A complete
 * profile is the starting point, and each test spoils a part of it or an answer of the back end,
 * then looks at the entries marked incomplete, the pages visited and the requests sent. openHub
 * sets up the screen, and redEntries reads the marks from what is rendered.
 */
import type { Json } from '@core/models';
import { VehicleEditorService } from '@core/services/drivers/vehicle-editor.service';
import { SessionService } from '@core/services/session/session.service';
import { UserService } from '@core/services/session/user.service';
import { AppService } from '@core/services/ui/app.service';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';
import { openScreen, ScreenOptions } from '@testing/open-screen';
import { DriverVehicleEditorPageComponent } from './driver-vehicle-editor-page.component';

const brand = { id: 1, name: 'Mesa' };
/**
 * Has a number as id, while the truck below names the same model with the text "3". The case with
 * nothing wrong thus also needs the two to match. There are no bed measures here, which a later
 * case makes use of.
 */
const model = { id: 3, name: 'Hauler', brand, vehicleTypeId: 1, maxWeight: 1500 };
const models = { data: [model], vehicleTypes: [{ id: 1, name: 'Pickup' }], brands: [{ ...brand, models: [] }] };
/**
 * Complete in every part that the hub marks, with dates far enough ahead not to run out. Each
 * photo has a path of its own.
 */
const truck = {
  uuid: 'truck',
  vehicleModel: { id: '3' },
  vehicleImages: ['1', '2', '3', '4', '5'],
  licensePlateNumber: 'AB1',
  licensePlateExpiryDate: '2999-01-01',
  licensePlateNumberImage: '6',
  insuranceProvider: 'Mutual',
  insurancePolicyNumber: 'P1',
  insuranceExpiryDate: '2999-01-01',
  insuranceImagePath: '7',
  registrationName: 'Dan',
  registrationVin: 'V1',
  registrationStateId: 4,
  registrationExpiryDate: '2999-01-01',
  registrationImage: '8',
};

/**
 * Overrides are laid over whole fields: a vehicleModel given here replaces the truck's and is not
 * merged with it.
 */
function profile(vehicle: Json = {}, user: Json = {}): Json {
  const driver = { vehicles: [{ ...truck, ...vehicle }] };
  return { uuid: 'me', shippingAddress: { id: 1 }, shippingAddressId: 1, driver, ...user };
}

/**
 * The answers of a test come last and so replace the usual ones for the same address.
 */
function openHub(type?: string, { answers, user = profile() }: ScreenOptions = {}) {
  return openScreen(DriverVehicleEditorPageComponent, {
    data: { type },
    user,
    answers: {
      'vehicle-models': { json: models },
      'vehicle-trailers': { json: { data: [] } },
      'states?count=10000': { json: { data: [{ id: 4, name: 'Arizona' }] } },
      ...answers,
    },
  });
}

/**
 * Gives the field names in the order of the page, so the expected lists have to keep that order.
 */
function redEntries({ element }: { element: HTMLElement }): unknown[] {
  const entries = [...element.querySelectorAll<HTMLElement>('[marked-bar]')];
  return entries.filter(({ textContent }) => textContent.includes('incomplete')).map(({ dataset }) => dataset['field']);
}

describe('the driver information hub', () => {
  afterEach(() => vi.restoreAllMocks());

  // Each row has the mode, the label of the way out, whether the screening entry is there, and the
  // text of the bottom button. Undefined stands for a hub without such a button.
  it.each([
    ['load', 'Close', true, 'CONFIRM'],
    ['sign_ip', 'Close', false, 'NEXT'],
    ['driver-account-info', 'Back', true, undefined],
    [undefined, 'Back', false, undefined],
  ])('has its own bar, entries and button in the mode %s', async (type, wayOut, hasScreening, button) => {
    const screen = await openHub(type);
    const { element } = screen;
    // Buttons hidden from assistive technology are left out, so only the way out that can be used
    // is counted.
    const barButtons = [...element.querySelectorAll('h-action-bar button:not([aria-hidden])')];
    expect(barButtons.map((one) => one.getAttribute('aria-label'))).toEqual([wayOut]);
    expect(element.textContent.includes('DRIVER SCREENING')).toBe(hasScreening);
    expect(element.querySelector('.foot')?.textContent.trim()).toBe(button);
    // The back press is tried only in the modes that offer "Back".
    if (wayOut === 'Close') return;
    await screen.pressBack();
    expect(screen.isOpen()).toBe(false);
  });

  // Each row but the first breaks a single thing and expects a single mark. The half-described
  // model has the id 99, which is not in the list, so its own description has to serve, and that
  // lacks the bed measures.
  it.each([
    ['nothing', profile(), []],
    ['four photos', profile({ vehicleImages: ['1', '2', '3', '4'] }), ['vehicle.info']],
    ['a half-described model', profile({ vehicleModel: { ...model, id: 99 } }), ['vehicle.info']],
    ['an old plate', profile({ licensePlateExpiryDate: '2020-01-01' }), ['vehicle.info']],
    ['an unknown state', profile({ registrationStateId: 99 }), ['registration.info']],
    ['an address without its id', profile({}, { shippingAddressId: null }), ['shipping-address']],
  ])('marks what is wrong with %s', async (_, user, red) => {
    expect(redEntries(await openHub('sign_ip', { user }))).toEqual(red);
  });

  // One answer is a refusal, the other succeeds but holds no lists. Both must leave the driver
  // signed in and the form closed.
  it.each([{ status: 422 }, { json: {} }])(
    'stays signed in after the models came as %o, and asks again at a tap',
    async (bad) => {
      const screen = await openHub('load', { answers: { 'vehicle-models': bad } });
      await screen.tap('Trailers');
      expect(screen.visited).toEqual([]);
      expect(screen.get(SessionService).token).toBeDefined();

      // Changes the answer while the screen stays open, so the second tap must send a new request
      // to get through.
      screen.http.answers['vehicle-models'] = { json: models };
      await screen.tap('Trailers');
      expect(screen.visited).toEqual(['driver-v-e-trailers']);
      // The trailers are asked for once in all, over the opening and both taps.
      expect(screen.http.to('vehicle-trailers')).toHaveLength(1);
    },
  );

  // A refusal brings a message that the client shows by itself, so the hub adds none. An empty
  // list is a success to the client, so here the hub has to speak, once.
  it.each([
    [{ status: 422, json: { message: 'No states.' } }, 0],
    [{ json: { data: [] } }, 1],
  ])('tells of states that came as %o only what the client has not told', async (bad, times) => {
    const error = vi.spyOn(FeedbackNotifier.prototype, 'error');
    await openHub('load', { answers: { 'states?count=10000': bad } });
    expect(error.mock.calls.filter((call) => JSON.stringify(call).includes('vehicle lists'))).toHaveLength(times);
  });

  it('opens a form only when the lists have come', async () => {
    // Answers half a second late; setTimeout hands its third argument to resolve as the result.
    const late = () => new Promise<{ json: Json }>((resolve) => setTimeout(resolve, 500, { json: models }));
    const screen = await openHub('sign_ip', { answers: { 'vehicle-models': late } });
    await screen.tap('Trailers');
    // Compared together: while the lists are on their way the tap has opened nothing yet, but a
    // loader shows that it was taken.
    expect([screen.visited, screen.hasLoader()]).toEqual([[], true]);
    await screen.settle(500);
    expect(screen.visited).toEqual(['driver-v-e-trailers']);
  });

  it('goes on with a consent form that is held, and says so when there is none', async () => {
    const error = vi.spyOn(FeedbackNotifier.prototype, 'error');
    const screen = await openHub('sign_ip');
    // No answer for "get-form" has been set up yet, so there is no form to go on with.
    await screen.tap('NEXT');
    expect(error).toHaveBeenCalledExactlyOnceWith({ message: expect.stringContaining('consent form') });
    expect(screen.visited).toEqual([]);

    // The first answer delivers a form and the second fails. The second visit therefore shows that
    // the form from the first is used again. Uncovering brings the hub back for the next tap.
    for (const answer of [{ json: { disclosures: [] } }, { status: 422 }]) {
      screen.http.answers['get-form'] = answer;
      await screen.tap('NEXT');
      await screen.uncover();
    }
    expect(screen.visited).toEqual(['moderate-information', 'moderate-information']);
  });

  it('stays at CONFIRM when the profile does not come', async () => {
    // Without this the background check would be incomplete as well, and CONFIRM could stop for
    // that reason instead of the missing profile.
    vi.spyOn(SessionService.prototype, 'isValidBackgroundCheck').mockReturnValue(true);
    const screen = await openHub('load', { answers: { '/user': { status: 422 } } });
    await screen.tap('CONFIRM');
    await screen.settle(1000);
    // The request shows that the tap got as far as asking for the profile, and that it was not
    // repeated.
    expect(screen.http.to('/user')).toHaveLength(1);
    expect(screen.visited).toEqual([]);
  });

  it('marks what the back end has got without an answer, as soon as the profile can be had', async () => {
    const screen = await openHub('sign_ip', { user: profile({ insuranceProvider: '' }, { shippingAddress: null }) });
    expect(redEntries(screen)).toEqual(['insurance', 'shipping-address']);
    await screen.cover();
    // Set by hand in place of a form whose save had no answer: the back end may know more than the
    // profile held here.
    screen.get(UserService).isProfileBehind = true;
    // The first read after the return fails, so the marks can go only through a later one.
    screen.http.answers['/user'] = { status: 503 };
    await screen.uncover();
    await screen.settle();
    screen.http.answers['/user'] = { json: profile() };
    // Nobody taps in this minute, so the hub has to ask again by itself.
    await screen.settle(60_000);
    expect(redEntries(screen)).toEqual([]);
  });

  // The resume event reaches the hub either in view or covered by a form. In both cases the marks
  // must be gone once it is seen again.
  it.each(['hub', 'form'])('marks what was completed elsewhere while the app was away from the %s', async (place) => {
    const user = profile({ insuranceProvider: '' });
    const screen = await openHub('load', { user, answers: { '/user': { json: profile() } } });
    expect(redEntries(screen)).toEqual(['backgroundCheck', 'insurance']);
    // Changed only after the hub has opened, so that the check counts as open at first and as done
    // on return.
    vi.spyOn(SessionService.prototype, 'isValidBackgroundCheck').mockReturnValue(true);
    // The cover goes on before the event and comes off after it, so the hub is out of view when
    // the app resumes.
    if (place === 'form') await screen.cover();
    screen.get(AppService).envApplicationResumeEvent.emit();
    if (place === 'form') await screen.uncover();
    await screen.settle();
    expect(redEntries(screen)).toEqual([]);
  });

  it('leaves nothing of a vehicle to the next driver', async () => {
    const screen = await openHub();
    const editor = screen.get(VehicleEditorService);
    // Ends the session without leaving through the page, and the same editor instance is looked at
    // afterwards.
    screen.get(SessionService).removeSession();
    await screen.settle();
    expect(editor).toMatchObject({ isReady: false, isEdit: false, isAcceptInsurance: false });
    // The profile had the Vin "V1", so an empty field shows that the form was cleared and not only
    // the flags.
    expect(editor.form.value.registrationVin).toBe('');
  });
});
