// No page is opened by its path here. Support and the background check are held, and played by hand.
import { expect, type Phone, test } from '../app.ts';
import { setWorkingDay } from '../steps/availability.ts';
import { passConsents } from '../steps/consenting.ts';
import { acceptOffer, openTimeline, setOut, top } from '../steps/driving.ts';
import { payJob, reviewPrice } from '../steps/paying.ts';
import { hubPath, signAuthorization, signUpAsDriver } from '../steps/registering.ts';
import { fillScreening, submitScreening } from '../steps/screening.ts';
import {
  chooseTrailer,
  fillInsurance,
  fillRegistration,
  fillVehicle,
  openEntry,
  saveEntry,
  saveMailingAddress,
  seeMissing,
} from '../steps/vehicle.ts';
import { postJob } from '../steps/wizard.ts';

const email = 'nina@vendaro.test';
const welcomePage = 'driver-welcome-to-vendaro-page';
const inReview = 'We are currently reviewing your information.';

// `test.slow()` triples the time limit, and in this hook it does so for both tests. The review is
// set before the app opens, so no answer can come ahead of the controls that the tests post.
test.beforeEach(async ({ phone, backEnd }) => {
  test.slow();
  await backEnd.control('POST', 'review', { seconds: null });
  await phone.open();
});

async function saveWorkingDay(phone: Phone): Promise<void> {
  await openEntry(phone, 'availability');
  await setWorkingDay(phone, 'Tuesday', '9:00 AM', '1:00 PM');
  await phone.tap('Back');
}

/** Each step leaves fewer red marks, also after `between`. */
async function fillHub(phone: Phone, between = async () => {}): Promise<void> {
  // Pairs a step with the entries still marked after it. The first step does nothing, so the loop
  // also checks the untouched hub with its four marks. Trailers and the working day leave the list
  // as it was, since neither carries a mark.
  const steps: [() => Promise<void>, string[]][] = [
    [async () => {}, ['Vehicle info', 'Registration info', 'Insurance', 'Mailing Address']],
    [() => saveEntry(phone, 'Insurance', fillInsurance), ['Vehicle info', 'Registration info', 'Mailing Address']],
    [() => saveEntry(phone, 'Vehicle info', fillVehicle), ['Registration info', 'Mailing Address']],
    [() => saveEntry(phone, 'Registration info', fillRegistration), ['Mailing Address']],
    [() => saveEntry(phone, 'Trailers', chooseTrailer).then(() => saveWorkingDay(phone)), ['Mailing Address']],
    [() => saveMailingAddress(phone), []],
  ];
  for (const [step, missing] of steps) {
    await step();
    // Runs before the marks are read: when `between` is a restart, the list has to come from what
    // was saved, not from what the app still held in memory.
    await between();
    await seeMissing(phone, missing);
  }
}

/** From the welcome page to the pending page. */
async function applyForCheck(phone: Phone): Promise<void> {
  await passConsents(phone);
  await fillScreening(phone);
  await submitScreening(phone);
  await signAuthorization(phone);
  await expect(phone.page.getByText('Now your INFORMATION is being VERIFIED.')).toBeVisible();
}

function seeOffers(phone: Phone): Promise<void> {
  return expect(top(phone).getByRole('tab', { name: 'AVAILABLE' })).toBeEnabled();
}

/** The driver's own record, as the app last read it. */
function profileOf(phone: Phone) {
  // The function runs inside the app and hands back only image paths: one for the face and one
  // list per vehicle. It throws unless a driver with loaded vehicles is signed in.
  return phone.inApp((app) => {
    const { profileImage, driver } = app.get('SessionService').currentUser!;
    return { profileImage, vehicles: driver!.vehicles!.map(({ vehicleImages }) => vehicleImages!) };
  });
}

test('a stranger gets from "Sign up" to a first job', async ({ phone, secondPhone, backEnd }) => {
  await test.step('account, vehicle, week and mailing address', async () => {
    await signUpAsDriver(phone, { email });
    await fillHub(phone);
  });

  await test.step('support validates, and the driver applies for the check', async () => {
    await phone.tap('NEXT');
    await phone.seePage('moderate-information');
    await phone.rest();
    // No tap follows this call: the open pending page has to move on to the welcome page by
    // itself.
    await backEnd.control('POST', 'review/validate', { user: email });
    await phone.seePage(welcomePage);
    await applyForCheck(phone);
    await phone.tap('CONTINUE');
  });

  await test.step('the jobs screen waits for the check, and a refresh finds it passed', async () => {
    await phone.tap('MY GIGS');
    await phone.rest();
    // The review text is seen before the approval is posted, so the offers that open after
    // `Refresh` are the result of that approval.
    await expect(top(phone)).toContainText(inReview);
    await backEnd.control('POST', 'review/approve', { user: email });
    await phone.tap('Refresh');
    await seeOffers(phone);
  });

  const customer = await secondPhone();
  const uuid = await test.step('a customer posts and pays a job', async () => {
    await customer.signIn('customer@vendaro.test');
    await customer.tap('Create');
    const uuid = await postJob(customer, { inDays: 0 });
    await reviewPrice(customer);
    await payJob(customer, {});
    return uuid;
  });

  await test.step('the new driver takes it and sets out, and the customer sees face, name and truck', async () => {
    await acceptOffer(phone, uuid);
    await openTimeline(phone, uuid);
    await setOut(phone);
    await expect(top(customer).locator('event-band')).toContainText('coming your way');
    await top(customer).locator('[driver-card]').click();
    await expect(top(customer).getByRole('heading', { name: 'Nina Ortiz' })).toBeVisible();
    await expect(top(customer).locator('.face .picture')).toBeVisible();
    await expect(top(customer).getByAltText('Vehicle photo 1')).toBeVisible();

    const { profileImage, vehicles } = await profileOf(phone);
    expect(vehicles).toHaveLength(1);
    // Only file names are compared, so folders and hosts may differ: `a/b/face.png` becomes
    // `face.png`. `arrayContaining` lets the customer's phone have made other requests too, in any
    // order.
    const files = (paths: string[]) => paths.map((path) => path.split('/').at(-1));
    expect(files(customer.requests)).toEqual(expect.arrayContaining(files([profileImage!, vehicles[0][0]])));
  });
});

test('a restart after any step leads back to the road, and nothing saved is asked again', async ({
  phone,
  backEnd,
}) => {
  // `whileClosed` runs between closing and opening, so the app misses the change as it happens and
  // has to find it at the start. The page is checked twice, because a late redirect could still
  // lead away from the right one.
  const restart = async (path: string, whileClosed?: () => Promise<unknown>) => {
    await phone.rest();
    await phone.close();
    await whileClosed?.();
    await phone.open();
    await phone.seePage(path);
    await phone.rest();
    await phone.seePage(path);
  };
  const goOn = async (path: string) => {
    await seeMissing(phone, []);
    await phone.tap('NEXT');
    await phone.seePage(path);
  };
  await signUpAsDriver(phone, { email });
  await fillHub(phone, () => restart(hubPath));
  await goOn('moderate-information');

  // Until the check is applied for, a restart leads to the hub, and `NEXT` picks the page:
  // `moderate-information` before the validation, the welcome page after it.
  await restart(hubPath);
  await goOn('moderate-information');

  await restart(hubPath, () => backEnd.control('POST', 'review/validate', { user: email }));
  await goOn(welcomePage);

  await restart(hubPath);
  await goOn(welcomePage);
  await applyForCheck(phone);

  // Once the check is applied for, a restart leads to `driver_status`, whether or not the approval
  // came while the app was closed.
  await restart('driver_status');
  await restart('driver_status', () => backEnd.control('POST', 'review/approve', { user: email }));
  await phone.tap('MY GIGS');
  await seeOffers(phone);
  // Eleven restarts, six of them in `fillHub`, must not have saved the vehicle twice.
  expect((await profileOf(phone)).vehicles).toHaveLength(1);
});
