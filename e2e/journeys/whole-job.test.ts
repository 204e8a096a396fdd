// Nothing stands in here: both people sign in, and all that the back end hears comes from a tap on their screens.
import type { JobEvent } from '../../backend/state.ts';
import { expect, type Phone, test } from '../app.ts';
import { chooseTip, payWithSavedCard, servicesPage, shownTotal } from '../steps/charging.ts';
import { askAndAnswer } from '../steps/chatting.ts';
import {
  acceptOffer,
  arriveAtEnd,
  arriveAtPickup,
  closeWithPin,
  jobCard,
  leavePickup,
  openTimeline,
  postedSteps,
  setOut,
  top,
} from '../steps/driving.ts';
import { historyRows } from '../steps/history.ts';
import { charges, payJob, reviewPrice } from '../steps/paying.ts';
import { addServices, approveItem, completeItems, itemsUnder, rejectItem } from '../steps/pickup.ts';
import { postJob } from '../steps/wizard.ts';

/**
 * Reads the sum from the screen instead of taking it as a parameter, so the later comparison with
 * the charges tests what the customer was shown. The sum is returned only once the total has left
 * the screen.
 */
async function payShownSum(customer: Phone, lastDigits: string): Promise<number> {
  await customer.rest();
  // Cuts off the currency sign before the conversion: "$25.00" becomes "25.00" and then 25.
  const sum = Number((await shownTotal(customer).innerText()).slice(1));
  await payWithSavedCard(customer, lastDigits);
  await expect(shownTotal(customer)).toHaveCount(0);
  return sum;
}

// The steps share one job, so their order matters: uuid finds it on both phones, and price,
// services and tip are kept for the history rows and the charges at the end.
test('a delivery goes from posting to tip and history between two phones', async ({
  phone: customer,
  secondPhone,
  backEnd,
}) => {
  test.slow();
  const driver = await secondPhone();
  // The expectation retries until the words appear, so each call also makes the test wait for the
  // driver's step to reach the customer's screen.
  const isTold = (words: string) => expect(top(customer).locator('event-band')).toContainText(words);
  await Promise.all([customer.signIn('mover@vendaro.test'), driver.signIn('driver@vendaro.test')]);
  await driver.seePage('driver_schedule_page');

  const { uuid, price } = await test.step('the customer posts it and pays with a new card', async () => {
    await customer.tap('PICKUP & DELIVER MY ITEMS');
    await customer.tap('CREATE JOB');
    const uuid = await postJob(customer, { inDays: 0, items: [{ name: 'Sofa' }, { name: 'Lamp' }] });
    await reviewPrice(customer);
    // The full card number is entered only here. Both later payments pick the saved card by its
    // last digits, 4242, so they depend on this step.
    return { uuid, price: await payJob(customer, { number: '4242424242424242' }) };
  });

  await test.step('the driver takes it, sets out and asks the way', async () => {
    await acceptOffer(driver, uuid);
    await isTold('has been assigned');
    await openTimeline(driver, uuid);
    await setOut(driver);
    await isTold('coming your way');
    await askAndAnswer(driver, customer, 'Which gate?', 'The blue one.');
    await arriveAtPickup(driver);
    await isTold('Your driver Dan Whitaker has arrived');
  });

  const services =
    await test.step('one item is rejected and a service added; the customer confirms and pays', async () => {
      await approveItem(driver, 'Sofa');
      await rejectItem(driver, 'Lamp', 'The shade is broken.');
      await addServices(driver, 'Carry upstairs');
      await completeItems(driver);
      await expect(driver.page.getByText('Please wait until Customer has Reviewed')).toBeVisible();
      // A list of one pattern demands exactly one row, so this also proves that the lamp isn't
      // among the collected items.
      await expect(itemsUnder(customer, 'COLLECTED ITEM')).toHaveText([/Sofa/]);
      await expect(itemsUnder(customer, 'REJECTED ITEM')).toHaveText([/Lamp/]);
      // The anchors accept the whole label only, so a longer one that begins with the same word
      // doesn't match.
      await customer.tap(/^Confirm$/);
      await customer.seePage(servicesPage);
      await customer.tap('CONFIRM & PAY $25.00');
      return payShownSum(customer, '4242');
    });

  await test.step('the driver closes the job at the drop-off with the customer’s PIN', async () => {
    await customer.seePage('tab_home');
    await customer.tap('JOB TIMELINE');
    await isTold('has confirmed picking up your items');
    await leavePickup(driver);
    await isTold('on the way to the drop-off location');
    await driver.page.context().setGeolocation({ latitude: 33.5093, longitude: -112.0563 });
    await arriveAtEnd(driver);
    // The rejected lamp must not turn up at the drop-off, hence a single row.
    await expect(top(driver).locator('tbody tr')).toHaveText([/Sofa/]);
    await isTold('has arrived at the drop-off location.');
    // The PIN exists for the test only on the customer's screen, so her timeline has to be open
    // when the driver closes the job.
    await closeWithPin(driver, (await top(customer).locator('.pin-code').innerText()).trim());
    await customer.seePage('job_timeline_consumer_page_v2_job_completed');
  });

  await chooseTip(customer, '15');
  const tip = await payShownSum(customer, '4242');
  // The text is matched as a part of what is shown, so a tip of 12.5 also finds "$12.50".
  await expect(customer.page.getByText(`SELECTED TIP 15% $${tip}`)).toBeVisible();
  await customer.page.getByRole('radio', { name: '5 of 5 stars' }).check();
  await customer.page.getByLabel('Comment').fill('Quick and careful');
  // The wait starts before the tap, or a quick answer could be missed. It is awaited further down,
  // where the answer gives both the driver's earnings and the job's events.
  const rated = customer.page.waitForResponse(/type=reviewSubmitted/);
  await customer.tap('DONE');
  await isTold('Review submitted!');
  await expect(top(customer).getByText('Quick and careful')).toBeVisible();

  await driver.tap('GO NEXT JOB');
  // One other job is left in the driver's list, and the next line makes sure it isn't the finished
  // one.
  await expect(top(driver).locator('driver-job-card')).toHaveCount(1);
  await expect(jobCard(driver, uuid)).toHaveCount(0);

  await test.step('both find it first in their history, with the other’s face', async () => {
    const faceIn = async (phone: Phone, words: string, other: string) => {
      await phone.back();
      await phone.tap('History');
      if (phone === driver) await phone.tap(/^Jobs$/i);
      const row = historyRows(phone).first();
      // A row shows the first six characters of the uuid in capitals: "3f9a1c7e-…" is found as
      // "#3F9A1C".
      await expect(row).toContainText(`#${uuid.slice(0, 6).toUpperCase()}`);
      await expect(row).toContainText(words);
      await row.click();
      await expect(top(phone).locator('.party')).toContainText(other);
      return top(phone).locator('.party .picture').getAttribute('src');
    };
    const earned: number = (await (await rated).json()).data.earnings;
    // The customer's row holds the job and the services without the tip, while the driver's holds
    // the earnings that the back end reported.
    const [his, hers] = await Promise.all([
      faceIn(customer, `$${(price + services).toFixed(2)}`, 'Dan Whitaker'),
      faceIn(driver, `$${earned.toFixed(2)}Unpaid`, 'Milo Varga'),
    ]);
    // Each phone shows the other person's picture, so equal sources would mean that one of them
    // shows the wrong face.
    expect(his).not.toBe(hers);
  });

  await Promise.all([customer.rest(), driver.rest()]);
  expect(await charges(backEnd)).toEqual([
    { jobUuid: uuid, purpose: 'job', amount: price },
    { jobUuid: uuid, purpose: 'addons', amount: services },
    { jobUuid: uuid, purpose: 'tip', amount: tip },
  ]);
  // Counts the requests themselves, so a payment sent twice is noticed even if it was charged
  // once.
  expect(await backEnd.calls('transactions')).toHaveLength(3);
  const history: JobEvent[] = (await (await rated).json()).data.jobEvents;
  const names = history.map(({ name }) => name);
  // The driver's phone sees that the services are paid, and goes on, while the customer's still tells of it.
  const paidAt = names.indexOf('addonsPaid');
  // Index 9 is right after itemsConfirmedFromConsumer, and 10 is after driverItemsCollected. A
  // missing event gives -1 and fails here.
  expect([9, 10]).toContain(paidAt);
  // Without the one event whose place may vary, the rest must match in full and in order. The two
  // messages are the question about the gate and its answer.
  expect(names.toSpliced(paidAt, 1)).toEqual([
    'jobPosted',
    'driverAssigned',
    'driverStartedJob',
    'message',
    'message',
    'driverArrivedAtStartpoint',
    'addonsAdded',
    'itemsConfirmationFromDriver',
    'itemsConfirmedFromConsumer',
    'driverItemsCollected',
    'driverInTransit',
    'driverArrivedAtEndpoint',
    'jobCompleted',
    'driverTips',
    'reviewSubmitted',
  ]);
  // The history would not show a driver's step that was sent twice.
  const posted = await postedSteps(backEnd);
  // A set drops repeats and keeps the order, so a step posted twice makes the left side longer.
  expect(posted).toEqual([...new Set(posted)]);
});
