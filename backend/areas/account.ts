/*
 * Creates accounts and the sessions by which their owners are recognised afterwards. Login and the
 * sign-ups for consumers, drivers and redeemers end in `signedIn`, which stores a session in
 * `world` and answers with the profile and the tokens. A refresh gives that same session new
 * tokens, while a logout removes it. Routes marked 'open' work without a valid token; of the
 * routes here only the password change needs a signed-in user.
 */
import { randomBytes, randomInt } from 'node:crypto';
import type { FastifyInstance } from 'fastify';
import { now } from '../clock.ts';
import type { Backend, Body } from '../http.ts';
import { digits, isRecord, refuse, refuseFields, routes, sessionOf, text, whole } from '../http.ts';
import type { Session, User, World } from '../state.ts';
import { newAddress, newDriver, newUser } from '../defaults.ts';
import { hashed, nextId } from '../state.ts';
import { profileView } from '../views.ts';
import { readAddress } from './profile.ts';

/** Always accepted beside the code that was sent, so that nobody has to look at the console. */
const masterCode = '12345';

/** Signing up, in and out, tokens, passwords and phone codes. */
export function account(app: FastifyInstance, backend: Backend): void {
  const auth = routes(app, backend, '/api/auth/');
  const main = routes(app, backend, '/api/main/');

  auth.post(
    'login',
    ({ world, body }) => {
      const name = text(body['username']).trim();
      const user = userByName(world, name);
      // An unknown name and a wrong password get the same answer. Passwords are compared as
      // hashes, so `hashed` must give the same result for the same text each time.
      if (!user || user.password !== hashed(text(body['password']))) {
        refuse(401, 'The email address or the password is wrong.');
      }
      return signedIn(world, user);
    },
    'open',
  );

  auth.post(
    'refresh-access-token',
    ({ world, body }) => {
      // Both tokens must belong to the same session. `expiresAt` is not looked at, since an
      // expired access token is the usual reason to come here.
      const session = world.sessions.find(
        (one) => one.accessToken === body['accessToken'] && one.refreshToken === body['refreshToken'],
      );
      if (!session) refuse(401, 'The session has ended.');
      renew(world, session);
      return { token: tokenView(world, session) };
    },
    'open',
  );

  auth.post(
    'logout',
    ({ world, body, request }) => {
      // 'Bearer abc' gives 'abc'. The route is open, so the session is looked up by hand; that
      // lets a logout work with an expired token, and an unknown one ends quietly without an
      // error.
      const token = request.headers.authorization?.split(' ')[1];
      const session = world.sessions.find((one) => one.accessToken === token);
      if (!session) return;
      world.sessions = world.sessions.filter((one) => one !== session);
      // A device goes only if both the user and the hardware match. Other phones of the same user
      // keep their entries, and a body without `hardwareUuid` removes none, as registering refuses
      // an empty one.
      world.devices = world.devices.filter(
        (one) => one.userUuid !== session.userUuid || one.hardwareUuid !== body['hardwareUuid'],
      );
    },
    'open',
  );

  auth.post(
    'request-reset-password',
    ({ world, body }) => {
      const name = text(body['email']).trim() || digits(body['phone']);
      if (!name) refuse(422, 'Give an email address or a phone number.');
      // The answer is the same for an unknown name, so that nobody can find out who has an account.
      if (userByName(world, name)) backend.log(`password reset asked for by ${name}`);
    },
    'open',
  );

  auth.put('change-password', ({ world, user, body, request }) => {
    if (user.password !== hashed(text(body['currentPassword']))) refuse(422, 'The current password is wrong.');
    checkPassword(body['newPassword'], 'newPassword');
    user.password = hashed(text(body['newPassword']));
    // The session that asked stays, and the user's other sessions end: with three phones signed
    // in, the two others have to sign in again.
    const current = sessionOf(world, request);
    world.sessions = world.sessions.filter((one) => one === current || one.userUuid !== user.uuid);
  });

  main.post(
    'phone-confirmation-request',
    ({ world, body }) => {
      const phone = digits(body['phone']);
      if (phone.length < 10) refuse(422, 'The phone number is not valid.');
      // The upper bound is exclusive, so the code runs from 100000 to 999999. It has six digits
      // and can't coincide with the master code of five.
      const code = String(randomInt(100_000, 1_000_000));
      world.smsCodes.set(phone, code);
      backend.log(`SMS to ${phone}: your Vendaro code is ${code} (${masterCode} works too)`);
    },
    'open',
  );

  main.post(
    'phone-confirmation-check',
    ({ world, body }) => {
      const code = text(body['code']).trim();
      // A phone that no code was sent to yields undefined here, which equals no text, so only the
      // master code passes for it.
      const isRight = code === masterCode || code === world.smsCodes.get(digits(body['phone']));
      // A refusal is an ordinary answer here, and must carry no `data`.
      return whole({ status: isRight ? 'ok' : 'error' });
    },
    'open',
  );

  main.post('auth/register/consumer', ({ world, body }) => signedIn(world, addUser(world, body)), 'open');

  main.post(
    'auth/register/driver',
    ({ world, body }) => {
      // Checked before `addUser`, which stores the user; a refusal afterwards would leave an
      // account behind that has no driver part.
      if (!body['registrationSign']) refuseFields({ registrationSign: 'Sign the registration terms first.' });
      const user = addUser(world, body);
      user.driver = newDriver({
        zipcode: text(body['zipcode']),
        dob: user.dob,
        hasAcceptedTerms: !!body['hasAgreedToTerms'],
        registrationSign: text(body['registrationSign']),
      });
      user.isAccerpNewTermsDriver = true;
      return signedIn(world, user);
    },
    'open',
  );

  main.post(
    'auth/register/redeem',
    ({ world, body }) => {
      // A missing or malformed `redeem` becomes an empty record, so it ends in the field error
      // below and not in a crash.
      const redeem = isRecord(body['redeem']) ? body['redeem'] : {};
      if (!redeem['redeemReceipt'] || !redeem['redeemUpcBarcode']) {
        refuseFields({ redeem: 'Photos of the receipt and of the barcode are needed.' });
      }
      return signedIn(world, addUser(world, body));
    },
    'open',
  );

  main.post(
    'auth/register/retailer',
    ({ body }) => {
      if (!text(body['email'])) refuseFields({ email: 'The email address is missing.' });
    },
    'open',
  );
}

/**
 * Finds a user by email, ignoring case, or by phone. Of a longer number the last ten digits count,
 * so '16025550177' finds '6025550177'. Fewer than ten digits match no phone, which keeps an empty
 * one from finding a user without a number.
 */
function userByName(world: World, name: string): User | undefined {
  const phone = digits(name);
  return world.users.find(
    (user) =>
      user.email.toLowerCase() === name.toLowerCase() || (phone.length >= 10 && user.phone === phone.slice(-10)),
  );
}

/**
 * The session starts with blank tokens, so `renew` must run before it is stored and shown.
 */
function signedIn(world: World, user: User) {
  const session: Session = { accessToken: '', refreshToken: '', userUuid: user.uuid, expiresAt: 0 };
  renew(world, session);
  world.sessions.push(session);
  return { ...profileView(user), token: tokenView(world, session) };
}

/**
 * Changes the session in place, so its former tokens stop working at once. `tokenSeconds` is in
 * seconds and `expiresAt` in milliseconds: 3600 puts the end 3,600,000 ms after now.
 */
function renew(world: World, session: Session): void {
  session.accessToken = randomBytes(24).toString('hex');
  session.refreshToken = randomBytes(24).toString('hex');
  session.expiresAt = now() + world.tokenSeconds * 1000;
}

function tokenView(world: World, session: Session) {
  return {
    token_type: 'Bearer',
    access_token: session.accessToken,
    refresh_token: session.refreshToken,
    expires_in: world.tokenSeconds,
  };
}

/**
 * Both limits are allowed lengths: 8 and 100 characters pass, 7 and 101 do not. `field` names the
 * input that the error belongs to, as sign-up and password change call it differently.
 */
function checkPassword(password: unknown, field: string): void {
  const length = text(password).length;
  if (length < 8 || length > 100) refuseFields({ [field]: 'The password must have 8 to 100 characters.' });
}

/**
 * The user is stored at the very end, after the checks and the address, so a refused sign-up
 * leaves no trace in `world.users`. The answer names one faulty field at a time, the first that
 * fails.
 */
function addUser(world: World, body: Body): User {
  const email = text(body['email']).trim();
  for (const field of ['firstName', 'lastName', 'email'] as const) {
    if (!text(body[field]).trim()) refuseFields({ [field]: `The field ${field} is required.` });
  }
  if (world.users.some((user) => user.email.toLowerCase() === email.toLowerCase())) {
    refuseFields({ email: 'The email has already been taken.' });
  }
  checkPassword(body['password'], 'password');
  const user = newUser({
    password: hashed(text(body['password'])),
    firstName: text(body['firstName']),
    middleName: text(body['middleName']) || null,
    lastName: text(body['lastName']),
    email,
    phone: digits(body['phone']).slice(0, 10),
    landline: text(body['landline']) || null,
    gender: text(body['gender']) || 'other',
    dob: text(body['dob']),
    profileImage: text(body['profileImagePath']),
  });
  // The address is optional here; when given, it becomes the default one as well.
  if (isRecord(body['address'])) {
    const address = newAddress(nextId(world), readAddress(body['address']));
    user.addresses.push(address);
    user.defaultAddressId = address.id;
  }
  world.users.push(user);
  return user;
}
