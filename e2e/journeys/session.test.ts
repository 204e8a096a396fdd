/*
 * Lets tokens expire in the middle of a driver's work and watches whether he notices. After a
 * plain expiry, approvals and location reports must carry on by themselves; once the renewal is
 * refused too, the session ends with a message and the sign-in.
 */
import { expect, test } from '../app.ts';
import { approveItem, completeItems, openItems } from '../steps/pickup.ts';

test('a token that expires before its time costs a driver nothing, and only a refused renewal ends the session', async ({
  phone,
  backEnd,
}) => {
  // With refresh set to true the renewal fails as well; otherwise just the token in use is spent.
  const expire = (refresh = false) => backEnd.control('POST', 'expire-tokens', { refresh });
  const reports = async () => (await backEnd.calls('report-live-location')).map(({ status }) => status);
  const loggedOff = phone.page.getByText('You have been logged off, please re-login.');
  await phone.startAs({ name: 'trucker', role: 'driver' });
  await openItems(phone, 'road-items');
  await approveItem(phone, 'Three-seat sofa');
  await approveItem(phone, 'CEILING FAN WHITE');
  await expire();
  await approveItem(phone, 'Coffee table');
  await expire();
  await completeItems(phone);
  await phone.rest();

  await expire();
  // Remembers how many reports there were, so that only those after the expiry are compared.
  const sent = (await reports()).length;
  // Eleven seconds on the page's clock are enough for one report: refused with 401, then repeated
  // with a new token.
  await phone.page.clock.runFor(11_000);
  await expect.poll(async () => (await reports()).slice(sent)).toEqual([401, 200]);
  await expect(loggedOff).toBeHidden();

  await expire(true);
  await phone.page.clock.runFor(11_000);
  await expect(loggedOff).toBeVisible();
  await phone.tap(/^ok$/i);
  await phone.seePage('');
});
