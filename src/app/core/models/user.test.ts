/*
 * Checks how users, vehicles and tokens are built from JSON, and that a user and a token survive
 * being stored as text and read again. The tables cover the order of addresses and the choice of a
 * name; the tests after them cover the round trip, the two ways of starting a vehicle and the
 * expiry of a token.
 */
import { AuthToken } from './auth-token';
import { User } from './user';
import { Vehicle } from './vehicle';

const home = { id: 5, city: 'Home', zipcode: '1' };
const work = { id: 7, city: 'Work', zipcode: '2', stateId: 4, state: { postalCode: 'AZ' } };

describe('User', () => {
  // Each row holds the JSON, the expected order of address ids and the id of the default address.
  // Id 9 fits no address, so the order stays and there is no default; without an id the first
  // address counts.
  it.each([
    [{ addresses: [home, work], defaultAddressId: 7 }, [7, 5], 7],
    [{ addresses: [home, work], defaultAddressId: 9 }, [5, 7], undefined],
    [{ addresses: [home, work] }, [5, 7], 5],
    [{ addresses: [], defaultAddress: work }, [7], 7],
    [{}, [], undefined],
  ])('puts the default address first: %j', (json, order, id) => {
    const user = new User(json);
    expect(user.addresses.map((address) => address.id)).toEqual(order);
    expect(user.defaultAddress?.id).toBe(id);
  });

  // A name that is not text, such as 5, gives way to the first and last name, whose separating
  // space stays in "Bo ".
  it.each([
    [{ name: 'Ann Lee', firstName: 'Bo' }, 'Ann Lee'],
    [{ name: 5, firstName: 'Bo', lastName: null }, 'Bo '],
    [{ name: '', lastName: 'Lee' }, 'Vendaro User'],
  ])('is called by what is known: %j', (json, name) => {
    expect(new User(json).name).toBe(name);
  });

  it('comes back from storage as it was', () => {
    const user = new User({
      uuid: 'u1',
      gender: 'female',
      roles: [{ name: 'driver' }],
      addresses: [home, work],
      defaultAddressId: 7,
      driver: {
        vehicles: [{ uuid: 'v1', isActive: true }, { uuid: 'v2', isActive: true }, { uuid: 'v3' }],
        hasMilitaryId: 'yes',
        registrationProcess: { hasVehicle: true },
        isNotCompleatedProfileCodes: [],
        turnTimestamps: { welcome: true },
      },
    });
    const stored = new User(JSON.parse(JSON.stringify(user)));
    expect(stored).toEqual(user);
    // v1 and v2 are both active, and the later of them is expected. v3 comes last but is not
    // active.
    expect(stored.driver?.vehicle?.uuid).toBe('v2');
    expect(stored.driver?.turnTimestamps.welcome).toBe(false);
    expect(stored.addresses[0].getAsForDriverLine4).toBe('Work, AZ ');
    // The driver's list of codes is empty, which the user reports as null.
    expect(stored.isNotCompleatedProfileCodes).toBeNull();
    expect([stored.hasRole('consumer'), stored.hasRole('driver'), stored.hasRole('admin')]).toEqual([
      true,
      true,
      false,
    ]);
  });
});

// The key `uuid` decides, even with a null value: without it the model's 9 counts, with it the
// vehicle's own 5.
it('starts a new vehicle from the measures of its model, a stored one from its own', () => {
  const json = { model: { maxWeight: 9 }, maxWeight: 5 };
  expect(new Vehicle(json)).toMatchObject({ uuid: null, name: 'New Vehicle', maxWeight: 9 });
  expect(new Vehicle({ ...json, uuid: null, name: 'Van' })).toMatchObject({
    name: 'Van',
    maxWeight: 5,
    hasRacks: false,
  });
  expect(new Vehicle()).toMatchObject({ name: 'New Vehicle', maxWeight: null });
});

it('lets a stored token keep its first expiry', () => {
  vi.useFakeTimers({ now: 0 });
  const token = new AuthToken({ access_token: 'a', expires_in: '3600' });
  vi.setSystemTime(1_000_000);
  // 3600 seconds are 3,600,000 ms from time 0; the expected expiry lies 10 seconds earlier. The
  // clock has moved on by 1,000,000 ms, so a token that counted anew when read from storage would
  // differ.
  expect(token.expires_in_data.getTime()).toBe(3_590_000);
  expect(new AuthToken(JSON.parse(JSON.stringify(token)))).toEqual(token);
  vi.useRealTimers();
});
