/*
 * Creates the demo accounts: a customer, an approved driver or a driver who has just signed up,
 * each with addresses and cards. `addPerson` lists the seed, draws from the name what isn't given,
 * and adds the user to the world once the phone number proves unique. Defaults are always spread
 * before the given fields, so a seed states only what differs. Jobs, loads and payouts build on
 * these people, so they have to be added first.
 */
import { dateIn } from '../clock.ts';
import { vehicleModels, vehicleTypes } from '../data/catalogue.ts';
import { newDriver, newUser, newVehicle } from '../defaults.ts';
import type { Address, Driver, User, Vehicle, World } from '../state.ts';
import { hashed, personUuid, seededNumber, seededUuid } from '../state.ts';
import { addressFor } from './addresses.ts';
import { beginSeed } from './names.ts';

export const demoPassword = 'vendaro1';
/**
 * Hashed once when the module loads, and shared by the accounts.
 */
const hashedPassword = hashed(demoPassword);

export const home: Partial<Address> = { name: 'Home', elevator: 1, flightOfStairs: 1, billingAddress: true };

export interface SeededPerson extends Partial<Omit<User, 'uuid' | 'addresses' | 'driver'>> {
  /** one of the few accounts that `npm start` prints */
  inReadme?: boolean;
  /** what differs from the houses that the name gives; the first is the default, and a driver's mailing address */
  addresses?: Partial<Address>[];
  /** an approved driver, but for what is given */
  driver?: Partial<Driver>;
  /** a driver who has only just signed up, but for what is given */
  newcomer?: Partial<Driver>;
  /** what differs from the usual truck; gives a newcomer one */
  vehicle?: Partial<Vehicle>;
}

/** A complete customer: name@vendaro.test with the password that all demo accounts share. */
export function addPerson(world: World, name: string, shows: string, seeded: SeededPerson): User {
  const { inReadme, addresses: houses = [home], driver, newcomer, vehicle, ...given } = seeded;
  const uuid = personUuid(name);
  // Comes before the addresses, because `addressFor` takes their ids from the block that this call
  // opens.
  beginSeed(world, { kind: 'person', name, shows, key: uuid, inReadme });
  // The index is part of the word, so that each house has its own draw. A `googlePlaceId` in the
  // entry picks the place instead.
  const addresses = houses.map((house, index) => addressFor(world, `address ${index} of ${name}`, house));
  const fullName = `${given.firstName} ${given.lastName}`;
  // An approved driver has a truck in any case, a newcomer only if `vehicle` is given. Without one
  // the mailing address stays null as well.
  const vehicles = driver || vehicle ? [{ ...truck(name, fullName), ...vehicle }] : [];
  // The face is twice a draw from 0 to 3, plus 1 for a man: a draw of 3 gives face 7 for him and
  // face 6 otherwise. The card's expiry is month and year cut from a date 900 days ahead, so
  // 2031-08-15 becomes 0831.
  const user = newUser({
    uuid,
    channelId: seededUuid(`channel of ${name}`).replaceAll('-', ''),
    email: `${name}@vendaro.test`,
    emailVerified: true,
    password: hashedPassword,
    // Those below 555 1000 are left to people who sign up.
    phone: `602555${1000 + seededNumber(`phone of ${name}`, 9000)}`,
    gender: 'female',
    dob: '1988-04-12',
    // The even faces have long hair.
    profileImage: `/media/get/face-${2 * seededNumber(`face of ${name}`, 4) + Number(given.gender === 'male')}.png`,
    addresses,
    defaultAddressId: addresses[0]?.id ?? null,
    shippingAddressId: vehicles.length ? (addresses[0]?.id ?? null) : null,
    isAccerpNewTermsDriver: !!(driver ?? newcomer),
    cards: [
      {
        id: seededUuid(`card of ${name}`),
        cardNumber: '411111******1111',
        expiryDate: dateIn(900).slice(5, 7) + dateIn(900).slice(2, 4),
        isExpired: false,
      },
      { id: seededUuid(`old card of ${name}`), cardNumber: '555555******4444', expiryDate: '0124', isExpired: true },
    ],
    ...given,
  });
  // Later spreads win: the sign-up basics, then the approval if `driver` is given, then the
  // vehicles, then the seed's own fields. An empty `driver` object is enough for a fully approved
  // driver.
  if (driver ?? newcomer)
    user.driver = newDriver({ ...signedUp, ...(driver && approval(name, fullName)), vehicles, ...driver, ...newcomer });
  // Two names can draw the same number out of 9000, so this check is needed even when no phone is
  // given. It comes after `newUser` to cover given numbers too.
  const twin = world.users.find(({ phone }) => phone === user.phone);
  if (twin) throw new Error(`Give "${name}" a phone number: ${twin.email} has the one that the name gives.`);
  world.users.push(user);
  return user;
}

const signedUp = { zipcode: '85012', hasAcceptedTerms: true, registrationSign: '/media/get/signature.png' };

/** What a driver has who has finished everything and may take jobs. */
function approval(name: string, fullName: string): Partial<Driver> {
  // With `validationForSupportDone` and `isVerified` set, the review functions return early for
  // this driver. The licence dates are counted from today, so it doesn't run out as time passes.
  return {
    checkrId: `checkr-${name}`,
    driverConsentSign: '/media/get/signature.png',
    driverConsentSignName: fullName,
    ssn: '900-12-3456',
    dob: '1988-04-12',
    licenses: [
      {
        type: 'normal',
        isCurrent: true,
        number: 'D01234567',
        stateId: 4,
        class: 'D',
        expiryDate: dateIn(700),
        licenseImages: ['/media/get/license-back.png', '/media/get/license-front.png'],
        updated_at: `${dateIn(-200)} 12:00:00`,
      },
    ],
    bankAccounts: [
      {
        uuid: seededUuid(`bank of ${name}`),
        routingNumber: '122100024',
        accountNumber: '000123456',
        accountType: 'checking',
      },
    ],
    validationForSupportDone: true,
    validationForSupportSentToApp: true,
    isVerified: true,
    rating: 4.8,
    turnAcceptedTerms: 1,
    workHours: [1, 2, 3, 4, 5].map((day) => ({ day, startTime: '08:00:00', endTime: '18:00:00' })),
  };
}

function truck(name: string, fullName: string): Vehicle {
  // The type id comes from the model but the type object from the head of `vehicleTypes`, so the
  // first entries of both lists have to belong together.
  const model = vehicleModels[0]!;
  return newVehicle({
    uuid: seededUuid(`truck of ${name}`),
    userUuid: personUuid(name),
    isActive: true,
    name: model.name,
    modelName: model.name,
    vehicleModelId: model.id,
    vehicleModel: model,
    vehicleTypeId: model.vehicleTypeId,
    vehicleType: vehicleTypes[0]!,
    brand: model.brand,
    vehicleImages: ['front', 'back', 'side', 'interior', 'plate'].map((side) => `/media/get/truck-${side}.png`),
    hasRacks: true,
    hasTrailerHitch: true,
    maxWeight: model.maxWeight,
    capacityLength: model.capacityLength,
    capacityWidth: model.capacityWidth,
    capacityHeight: model.capacityHeight,
    licensePlateNumber: 'VND 4821',
    licensePlateExpiryDate: dateIn(300),
    licensePlateNumberImage: '/media/get/truck-plate.png',
    insuranceProvider: 'Saguaro Mutual',
    insurancePolicyNumber: 'SM-20418',
    insuranceExpiryDate: dateIn(240),
    insuranceImagePath: '/media/get/insurance.png',
    registrationVin: '1VNDR0CARRY123456',
    registrationStateId: 4,
    registrationName: fullName,
    registrationImage: '/media/get/registration.png',
    registrationExpiryDate: dateIn(300),
  });
}
