/*
 * Serves what drivers tell about themselves: working hours, position, consent and the data for
 * their background check. Handlers reach the driver part of a user through `driverOf`, which
 * refuses everybody else, and change that object directly. Consent and background data come in two
 * separate requests; each stores its share and then calls `checkWhenReady`, so neither has to come
 * first.
 */
import type { FastifyInstance } from 'fastify';
import { dateIn, readUtc, utc } from '../clock.ts';
import { addonCatalogue } from '../data/catalogue.ts';
import { disclosures } from '../data/disclosures.ts';
import { states } from '../data/states.ts';
import type { Backend, Body, Call } from '../http.ts';
import { isRecord, number, records, refuse, refuseFields, routes, text, texts, whole } from '../http.ts';
import type { Driver, User } from '../state.ts';
import { askSupport, checkWhenReady } from '../review.ts';
import { profileView } from '../views.ts';

/** A driver's registration, screening, hours and position. */
export function drivers(app: FastifyInstance, backend: Backend): void {
  const main = routes(app, backend, '/api/main/');

  for (const kind of ['retail', 'as_is', 'waste']) {
    main.get(`auth-driver/job-addons/${kind}`, () => addonCatalogue.filter((one) => one.type === kind));
  }

  screening(backend, main);

  main.get('auth-driver/work-hours', ({ user }) => driverOf(user).workHours);
  main.post('auth-driver/work-hours', ({ user, request }) => {
    // The body is a list here, so it is read from the request and not from the parsed record. The
    // new list replaces the whole week, and an empty one clears it. A faulty entry refuses the
    // request before anything is assigned, so the former hours stay.
    driverOf(user).workHours = records(request.body).map((one) => {
      const hours = { day: number(one['day']) ?? 0, startTime: text(one['startTime']), endTime: text(one['endTime']) };
      // Times need the form '09:00:00'; '9:00' is refused. A missing day becomes 0 and falls out
      // of the range from 1 to 7.
      const isTime = [hours.startTime, hours.endTime].every((time) => /^\d\d:\d\d:\d\d$/.test(time));
      if (hours.day < 1 || hours.day > 7 || !isTime) refuse(422, 'Working hours need a day and two times.');
      return hours;
    });
    return driverOf(user).workHours;
  });

  // One handler serves the same path under two prefixes, so both change together.
  const report = ({ user, body }: Call): void => {
    const [latitude, longitude] = [number(body['latitude']), number(body['longitude'])];
    // A phone that can't read its position sends 0 and 0 with the reason.
    if (latitude && longitude) driverOf(user).location = { latitude, longitude, at: utc() };
  };
  main.put('auth-driver/report-live-location', report);
  routes(app, backend, '/api/route/').put('auth-driver/report-live-location', report);
}

/**
 * `refuse` does not return, so callers get a driver for certain. It is the stored object itself:
 * what they change in it stays.
 */
export function driverOf(user: User): Driver {
  return user.driver ?? refuse(403, 'Only drivers can do this.');
}

function screening(backend: Backend, main: ReturnType<typeof routes>): void {
  main.get('auth-driver/turn/get-form', () => whole({ disclosures }));

  main.post('auth-driver/accerp-new-terms-driver', ({ user }) => {
    user.isAccerpNewTermsDriver = true;
  });
  main.post('auth-driver/validation-for-support-sent-to-app', ({ user }) => {
    driverOf(user).validationForSupportSentToApp = true;
  });

  main.post('auth-driver/:uuid/email-prior-background-check', ({ user, params }) => {
    ownDriver(user, params['uuid']);
    askSupport(backend, user);
  });

  main.put('auth-driver/background-check/consent-sign', ({ user, body }) => {
    const driver = driverOf(user);
    if (!text(body['driverConsentSign'])) refuseFields({ driverConsentSign: 'The signature is missing.' });
    if (!text(body['driverConsentSignName']).trim()) refuseFields({ driverConsentSignName: 'The name is missing.' });
    // Only the presence of the times is checked; the signature and the name are what gets stored.
    if (!isRecord(body['turnData']) || !isRecord(body['turnData']['timestamps']))
      refuseFields({ turnData: 'The times of the consents are missing.' });
    driver.driverConsentSign = text(body['driverConsentSign']);
    driver.driverConsentSignName = text(body['driverConsentSignName']);
    // The consent is complete at this point. The value has to be set before `checkWhenReady` looks
    // at the user.
    driver.turnAcceptedTerms = 1;
    checkWhenReady(backend, user);
    return profileView(user);
  });

  main.put('auth-driver/:uuid/background-check/update', ({ user, params, body }) => {
    const driver = ownDriver(user, params['uuid']);
    // The number that has been checked stays; the app may only know it masked.
    const ssn = driver.checkrId ? driver.ssn : text(body['ssn']);
    // The number is checked only until there is a `checkrId`; the hyphens are optional, so
    // '900-12-3456' and '900123456' both pass. Afterwards a masked number in the body does no
    // harm, because the stored one is kept.
    if (!driver.checkrId && !/^\d{3}-?\d{2}-?\d{4}$/.test(text(body['ssn'])))
      refuseFields({ ssn: 'The social security number is not valid.' });
    checkLicenses(records(body['licenses']));
    if (body['hasMilitaryId'] && texts(body['mediaMilitaryIdPaths']).length < 2)
      refuseFields({ mediaMilitaryIdPaths: 'Photos of both sides of the clearance are needed.' });
    // The checks all stand above this line, so a refused request leaves the former data untouched.
    Object.assign(driver, {
      ssn,
      ein: text(body['ein']) || null,
      hasDui: !!body['hasDui'],
      hasMilitaryId: !!body['hasMilitaryId'],
      hasMilitaryIdImages: texts(body['mediaMilitaryIdPaths']),
      updated_at: utc(),
    });
    // The list replaces the former licenses as a whole, so one that is missing from the body is
    // gone.
    driver.licenses = records(body['licenses']).map((license) => ({
      type: text(license['type']),
      isCurrent: !!license['isCurrent'],
      number: text(license['number']),
      stateId: number(license['stateId']),
      class: text(license['class']),
      expiryDate: text(license['expiryDate']),
      licenseImages: texts(license['imagePaths']),
      updated_at: utc(),
    }));
    // The hitch belongs to the first vehicle. Without a vehicle the answer about it is dropped,
    // and the rest is still saved.
    const [vehicle] = driver.vehicles;
    if (vehicle) vehicle.hasTrailerHitch = !!body['hasTrailerHitch'];
    backend.world.review.handedIn.add(user.uuid);
    checkWhenReady(backend, user);
    return profileView(user);
  });
}

/**
 * One license of type 'normal' is required, which also refuses an empty list. The state, date and
 * photo rules then hold for every license given, not just for that one.
 */
function checkLicenses(licenses: Body[]): void {
  if (!licenses.some(({ type }) => type === 'normal')) refuseFields({ licenses: 'The driver license is missing.' });
  for (const { stateId, expiryDate, imagePaths } of licenses) {
    if (!states.some(({ id }) => id === number(stateId))) refuseFields({ licenses: "The license's state is unknown." });
    if (!isDayToCome(text(expiryDate))) refuseFields({ licenses: "The license's expiry date is not valid." });
    if (texts(imagePaths).length < 2) refuseFields({ licenses: 'Photos of both sides of the license are needed.' });
  }
}

/**
 * Accepts an existing day from today on. '2030-02-30' would read back as '2030-03-02' and is
 * refused, as the texts differ. The test for NaN comes first, so an unreadable day does not get as
 * far as `utc`. Dates written year first compare correctly as text.
 */
function isDayToCome(day: string): boolean {
  const start = readUtc(`${day} 00:00:00`);
  // Read back, since the 30th of February would pass as a day in March.
  return !Number.isNaN(start) && utc(start).slice(0, 10) === day && day >= dateIn(0);
}

/**
 * Compares the uuid in the path with the signed-in user's, so the path can't be used to reach
 * another driver's data.
 */
function ownDriver(user: User, uuid: string | undefined): Driver {
  if (uuid !== user.uuid) refuse(403, 'This is the profile of another driver.');
  return driverOf(user);
}
