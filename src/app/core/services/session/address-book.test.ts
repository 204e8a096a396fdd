/*
 * Checks which saved entry the address book picks for an entered address, and that an address
 * whose answer was lost is not stored twice. The tests run on a fake core whose user holds the
 * given entries.
 */
import { fakeCore, FakeCoreOptions } from '@testing/fakes';
import { Address, type Json, User } from '../../models';
import { AddressBook } from './address-book';
import { SessionService } from './session.service';

const house = { latitude: 33.5, longitude: -112, lineOne: '9 Elm St' };
/**
 * Two flats of one house, and an entry without a place, which must not match an address that has
 * no coordinates either.
 */
const saved = [
  { id: 1, ...house, apartment: '3', floor: 2 },
  { id: 2, ...house, apartment: '7', elevator: 1 },
  { id: 3 },
];

function open(addresses: Json[], answers?: FakeCoreOptions['answers']) {
  const core = fakeCore({ answers });
  core.get(SessionService).currentUser = new User({ uuid: 'me', addresses });
  return { ...core, book: core.get(AddressBook) };
}

describe('the address book', () => {
  it.each([
    ['the id before the place', { id: 2, ...house }, 2],
    ['nothing typed, with two flats to choose from', house, undefined],
    ['the flat that was typed', { ...house, apartment: '7' }, 2],
    ['a floor typed as text', { ...house, floor: '2' }, 1],
    ['another flat', { ...house, apartment: '9' }, undefined],
    ['a flat in the street line', { ...house, lineOne: '9, 9 Elm St' }, undefined],
    ['an elevator of value 0', { ...house, elevator: 0 }, undefined],
    ['no coordinates', { lineOne: 'Nowhere' }, undefined],
  ])('finds an entry by %s', (_, entered, id) => {
    expect(open(saved).book.find(new Address(entered))?.id).toBe(id);
  });

  // The second case names the apartment as a detail although it is empty, so the entry with
  // apartment 3 no longer agrees. In the third, full agreement goes before the search for a single
  // candidate.
  it.each([
    ['the only entry of the house', [], [saved[0]], 1],
    ['not what was taken away', ['apartment'] as const, [saved[0]], undefined],
    ['an entry that says no more, before others', [], [...saved, { id: 4, ...house }], 4],
  ])('takes for a bare house %s', (_, details, addresses, id) => {
    expect(open(addresses).book.find(new Address(house), details)?.id).toBe(id);
  });

  it.each([
    ['has arrived', true, 1],
    ['has not arrived', false, 2],
  ])(
    'looks for an address that failed on the way, and when it %s sends it %s %i time(s)',
    async (_, arrived, times) => {
      const stored = [...saved, { id: 4, ...house, apartment: '9' }];
      // Read anew at each request, so that the first try fails and a later one succeeds.
      let status = 503;
      const { book, http } = open(saved, {
        'auth-consumer/address': () => ({ status, json: { data: { addresses: stored } } }),
        'main/user': { json: { data: { uuid: 'me', addresses: arrived ? stored : saved } } },
      });
      const address = new Address({ ...house, apartment: '9' });
      await book.add(address).catch(() => {});
      status = 200;
      // The second try reloads the profile first. If entry 4 is there, it is returned without
      // another request; if not, the address is sent again.
      expect((await book.add(address))?.id).toBe(4);
      expect(http.to('auth-consumer/address')).toHaveLength(times);
    },
  );
});
