/*
 * Builds complete records for the backend's state from whatever fields the caller has. Each
 * function lays down its defaults first and spreads the given fields last, so a given value wins,
 * even when it is null. The merge is shallow: a given list or nested object replaces the default
 * one as a whole. Lists and nested objects are made anew in each call, so two records don't share
 * a default.
 */
import { randomInt } from 'node:crypto';
import { utc } from './clock.ts';
import type { Address, Driver, Job, User, Vehicle } from './state.ts';
import { newUuid } from './state.ts';

/**
 * The caller picks the id, as nothing here counts addresses; an id inside the given fields would
 * still override it.
 */
export function newAddress(id: number, given: Partial<Address>): Address {
  // Read once, so that both time stamps of a new record are equal.
  const now = utc();
  return {
    id,
    name: '',
    lineOne: '',
    lineTwo: '',
    businessName: '',
    additionalInfoByVendaro: '',
    city: '',
    stateId: null,
    countryId: 1,
    zipcode: '',
    zip4: '',
    latitude: null,
    longitude: null,
    googlePlaceId: '',
    apartment: null,
    suite: null,
    floor: null,
    gateCode: null,
    buildingBlock: null,
    elevator: null,
    flightOfStairs: null,
    managementName: null,
    managementPhone: null,
    billingAddress: false,
    mailingAddress: false,
    netspendAddress: false,
    created_at: now,
    updated_at: now,
    ...given,
  };
}

/**
 * Copied for each user, because a change to one user's settings would otherwise reach every user
 * made from this object.
 */
export const defaultSettings = {
  jobStatusUpdatesViaSMS: true,
  jobStatusUpdatesViaEmail: true,
  onlyShowNameToAssignedDrivers: false,
  onlyShowImageToAssignedDrivers: false,
  disclosePhoneNumber: false,
  newsletters: true,
};

/**
 * The channelId is drawn separately from the uuid, so knowing one does not give the other. Given
 * settings must be complete, since they are not merged with defaultSettings.
 */
export function newUser(given: Partial<User>): User {
  const now = utc();
  const uuid = given.uuid ?? newUuid();
  return {
    uuid,
    channelId: newUuid().replaceAll('-', ''),
    password: '',
    firstName: '',
    middleName: null,
    lastName: '',
    email: '',
    emailVerified: false,
    phone: '',
    landline: null,
    gender: 'other',
    dob: '',
    profileImage: '',
    timezone: 'America/Phoenix',
    addresses: [],
    defaultAddressId: null,
    shippingAddressId: null,
    settings: { ...defaultSettings },
    isAccerpNewTermsDriver: false,
    cards: [],
    created_at: now,
    updated_at: now,
    ...given,
  };
}

/**
 * Holds only the driver's side of a person and makes no uuid of its own. A new driver starts
 * unverified, with the terms not accepted and no rating.
 */
export function newDriver(given: Partial<Driver>): Driver {
  const now = utc();
  return {
    checkrId: null,
    driverConsentSign: null,
    driverConsentSignName: null,
    registrationSign: null,
    zipcode: '',
    ssn: null,
    ein: null,
    dob: null,
    hasAcceptedTerms: false,
    hasDui: false,
    hasMilitaryId: false,
    hasMilitaryIdImages: [],
    licenses: [],
    bankAccounts: [],
    payouts: [],
    lateTips: 0,
    vehicles: [],
    validationForSupportDone: false,
    validationForSupportSentToApp: false,
    isVerified: false,
    isPylo: false,
    rating: null,
    reviews: [],
    turnAcceptedTerms: null,
    workHours: [],
    location: null,
    created_at: now,
    updated_at: now,
    ...given,
  };
}

/**
 * A job without given fields is an unpaid draft with no driver, and its price is not confirmed yet
 * (-1). The upper bound of randomInt is exclusive, so the PIN runs from 10000 to 99999 and has
 * five digits. The start address gets id 0 until the caller gives a real one.
 */
export function newJob(given: Partial<Job>): Job {
  // Also the default scheduledTime, so a job without a given time is due at the moment of its
  // creation.
  const now = utc();
  return {
    uuid: newUuid(),
    type: 'delivery',
    subtype: 'retail',
    status: 'draft',
    isPriceConfirmed: -1,
    consumerUuid: '',
    driverUuid: null,
    helperUuid: null,
    offeredTo: null,
    rejectedBy: [],
    // The app sends the PIN as a number, so it must not begin with 0.
    pin: randomInt(10_000, 100_000),
    events: [],
    items: [],
    addons: [],
    cost: 0,
    coupon: null,
    isPaid: false,
    paidStatus: 'Pending',
    tips: 0,
    review: null,
    contactlessCloseId: 0,
    startpointAddress: newAddress(0, {}),
    endpointAddress: null,
    scheduledTime: now,
    is2HoursRange: false,
    waystation: null,
    proofs: [],
    created_at: now,
    updated_at: now,
    completed_at: null,
    cancelled_at: null,
    details: {},
    ...given,
  };
}

/**
 * The only record here without time stamps, so the clock is not read. The caller has to give
 * userUuid to tie the vehicle to its owner, and a new vehicle is inactive unless the given fields
 * say otherwise.
 */
export function newVehicle(given: Partial<Vehicle>): Vehicle {
  return {
    uuid: newUuid(),
    userUuid: '',
    isActive: false,
    name: 'New Vehicle',
    modelName: null,
    vehicleModelId: null,
    vehicleTypeId: null,
    vehicleType: null,
    brand: null,
    vehicleModel: null,
    vehicleImages: [],
    mediaItemIds: [],
    hasRacks: false,
    hasTrailer: false,
    hasTrailerHitch: false,
    trailers: [],
    maxWeight: null,
    capacityLength: null,
    capacityWidth: null,
    capacityHeight: null,
    licensePlateNumber: null,
    licensePlateExpiryDate: null,
    licensePlateNumberImage: null,
    insuranceProvider: null,
    insurancePolicyNumber: null,
    insuranceExpiryDate: null,
    insuranceImagePath: null,
    registrationVin: null,
    registrationStateId: null,
    registrationName: null,
    registrationImage: null,
    registrationExpiryDate: null,
    ...given,
  };
}
