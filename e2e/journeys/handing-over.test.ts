/*
 * Follows a driver handing over deliveries, from opening a stop to the report that the back end
 * records. Most of the work starts in openSignature, which brings the phone to the signature with
 * ID and statements done; a test then draws, confirms and disturbs the moment with a second phone,
 * the back key, a refused upload or a load taken away. That a signature survived shows when
 * confirming again succeeds without a new drawing.
 */
import { loadId } from '../../backend/state.ts';
import { expect, type Phone, test } from '../app.ts';
import { drawSignature } from '../steps/driving.ts';
import { checkId, confirmTwice, deliver, reportMissed, tickStatements } from '../steps/handing-over.ts';

const underWay = { name: 'route-underway', role: 'driver' } as const;

async function openSignature(phone: Phone, id?: Parameters<typeof checkId>[1]): Promise<void> {
  await phone.startAs(underWay);
  await phone.tap(/Peter Novak/);
  await phone.tap('MAKE DELIVERY');
  await checkId(phone, id);
  await tickStatements(phone);
}

/** A line of this width and height. */
async function drawStroke({ page }: Phone, side: number): Promise<void> {
  const pad = page.getByRole('img', { name: 'Signature' });
  // Hovering scrolls the pad into view, so its box is measured afterwards; the other way round the
  // stroke could end elsewhere.
  await pad.hover({ position: { x: 100, y: 100 } });
  const { x, y } = (await pad.boundingBox())!;
  await page.mouse.down();
  await page.mouse.move(x + 100 + side, y + 100 + side, { steps: 4 });
  await page.mouse.up();
}

/**
 * Collects the reports of both phones, since the back end keeps one record of calls.
 */
async function reports({ backEnd }: Phone): Promise<unknown[]> {
  return (await backEnd.calls('/way-point/')).map(({ body }) => body);
}

test('a recipient signs undisturbed while another stop is finished, and three taps send it once', async ({
  phone,
  secondPhone,
}) => {
  const { page } = phone;
  await openSignature(phone);
  await page.getByRole('textbox', { name: 'Name' }).fill('Petra Novak');
  await drawSignature(phone);

  const other = await secondPhone();
  await other.startAs(underWay);
  await other.tap(/Ana Silva/);
  await deliver(other);
  await phone.rest();

  // A Promise runs its executor at once, so letThrough is set before its use, though TypeScript
  // cannot tell. Until it is called the upload hangs, and the extra taps and the five seconds fall
  // into that gap.
  let letThrough!: () => void;
  const mayPass = new Promise<void>((resolve) => (letThrough = resolve));
  await page.route('**/media', (route) => mayPass.then(() => route.continue()));
  await phone.tap('CONFIRM');
  await page.getByRole('dialog').getByRole('button', { name: 'Confirm' }).click({ clickCount: 3 });
  await page.clock.runFor(5000);
  letThrough();

  await expect(page.getByRole('button', { name: /Omar Haddad/ })).toBeVisible();
  await expect(page.getByRole('button', { name: /Peter Novak|Ana Silva/ })).toHaveCount(0);
  // Counted on this phone, because the back end's record may hold uploads of the other one.
  expect(phone.requests.filter((path) => path.endsWith('/media'))).toHaveLength(1);
  expect(await reports(phone)).toMatchObject([
    { itemCompleatedName: 'Ana Silva' },
    { itemCompleatedName: 'Petra Novak' },
  ]);
});

test('a dot is no signature but initials are, and neither the back key nor a refused upload loses them', async ({
  phone,
  backEnd,
}) => {
  const { page } = phone;
  await openSignature(phone);
  const refused = async () => {
    await phone.tap('CONFIRM');
    const warning = page.getByText('Please make recipient signature');
    await expect(warning).toBeVisible();
    await page.clock.runFor(4500);
    await expect(warning).toBeHidden();
  };
  await refused();
  // A stroke of 16 by 16 pixels counts as a dot and is refused, while one of 32 by 32 further down
  // passes.
  await drawStroke(phone, 16);
  await refused();
  await drawSignature(phone);
  await phone.tap('Clear');
  await refused();

  await drawStroke(phone, 32);
  await phone.tap('CONFIRM');
  await expect(page.getByText('Do you confirm this action?')).toBeVisible();
  // Back closes just the question. The stroke is not drawn again from here to the end, although
  // the upload is refused once.
  await phone.back();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  await backEnd.rule({ path: '/api/route/media', status: 422, body: { message: 'No' }, times: 1 });
  await confirmTwice(phone);
  await expect(page.getByText('The signature could not be uploaded.')).toBeVisible();
  expect(await reports(phone)).toEqual([]);

  await confirmTwice(phone);
  await expect(page.getByRole('button', { name: /Ana Silva/ })).toBeVisible();
  expect(await reports(phone)).toMatchObject([{ statusId: 10, itemCompleatedName: 'Peter Novak' }]);
});

// One zone lies ahead of UTC and one behind. Midnight of 1 January 2060 in Auckland is still 31
// December in UTC, and midnight in UTC is still 31 December in Los Angeles, so a detour over a
// point in time could lose a day.
for (const timezoneId of ['Pacific/Auckland', 'America/Los_Angeles']) {
  test.describe(timezoneId, () => {
    test.use({ timezoneId });

    test("the ID's last day is sent as it was typed", async ({ phone }) => {
      await openSignature(phone, { expiry: '01/01/2060', type: "Driver's License" });
      await drawSignature(phone);
      await confirmTwice(phone);
      await expect
        .poll(() => reports(phone))
        .toMatchObject([{ verificationDocExpiry: '2060-01-01', verificationDocTypeId: 3 }]);
    });
  });
}

test('a signature outlives a load that is taken away and given back, and is sent from far away', async ({
  phone,
  backEnd,
}) => {
  await openSignature(phone);
  await drawSignature(phone);
  // Without a count this rule holds until the rules are deleted, so the load stays away while the
  // driver is sent to his status page.
  await backEnd.rule({ path: `/loads/${loadId('half-done')}/`, status: 404 });
  await confirmTwice(phone);
  await expect(phone.page.getByText('You are no longer assigned to this load.')).toHaveCount(1);
  await phone.tap(/^ok$/);
  await phone.seePage('driver_status');

  await backEnd.control('DELETE', 'rules');
  // Elsewhere any place counts as the door.
  await phone.inApp((app) => void Object.assign(app.get('JobService').envService, { envType: 'prod' }));
  await phone.tap('MY GIGS');
  // Looking at another stop in between may not cost the signature kept for Peter Novak, which is
  // confirmed below without drawing.
  await phone.tap(/Ana Silva/);
  await expect(phone.page.getByRole('button', { name: 'DIRECTIONS' })).toBeVisible();
  await phone.back();
  await phone.tap(/Peter Novak/);
  await phone.tap('MAKE DELIVERY');
  await confirmTwice(phone);
  await expect(phone.page.getByRole('button', { name: /Ana Silva/ })).toBeVisible();
  await expect(phone.page.getByRole('button', { name: /Peter Novak/ })).toHaveCount(0);
});

test('with the camera refused, a packed load goes from its card to its closing', async ({ phone, backEnd }) => {
  const { page } = phone;
  // Init scripts run before the page's own when it loads, so this has to come before startAs.
  await page.addInitScript(() => {
    navigator.mediaDevices.getUserMedia = () => Promise.reject(new DOMException('Refused', 'NotAllowedError'));
  });
  await phone.startAs({ name: 'route', role: 'driver' });
  await phone.tap(/already scanned/);
  await phone.tap('PICKUP ITEMS');
  await phone.tap('CONFIRM PICKUP');

  await phone.tap('START ROUTE');
  await reportMissed(phone, 'No Adult Present');
  // The missed stop comes last: its card is still there and can be delivered after all.
  for (const card of [/Omar Haddad/, /Lucy Grant/, /Mia Stone.*MISSED/]) {
    await phone.tap(card);
    await deliver(phone);
  }

  await expect(page.getByRole('button', { name: /PICKUP/ })).toHaveCount(1);
  await expect(page.getByRole('button', { name: /already scanned/ })).toHaveCount(0);
  // Leaves out reads and the reports on single stops, so that the three changes of the load itself
  // remain, in order.
  const changes = (await backEnd.calls('/loads/')).filter(
    ({ method, path }) => method === 'PUT' && !path.includes('way-point'),
  );
  expect(changes).toMatchObject([2, 3, 10].map((statusId) => ({ status: 200, body: { statusId } })));
});
