import { Address } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { openScreen, type ScreenOptions } from '@testing/open-screen';
import { AdrConsumerCreateJobPageComponent } from './adr-consumer-create-job-page.component';
import { findSaved } from './saved-address';

const house = { latitude: 33.5, longitude: -112 };
const addresses = [
  { id: 1, ...house, apartment: '3', floor: 2 },
  { id: 2, ...house, apartment: '7', elevator: 1 },
  { id: 3 },
];

it.each([
  ['the id before the place', { id: 2, ...house }, 2],
  ['nothing typed', house, 1],
  ['the flat that was typed', { ...house, apartment: '7' }, 2],
  ['a floor typed as text', { ...house, floor: '2' }, 1],
  ['another flat', { ...house, apartment: '9' }, undefined],
  ['an elevator of value 0', { ...house, elevator: 0 }, undefined],
  ['no coordinates', { lineOne: 'Nowhere' }, undefined],
])('finds the saved address by %s', (_, entered, id) => {
  const saved = addresses.map((json) => new Address(json));
  expect(findSaved(saved, new Address(entered))?.id).toBe(id);
});

describe('an address step', () => {
  const entered = { id: 40, latitude: 33.123456789, longitude: -112.1, lineOne: '5 Elm St' };

  async function open(type: 'from' | 'to', values: object, answers: ScreenOptions['answers'] = {}) {
    const screen = await openScreen(AdrConsumerCreateJobPageComponent, {
      data: { type },
      user: { uuid: 'me', addresses, defaultAddressId: 1 },
      answers,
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
    expect(screen.http.to('auth-consumer/address').map(({ body }) => JSON.parse(String(body)).address.id)).toEqual([
      undefined,
    ]);
    expect(screen.form.addressesForm.value?.id).toBe(4);
  });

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

  it('keeps its address while it is covered', async () => {
    const screen = await open('from', { addressesForm: new Address(entered) });
    await screen.cover();
    screen.page.useAdressInvalid({ err: 'stateIsActive', data: 'California' });
    expect(screen.form.addressesForm.value?.lineOne).toBe('5 Elm St');
  });

  it("doesn't offer the pick-up as the drop-off, and stays when the estimate fails", async () => {
    const screen = await open('to', { addressesForm: new Address(addresses[0]) }, { '/estimate': { status: 429 } });
    expect(screen.form.addressesTo.value).toBeNull();
    screen.element.querySelector<HTMLElement>('.option')!.click();
    await screen.tap('NEXT');
    expect(screen.http.to('/estimate')).toHaveLength(1);
    expect([screen.visited, screen.hasLoader()]).toEqual([[], false]);
  });
});
