/*
 * Builds the records of seeded accounts: addresses, customers, approved drivers and their trucks.
 * addPerson is the part that changes the lists of the world: it takes a house from addressAt,
 * builds the user around it and appends the user and an account entry. approvedDriver and truck
 * just return fresh records, which the caller must attach to a person. House, phone number and
 * face follow from how many users exist already, so a person inserted early shifts those of
 * everyone after. The uuids come from the name instead, so names must differ.
 */
import { dateIn, utc } from '../clock.ts';
import { vehicleModels, vehicleTypes } from '../data/catalogue.ts';
import { places } from '../data/places.ts';
import { states } from '../data/states.ts';
import type { Address, Driver, User, Vehicle, World } from '../state.ts';
import { newAddress, newDriver, newUser, newVehicle } from '../defaults.ts';
import { hashed, nextId, seededUuid } from '../state.ts';

/**
 * Exported as plain text because addPerson stores it hashed, and whoever signs in as a seeded
 * person needs the original.
 */
export const demoPassword = 'vendaro1';

/** An address of the service area; the same number gives the same house. */
export function addressAt(world: World, index: number, given: Partial<Address> = {}): Address {
  // The remainder lets the index run past the end of the list: with 100 places, 111 would give
  // place 11. It must be a whole number from 0 up, and places must not be empty, or the lookup
  // yields undefined.
  const place = places[index % places.length]!;
  // Each call draws a new id, so two addresses with the same house remain separate records. A
  // state that is missing from the list gives a null stateId. Fields in given win, as they are
  // spread last.
  return newAddress(nextId(world), {
    lineOne: `${place.number} ${place.street}`,
    city: place.city,
    stateId: states.find((state) => state.postalCode === place.state)?.id ?? null,
    zipcode: place.zipcode,
    latitude: place.latitude,
    longitude: place.longitude,
    googlePlaceId: place.id,
    ...given,
  });
}

/** A complete customer: name@vendaro.test with the password that all demo accounts share. */
export function addPerson(world: World, name: string, shows: string, given: Partial<User>): User {
  // Read before the push below, so the first person has index 0: house 37, phone 6025550100 and
  // face-0. Index 9 gives house 370, phone 6025550109 and, as the faces repeat after eight,
  // face-1.
  const index = world.users.length;
  const home = addressAt(world, 37 * (index + 1), {
    name: 'Home',
    elevator: 1,
    flightOfStairs: 1,
    billingAddress: true,
  });
  // Fields in given replace whole values and are not merged. Someone who passes addresses
  // therefore drops home, while defaultAddressId keeps its id unless that is passed as well. The
  // expiry of the first card is cut from a date as month and year, so 2031-07-15 becomes 0731 and
  // the card stays valid whenever the world is seeded.
  const user = newUser({
    uuid: seededUuid(name),
    channelId: seededUuid(`channel of ${name}`).replaceAll('-', ''),
    email: `${name}@vendaro.test`,
    emailVerified: true,
    password: hashed(demoPassword),
    phone: `602555${String(100 + index).padStart(4, '0')}`,
    gender: 'female',
    dob: '1988-04-12',
    profileImage: `/media/get/face-${index % 8}.png`,
    addresses: [home],
    defaultAddressId: home.id,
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
  world.users.push(user);
  // Takes the email from the user and not from the name, so an email overridden in given is listed
  // correctly.
  world.accounts.push({ email: user.email, shows });
  return user;
}

/** A driver who has finished everything and may take jobs. */
export function approvedDriver(name: string, given: Partial<Driver> = {}): Driver {
  // The license dates count from the clock, so the license stays current in a world seeded at any
  // time. The work hours cover days 1 to 5, from 08:00 to 18:00. A list in given, such as
  // vehicles, replaces the default list entirely.
  return newDriver({
    checkrId: `checkr-${name}`,
    driverConsentSign: '/media/get/signature.png',
    driverConsentSignName: name,
    registrationSign: '/media/get/signature.png',
    zipcode: '85012',
    ssn: '900-12-3456',
    dob: '1988-04-12',
    hasAcceptedTerms: true,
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
    vehicles: [truck(name)],
    validationForSupportDone: true,
    validationForSupportSentToApp: true,
    isVerified: true,
    rating: 4.8,
    turnAcceptedTerms: 1,
    location: { latitude: 33.4956, longitude: -112.0652, at: utc() },
    workHours: [1, 2, 3, 4, 5].map((day) => ({ day, startTime: '08:00:00', endTime: '18:00:00' })),
    ...given,
  });
}

export function truck(name: string): Vehicle {
  // The type id comes from the model but vehicleType is the first of its own list, so the first
  // model has to belong to the first type.
  const model = vehicleModels[0]!;
  return newVehicle({
    uuid: seededUuid(`truck of ${name}`),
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
    registrationName: name,
    registrationImage: '/media/get/registration.png',
    registrationExpiryDate: dateIn(300),
  });
}
