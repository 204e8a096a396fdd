/*
 * Turns stored users into the objects that the API answers with, without changing the world. The
 * public view is the base: the profile adds private fields to it, and the customer's view of a
 * driver adds a reduced vehicle list. Driver details for the profile go through the check for
 * missing parts, whose codes then decide the registration flags. The last two functions tell who
 * works on a job and count the open ones.
 */
import { dateIn } from './clock.ts';
import { states } from './data/states.ts';
import type { Address, Driver, Job, User, World } from './state.ts';
import { jobStatuses } from './state.ts';

export function addressView(address: Address | null | undefined) {
  if (!address) return null;
  // A stateId that is not in the list gives a null state; the spread copies the address, so the
  // stored one stays as it is.
  return { ...address, state: states.find((state) => state.id === address.stateId) ?? null };
}

/** The signed-in person's own profile. */
export function profileView(user: User) {
  // Default and shipping address are picked from this array by id, so an id without a match, or a
  // null one, becomes null.
  const addresses = user.addresses.map(addressView);
  return {
    ...publicView(user),
    channelId: user.channelId,
    email: user.email,
    emailVerified: user.emailVerified,
    isEmailVerified: user.emailVerified,
    phone: user.phone,
    landline: user.landline,
    dob: user.dob,
    addresses,
    defaultAddressId: user.defaultAddressId,
    defaultAddress: addresses.find((one) => one?.id === user.defaultAddressId) ?? null,
    shippingAddressId: user.shippingAddressId,
    shippingAddress: addresses.find((one) => one?.id === user.shippingAddressId) ?? null,
    settings: user.settings,
    timezone: user.timezone,
    isAccerpNewTermsDriver: user.isAccerpNewTermsDriver,
    ...(user.driver ? { driver: driverView(user, user.driver) } : {}),
  };
}

/** What one party of a job may know of the other. */
export function publicView(user: User) {
  // The trim covers an empty first or last name; the middle name stays out of the joined one.
  return {
    uuid: user.uuid,
    firstName: user.firstName,
    middleName: user.middleName,
    lastName: user.lastName,
    name: `${user.firstName} ${user.lastName}`.trim(),
    gender: user.gender,
    profileImage: user.profileImage,
    profileImagePath: user.profileImage,
    roles: [{ name: 'consumer' }, ...(user.driver ? [{ name: 'driver' }] : [])],
    created_at: user.created_at,
    updated_at: user.updated_at,
  };
}

/** A driver as customers see one: no papers, no numbers but that of the plate. */
export function publicDriver(user: User) {
  const { driver } = user;
  if (!driver) return publicView(user);
  // The fields are listed by hand instead of spread, so that a field added to vehicles later stays
  // hidden from customers until it is named here.
  const vehicles = driver.vehicles.map((one) => ({
    uuid: one.uuid,
    isActive: one.isActive,
    name: one.name,
    modelName: one.modelName,
    brand: one.brand,
    vehicleType: one.vehicleType,
    vehicleImages: one.vehicleImages,
    hasRacks: one.hasRacks,
    hasTrailer: one.hasTrailer,
    licensePlateNumber: one.licensePlateNumber,
  }));
  return {
    ...publicView(user),
    driver: { vehicles, rating: driver.rating, reviews: driver.reviews, isVerified: driver.isVerified },
  };
}

/**
 * Spreads the whole stored driver, papers included, so it belongs in the person's own profile; the
 * derived fields come after the spread and win over stored ones of the same name.
 */
function driverView(user: User, driver: Driver) {
  const missing = missingParts(user, driver);
  // The same choice as in missingParts: the active vehicle, else the first. Were they to differ,
  // the flags and the codes would speak of different vehicles.
  const vehicle = driver.vehicles.find((one) => one.isActive) ?? driver.vehicles[0];
  // An expired paper clears the flag just as a missing one does, since both share a code.
  const has = (code: number) => !missing.some((one) => one.id === code);
  return {
    ...driver,
    userUuid: user.uuid,
    addresses: user.addresses.map(addressView),
    hasConsentSign: !!driver.driverConsentSign,
    hasTrailer: !!vehicle?.hasTrailer,
    hasTrailerHitch: !!vehicle?.hasTrailerHitch,
    hasRacks: !!vehicle?.hasRacks,
    isNotCompleatedProfile: missing.map((one) => one.name),
    isNotCompleatedProfileCodes: missing,
    registrationProcess: {
      hasAddress: has(10003),
      hasBackgroundCheck: has(10000),
      hasCheckrSuccess: !!driver.checkrId,
      hasBank: driver.bankAccounts.length > 0,
      hasInformation: has(10002),
      hasTrailer: !!vehicle?.hasTrailer,
      hasVehicle: has(10001) && has(10004),
      processComplete: !missing.length && driver.isVerified,
    },
  };
}

/** The codes by which the app leads a driver to the part of the profile that is still open. */
function missingParts(user: User, driver: Driver): { id: number; name: string }[] {
  const vehicle = driver.vehicles.find((one) => one.isActive) ?? driver.vehicles[0];
  // Compares days as text, which works while both are written year first. A paper that runs out
  // today still counts, and an empty date is no expiry.
  const hasRunOut = (day?: string | null) => !!day && day < dateIn(0);
  // A code can occur twice, once for each reason. Without a vehicle the two "missing" entries of
  // 10001 and 10004 apply, while the expiry checks stay quiet.
  const parts: [number, boolean, string][] = [
    [10000, !driver.ssn, 'Background check information is missing.'],
    [
      10000,
      driver.licenses.some((one) => one.isCurrent && hasRunOut(one.expiryDate)),
      'The driver license has expired.',
    ],
    [10001, !vehicle?.licensePlateNumber, 'Vehicle information is missing.'],
    [10001, hasRunOut(vehicle?.licensePlateExpiryDate), 'The license plate has expired.'],
    [10002, !user.phone || !user.dob || !user.profileImage, 'Profile photo, phone or date of birth is missing.'],
    [10003, !user.addresses.some(({ id }) => id === user.defaultAddressId), 'Address is missing.'],
    [
      10004,
      !vehicle?.registrationVin || !vehicle.insurancePolicyNumber,
      'Vehicle registration or insurance is missing.',
    ],
    [10004, hasRunOut(vehicle?.registrationExpiryDate), 'The vehicle registration has expired.'],
    [10004, hasRunOut(vehicle?.insuranceExpiryDate), 'The insurance has expired.'],
  ];
  // With an expired insurance and all else in order, one entry with id 10004 remains, and
  // driverView then reports hasVehicle as false.
  return parts.filter(([, isMissing]) => isMissing).map(([id, , name]) => ({ id, name }));
}

export const isCrew = (job: Job, user: User): boolean => [job.driverUuid, job.helperUuid].includes(user.uuid);

export function activeJobCounts(world: World, user: User) {
  // Relies on the numbers in jobStatuses rising with progress; a status ranked at or above
  // completed is not counted.
  const open = world.jobs.filter((job) => jobStatuses[job.status] < jobStatuses.completed);
  return {
    customerActiveJobs: open.filter((job) => job.consumerUuid === user.uuid).length,
    driverActiveJobs: open.filter((job) => isCrew(job, user)).length,
  };
}
