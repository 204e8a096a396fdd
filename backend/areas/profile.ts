/*
 * Lets signed-in people read and change their own account: profile, settings, addresses, saved
 * cards and the driver role, or delete it altogether. The handlers change the user object in the
 * world directly, and many answer with a new profile view of it. The email check and the address
 * reader are exported, so a change to them reaches beyond these routes.
 */
import type { FastifyInstance } from 'fastify';
import { utc } from '../clock.ts';
import { states } from '../data/states.ts';
import type { Backend, Body } from '../http.ts';
import { digits, isRecord, number, refuse, refuseFields, routes, text, whole } from '../http.ts';
import type { Address, User, World } from '../state.ts';
import { newAddress, newDriver } from '../defaults.ts';
import { nextId } from '../state.ts';
import { activeJobCounts, isCrew, profileView } from '../views.ts';

/** The signed-in person: profile, settings, addresses, saved cards, and the list of states. */
export function profile(app: FastifyInstance, backend: Backend): void {
  const main = routes(app, backend, '/api/main/');

  main.get('user', ({ user }) => profileView(user));
  main.get('auth-consumer/jobs/active-job-counts', ({ world, user }) => whole(activeJobCounts(world, user)));
  main.get('states', () => states, 'open');

  main.post('auth-consumer/update', ({ world, user, body }) => {
    if (!text(body['firstName']).trim()) refuseFields({ firstName: 'The first name is missing.' });
    // Runs before the other fields are written, so a refused email leaves the profile unchanged.
    // It also makes the email a required part of each update, while the fields below may be left
    // out.
    changeEmail(world, user, body['email']);
    for (const field of ['firstName', 'lastName', 'gender', 'dob'] as const) {
      if (field in body) user[field] = text(body[field]);
    }
    // A blank value is stored as null here, while the fields above keep it as empty text.
    for (const field of ['middleName', 'landline'] as const) {
      if (field in body) user[field] = text(body[field]) || null;
    }
    // '(602) 555-0134' is stored as 6025550134.
    if ('phone' in body) user.phone = digits(body['phone']).slice(0, 10);
    if ('profileImagePath' in body) user.profileImage = text(body['profileImagePath']);
    user.updated_at = utc();
    return profileView(user);
  });

  main.post('auth-consumer/settings', ({ user, body }) => {
    // Settings that are not sent keep their values.
    Object.assign(user.settings, body);
    return user.settings;
  });

  // Both paths do the same: they delete the whole account, not just one role.
  for (const role of ['consumer', 'driver']) {
    main.delete(`auth-${role}/user`, ({ world, user }) => {
      // Work counts on either side, as the consumer of the job or as part of its crew.
      const isBusy = world.jobs.some(
        (job) => ['assigned', 'live'].includes(job.status) && (job.consumerUuid === user.uuid || isCrew(job, user)),
      );
      if (isBusy) refuse(409, 'You have jobs under way. Finish or cancel them before you delete your account.');
      // The lists are replaced, not changed in place, so other code has to read them through world
      // and not hold on to an old one.
      world.users = world.users.filter((one) => one !== user);
      world.sessions = world.sessions.filter((one) => one.userUuid !== user.uuid);
      // What a driver has worked on stays in that driver's history.
      world.jobs = world.jobs.filter((job) => job.consumerUuid !== user.uuid || job.driverUuid);
    });
  }

  main.post('auth-consumer/add-driver-role', ({ user, body }) => {
    if (!body['registrationSign']) refuseFields({ registrationSign: 'Sign the registration terms first.' });
    // An existing driver record is kept, so a repeated request does not reset it or replace the
    // first signature.
    user.driver ??= newDriver({
      dob: user.dob,
      zipcode: user.addresses[0]?.zipcode ?? '',
      hasAcceptedTerms: true,
      registrationSign: text(body['registrationSign']),
    });
    user.isAccerpNewTermsDriver = true;
    return profileView(user);
  });

  addresses(main);

  main.get('user/cards', ({ user }) => user.cards);
  main.delete('user/cards/:id', ({ user, params }) => {
    if (!user.cards.some((card) => card.id === params['id'])) refuse(422, 'This card is no longer there.');
    user.cards = user.cards.filter((card) => card.id !== params['id']);
  });
}

export function changeEmail(world: World, user: User, given: unknown): void {
  const email = text(given).trim();
  if (!email) refuseFields({ email: 'The email address is missing.' });
  // The comparison ignores case and skips the user's own entry, so people can save their address
  // again or change only its case. It is stored trimmed, with the case as typed.
  if (world.users.some((one) => one !== user && one.email.toLowerCase() === email.toLowerCase())) {
    refuseFields({ email: 'The email has already been taken.' });
  }
  user.email = email;
}

function addresses(main: ReturnType<typeof routes>): void {
  main.post('auth-consumer/address', ({ world, user, body }) => {
    const address = newAddress(nextId(world), readAddress(body['address']));
    if (!address.lineOne) refuseFields({ lineOne: 'The address needs a street.' });
    user.addresses.push(address);
    // Only the first address becomes the default by itself; later ones leave the choice alone.
    user.defaultAddressId ??= address.id;
    // The app takes the last one of the list for the new one.
    return profileView(user);
  });
  main.post('auth-consumer/address/:id', ({ user, params, body }) => {
    // The address in the user's list is changed in place, and fields that were not sent keep their
    // values.
    Object.assign(ownAddress(user, params['id']), readAddress(body['address']), { updated_at: utc() });
    return profileView(user);
  });
  main.delete('auth-consumer/address/:id', ({ user, params }) => {
    const address = ownAddress(user, params['id']);
    user.addresses = user.addresses.filter((one) => one !== address);
    // Runs after the removal, so the first address left takes over: with 5 and 8, deleting default
    // 5 makes 8 the default. With none left it becomes null. The shipping address gets no such
    // replacement.
    if (user.defaultAddressId === address.id) user.defaultAddressId = user.addresses[0]?.id ?? null;
    if (user.shippingAddressId === address.id) user.shippingAddressId = null;
  });
  for (const role of ['consumer', 'driver']) {
    main.post(`auth-${role}/address/:id/set-default`, ({ user, params }) => {
      // Takes the id from the address found, so only an address of this user can become the
      // default, and it is stored in its own type and not as the text from the path.
      user.defaultAddressId = ownAddress(user, params['id']).id;
      return profileView(user);
    });
  }
  main.post('auth-driver/address/:id/set-shipping-address', ({ user, params }) => {
    user.shippingAddressId = ownAddress(user, params['id']).id;
    return profileView(user);
  });
}

function ownAddress(user: User, id: string | undefined): Address {
  // Only the user's own list is searched, so the id of another person's address is refused like an
  // unknown one.
  return user.addresses.find((one) => one.id === number(id)) ?? refuse(422, 'This address is no longer there.');
}

/** The known fields of an address as the app sends it; its id and times are the back end's. */
export function readAddress(given: unknown): Partial<Address> {
  // An empty address serves as the list of allowed keys, so a field added to newAddress is
  // accepted here as well.
  const { id: _id, created_at: _created, updated_at: _updated, ...known } = newAddress(0, {});
  const sent: Body = isRecord(given) ? given : {};
  const kept = Object.entries(known).flatMap(([key, usual]) => {
    const value = sent[key];
    // A field that is not sent stays out of the result, which lets an update keep the old value.
    // Objects and arrays are dropped too. Null gets through and becomes the usual value: lineOne
    // '1 Main St', city null and an unknown key give that street, the usual city and nothing else.
    if (value === undefined || (typeof value === 'object' && value !== null)) return [];
    return [[key, value ?? usual]];
  });
  const address = Object.fromEntries(kept) as Partial<Address>;
  for (const key of ['stateId', 'countryId', 'latitude', 'longitude'] as const) {
    // Only fields that are present are converted; adding the others would overwrite stored values
    // in an update.
    if (key in address) address[key] = number(address[key]);
  }
  return address;
}
