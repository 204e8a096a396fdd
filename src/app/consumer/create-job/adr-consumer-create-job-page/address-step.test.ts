/*
 * Opens the address step with faked server answers, works it by taps or direct calls, and checks
 * the job form, the requests sent and the routes visited. The local open() mounts the same
 * component class throughout; the type in its data makes it the pick-up or the drop-off. Each test
 * passes the form values that the step starts with, and the answers to the requests it expects.
 */
import { Address } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { SessionService } from '@core/services/session/session.service';
import { GeoLocation } from '@platform/location';
import { openScreen, type ScreenOptions } from '@testing/open-screen';
import { AdrConsumerCreateJobPageComponent } from './adr-consumer-create-job-page.component';

const house = { latitude: 33.5, longitude: -112, lineOne: '9 Elm St' };
/**
 * Entries 1 and 2 share one place and differ only in their details, so coordinates alone can't
 * tell them apart. With three entries here, an added one gets id 4.
 */
const addresses = [
  { id: 1, ...house, apartment: '3', floor: 2 },
  { id: 2, ...house, apartment: '7', elevator: 1 },
  { id: 3 },
];

/** The search begins by locating. */
const nowhere = { isEnabled: async () => false, authorize: async () => {}, turnOn: () => Promise.reject() };

describe('an address step', () => {
  // Its id 40 is in none of the saved entries, and its latitude has more digits than the stored
  // copy below.
  const entered = { id: 40, latitude: 33.123456789, longitude: -112.1, lineOne: '5 Elm St' };

  async function open(type: 'from' | 'to', values: object, answers: ScreenOptions['answers'] = {}) {
    const screen = await openScreen(AdrConsumerCreateJobPageComponent, {
      data: { type },
      user: { uuid: 'me', addresses, defaultAddressId: 1 },
      answers,
      providers: [{ provide: GeoLocation, useValue: nowhere }],
      // The step reads the form in ngOnInit, so the values have to be there first. They are spread
      // last to let a test replace the type: 'used_big' has no item step of its own, while
      // 'debris' has.
      before: ({ get }) =>
        get(JobService).selectJobForm.patchValue({
          type: 'used_big',
          dateTime: 'Wed, Mar 5th, 2031',
          timeStart: new Date(),
          ...values,
        }),
    });
    return { ...screen, form: screen.get(JobService).selectJobForm.controls };
  }

  // The failed profile can't bring the new entry, so the step has to keep the one from the answer
  // to its own request. The second NEXT must then find entry 4, although 33.123456789 came back as
  // 33.12346.
  it('adds an address once and without its id, though the server rounds it and the profile fails', async () => {
    const stored = { ...entered, id: 4, latitude: 33.12346 };
    const screen = await open(
      'from',
      { addressesForm: new Address(entered) },
      {
        'auth-consumer/address': { json: { data: { addresses: [...addresses, stored] } } },
        '/user': { status: 500 },
      },
    );
    await screen.tap('NEXT');
    await screen.uncover();
    await screen.tap('SAVED ADDRESS');
    await screen.tap('NEW ADDRESS');
    await screen.tap('NEXT');
    // One element stands for one request over both taps of NEXT, and undefined for a body without
    // an id, although the entered address had 40.
    expect(screen.http.to('auth-consumer/address').map(({ body }) => JSON.parse(String(body)).address.id)).toEqual([
      undefined,
    ]);
    expect(screen.form.addressesForm.value?.id).toBe(4);
  });

  // The rejection is caught in addToBook's caller, so the form keeps the entered address and the
  // debris route is taken.
  it('goes on with the entered address when the book refuses it', async () => {
    const screen = await open(
      'from',
      { type: 'debris', addressesForm: new Address(entered) },
      { 'auth-consumer/address': { status: 429 } },
    );
    await screen.tap('NEXT');
    expect(screen.visited).toEqual(['debris_items_consumer_create_job']);
    expect(screen.form.addressesForm.value?.lineOne).toBe('5 Elm St');
  });

  it('takes what the search shows, also when that came while the step was covered', async () => {
    const screen = await open('from', { addressesForm: new Address(entered) });
    // With saving off, NEXT puts the shown address into the form without asking the book.
    screen.page.hasSaveAddress = false;
    await screen.cover();
    screen.page.onAddressMap(new Address({ lineOne: '7 Oak St' }));
    await screen.uncover();
    expect(screen.element.textContent).toContain('7 Oak St');
    await screen.tap('NEXT');
    expect(screen.form.addressesForm.value?.lineOne).toBe('7 Oak St');
  });

  it('has no address when the search was left with words that stand for no place', async () => {
    const screen = await open('from', { addressesForm: new Address(entered) });
    // Were the default entry still there, opening the saved tab would mark it, and the form would
    // not be empty.
    screen.get(SessionService).currentUser!.addresses = [];
    await screen.page['finder']!.onTextChangeField('7 Oak');
    await screen.tap('SAVED ADDRESS');
    await screen.tap('NEXT');
    expect([screen.visited, screen.form.addressesForm.value]).toEqual([[], null]);
    // Each change of tab works out anew whether loose words were left, so the address kept from
    // before counts again.
    await screen.tap('NEW ADDRESS');
    expect(screen.form.addressesForm.value?.lineOne).toBe('5 Elm St');
  });

  it('goes to the bare house once its flat is taken away', async () => {
    const screen = await open(
      'from',
      {},
      {
        'auth-consumer/address': ({ body }) => {
          // The id comes after the spread and so replaces one in the body: three entries give 4,
          // the next request 5.
          stored.push({ ...JSON.parse(String(body)).address, id: stored.length + 1 });
          return { json: { data: { addresses: stored } } };
        },
      },
    );
    // A copy, since pushing into the shared list would change it for the other tests. The answer
    // above reads it only when a request comes, after this line has run.
    const stored: object[] = [...addresses];
    await screen.tap('NEW ADDRESS');
    const address = new Address({ ...entered, id: null, apartment: '9' });
    screen.page.onAddressMap(address);
    await screen.tap('NEXT');
    await screen.uncover();
    expect(screen.form.addressesForm.value).toMatchObject({ id: 4, apartment: '9' });
    const finder = screen.page['finder']!;
    // Taking the flat away must not lead back to entry 4: the step remembers that the address once
    // had an apartment, so an entry with '9' no longer fits and a fifth one is made.
    finder.onTapCheckApartment();
    await screen.tap('NEXT');
    expect(screen.form.addressesForm.value).toMatchObject({ id: 5, apartment: null });
  });

  it("doesn't offer the pick-up as the drop-off, and stays when the estimate fails", async () => {
    // The default entry 1 is the pick-up itself, so the step marks nothing at first; a card can
    // still be chosen by hand.
    const screen = await open('to', { addressesForm: new Address(addresses[0]) }, { '/estimate': { status: 429 } });
    expect(screen.form.addressesTo.value).toBeNull();
    screen.element.querySelector<HTMLElement>('.option')!.click();
    await screen.tap('NEXT');
    expect(screen.http.to('/estimate')).toHaveLength(1);
    // A failed estimate ends nextStep before its route, and the loader has to be gone for the user
    // to try again.
    expect([screen.visited, screen.hasLoader()]).toEqual([[], false]);
  });
});
