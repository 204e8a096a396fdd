// Support's validation of a new driver, and the background check: each takes its time, or is done by hand.
import type { Backend } from './http.ts';
import { personUuid, type User } from './state.ts';

export function askSupport(backend: Backend, user: User): void {
  if (user.driver?.validationForSupportDone) return;
  wait(backend, `support's review of ${user.email}`, () => validate(backend, user));
}

export function validate(backend: Backend, user: User, sendsFrame = true): void {
  if (!user.driver || user.driver.validationForSupportDone) return;
  user.driver.validationForSupportDone = true;
  backend.log(`support has validated ${user.email}`);
  if (sendsFrame) backend.stream.push(user.channelId, { type: 6010 });
  checkWhenReady(backend, user);
}

/** The check begins with the last of three: the screening data, the consent signature and support's validation. */
export function checkWhenReady(backend: Backend, user: User): void {
  const { driver } = user;
  if (!backend.world.review.handedIn.has(user.uuid) || !driver || driver.isVerified) return;
  if (!driver.validationForSupportDone || !driver.driverConsentSign) return;
  wait(backend, `the background check of ${user.email}`, () => approve(backend, user));
}

export function approve(backend: Backend, { driver, uuid, email }: User): void {
  if (!driver || driver.isVerified) return;
  driver.checkrId ??= `checkr-${uuid.slice(0, 8)}`;
  driver.isVerified = true;
  // Seeded offers go to seeded drivers only, and a new one would find none.
  for (const { offeredTo } of backend.world.jobs) if (offeredTo?.includes(personUuid('driver'))) offeredTo.push(uuid);
  backend.log(`${email} has passed the background check`);
}

function wait(backend: Backend, name: string, end: () => void): void {
  const { review } = backend.world;
  if (review.seconds === null) return backend.log(`${name} waits for POST /control/review/validate or /approve`);
  if (review.waits.has(name)) return;
  review.waits.add(name);
  backend.log(`${name} has begun and takes ${review.seconds} s`);
  backend.later(review.seconds * 1000, () => {
    review.waits.delete(name);
    if (review.seconds !== null) end();
  });
}
