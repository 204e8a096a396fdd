/*
 * Chat journeys between customer, driver and support, with either two phones or one phone and a
 * driver played through the back end. They follow a message from the text field to the bubble and
 * the unread badge, and through lost answers, closed sockets, notifications and a change of
 * driver. What is typed but not sent belongs to its conversation, so many checks look at the field
 * after the chat was left and opened again.
 */
import { jobUuid, personUuid } from '../../backend/state.ts';
import { type BackEnd, expect, type Phone, test } from '../app.ts';
import { servicesPage } from '../steps/charging.ts';
import {
  askAndAnswer,
  bubbles,
  chatButton,
  closeChat,
  messageField,
  openChat,
  say,
  tapNotice,
} from '../steps/chatting.ts';
import { playDriver } from '../steps/play-driver.ts';

const shipper = { name: 'shipper', role: 'consumer' } as const;
const trucker = { name: 'trucker', role: 'driver' } as const;
const tab = (phone: Phone, name: string) => phone.page.getByRole('tab', { name, exact: true });

/** What phones have sent; a played driver names no receiver. */
async function sent(backEnd: BackEnd) {
  const bodies = (await backEnd.calls('message/job')).map(({ body }) => body as Record<string, string>);
  return bodies.filter(({ receiverUuid }) => receiverUuid);
}

/**
 * The role decides which of the two timeline pages is opened for the job.
 */
async function openTimeline(phone: Phone, who: typeof shipper | typeof trucker, job: string): Promise<void> {
  await phone.startAs(who);
  const path = who.role === 'driver' ? 'driver_driver_job_timeline_page' : 'job_timeline_consumer_page';
  await phone.goTo(`${path}/${jobUuid(job)}`);
  await phone.rest();
}

/** Taps the notification of a message, and waits until its conversation stands. */
async function followNotice(phone: Phone, { role }: typeof shipper | typeof trucker, job: string, chatId: string) {
  await tapNotice(phone, job, { role, chatId });
  // `count()` and `inApp` read the state once and don't wait, so the whole block is repeated. Each
  // round moves the page's clock on by a second, until a single chat is visible and the `algorutm`
  // list is empty.
  await expect(async () => {
    await phone.page.clock.runFor(1000);
    expect(await phone.page.locator('h-chat-component:visible').count()).toBe(1);
    expect(await phone.inApp((app) => app.get('RobotService').algorutm)).toEqual([]);
  }).toPass();
  await phone.rest();
}

test('driver and customer ask and answer, and no badge is left', async ({ phone, secondPhone }) => {
  const driver = await secondPhone();
  await Promise.all([openTimeline(phone, shipper, 'road-started'), openTimeline(driver, trucker, 'road-started')]);
  await askAndAnswer(driver, phone, 'Which gate?', 'The blue one.');
  for (const one of [phone, driver]) {
    await one.answered();
    // Asked for without a number, the button is the one without unread messages; other tests pass
    // 1 for a single unread one.
    await expect(chatButton(one)).toBeVisible();
  }
});

test('what support writes into another tab stays unread until it is looked at', async ({ phone, backEnd }) => {
  await openTimeline(phone, shipper, 'road-started');
  await openChat(phone);
  // For the customer, conversation 2 is the one with support. The driver's tab is open, so the
  // message may only mark the other tab.
  await backEnd.control('POST', 'message', { job: 'road-started', chatId: 2, message: 'All well?' });
  await expect(tab(phone, 'Support, unread messages')).toBeVisible();
  await closeChat(phone);
  await chatButton(phone, 1).click();
  await tab(phone, 'Support, unread messages').click();
  await expect(bubbles(phone)).toHaveText(['All well?']);
  // `tab` compares the exact name, so this passes only when the words about unread messages are
  // gone.
  await expect(tab(phone, 'Support')).toBeVisible();
  await closeChat(phone);
  await phone.rest();
  await expect(chatButton(phone)).toBeVisible();
});

test('a bad line loses nothing, and the back key leads to the step that came meanwhile', async ({ phone, backEnd }) => {
  const driver = await playDriver(backEnd, 'road-started', 'trucker');
  await openTimeline(phone, shipper, 'road-started');
  await openChat(phone);
  // The message is refused without being stored. Its text must stay in the field, because the next
  // tap on Send follows without typing it again.
  await backEnd.rule({ method: 'POST', path: '/message.job/', status: 422, body: { message: 'Not now' }, times: 1 });
  await messageField(phone).fill('Ring twice');
  await messageField(phone).press('Enter');
  await expect(phone.page.getByText('Not now')).toBeVisible();
  await phone.tap(/^Send$/);
  await expect(messageField(phone)).toHaveValue('');
  // The driver writes right after the sockets were closed, so his message has to arrive over a new
  // connection or a reload.
  await backEnd.control('POST', 'sockets/close');
  await driver.write('I will');
  await expect(bubbles(phone)).toHaveText(['Ring twice', 'I will']);

  // This time the message is stored and only the answer is lost. The second Send must notice that
  // and not post it again.
  await backEnd.rule({ method: 'POST', path: '/message.job/', after: true, status: 504, times: 1 });
  await messageField(phone).fill('I will');
  await phone.tap(/^Send$/);
  await phone.tap(/^ok$/);
  await phone.tap(/^Send$/);
  await expect(messageField(phone)).toHaveValue('');
  await expect(bubbles(phone)).toHaveText(['Ring twice', 'I will', 'I will']);
  expect((await sent(backEnd)).filter(({ message }) => message === 'I will')).toHaveLength(1);

  // The job moves on while the chat covers the timeline. After going back, the card must show the
  // new step, and then follow the next one while it is in view.
  await driver.next();
  await phone.back();
  await phone.seePage(`job_timeline_consumer_page/${jobUuid('road-started')}`);
  const card = phone.page.locator('.page:not([inert]) event-band');
  await expect(card).toContainText('has arrived at the pick-up location');
  await driver.next();
  await expect(card).toContainText('has confirmed picking up your items');
});

test('the chat follows the job from driver to driver, and keeps what was begun to the one before', async ({
  phone,
  backEnd,
}) => {
  await openTimeline(phone, shipper, 'offer-today');
  await openChat(phone);
  // Nobody has taken the job yet, so there is no driver to write to.
  await expect(tab(phone, 'driver')).toBeDisabled();
  const first = await playDriver(backEnd, 'offer-today', 'trucker');
  await first.take();
  await first.write('On my way');
  await tab(phone, 'driver, unread messages').click();
  await say(phone, 'Good');

  await messageField(phone).fill('Gate code 4711');
  // Without a driver the field disappears together with the begun text. The text returns when the
  // next driver has taken the job, and is sent to him.
  await backEnd.control('POST', 'job', { job: 'offer-today', do: 'unassign' });
  await expect(messageField(phone)).toBeHidden();
  const second = await playDriver(backEnd, 'offer-today', 'hauler');
  await second.take();
  await expect(messageField(phone)).toHaveValue('Gate code 4711');
  await phone.tap(/^Send$/);
  await expect(bubbles(phone).last()).toHaveText('Gate code 4711');
  const receivers = (await sent(backEnd)).map(({ receiverUuid }) => receiverUuid);
  // The order matters: "Good" went to the first driver, the gate code to the second.
  expect(receivers).toEqual([personUuid('trucker'), personUuid('hauler')]);
});

test('a chat under the extra services catches up with what was written in a second one', async ({ phone, backEnd }) => {
  const driver = await playDriver(backEnd, 'road-started', 'trucker');
  await driver.goOnTo('driverArrivedAtStartpoint');
  await openTimeline(phone, shipper, 'road-started');
  await openChat(phone);
  await messageField(phone).fill('Half a');
  // The new service brings its page over the open chat. The chat opened from there is a second one
  // for the same conversation.
  await driver.addService();
  await phone.seePage(servicesPage);
  await driver.write('It must be carried up');
  await chatButton(phone, 1).click();
  await say(phone, 'How much?');
  await phone.back();
  await phone.seePage(servicesPage);
  await phone.tap(/^Close$/);
  await expect(bubbles(phone)).toHaveText(['It must be carried up', 'How much?']);
  // The first chat still held "Half a". Sending from the second one ends the draft for both, so
  // the field is empty on return.
  await expect(messageField(phone)).toHaveValue('');
});

test('what is typed waits for the next chat of that conversation, until it has arrived', async ({ phone, backEnd }) => {
  await openTimeline(phone, shipper, 'road-started');
  await openChat(phone);
  await messageField(phone).fill('The gate code is');
  await followNotice(phone, shipper, 'road-started', '2');
  await expect(tab(phone, 'Support')).toHaveAttribute('aria-selected', 'true');
  // The draft was meant for the driver and may not show up in the conversation with support.
  await expect(messageField(phone)).toHaveValue('');
  await phone.tap('driver');
  await expect(messageField(phone)).toHaveValue('The gate code is');

  await messageField(phone).fill('4711');
  // In the first round the message never gets through, so the text is back when the chat is opened
  // again. In the second it is stored although the answer fails, so the field is empty. Together
  // they leave a single bubble.
  for (const after of [false, true]) {
    await backEnd.rule({ method: 'POST', path: '/message.job/', after, status: 504, times: 1 });
    await phone.tap(/^Send$/);
    await phone.tap(/^ok$/);
    await closeChat(phone);
    await openChat(phone);
    await expect(messageField(phone)).toHaveValue(after ? '' : '4711');
  }
  await expect(bubbles(phone)).toHaveText(['4711']);
});

// Each row becomes a test of its own. The ids depend on the role and on the job: support is
// conversation 3 for the trucker here, and 1 or 2 for the shipper.
for (const [who, job, chatId, selected] of [
  [trucker, 'road-assigned', '3', 'Support'],
  [trucker, 'road-items', '5', 'customer'],
  [shipper, 'offer-today', '1', 'Support'],
  [shipper, 'road-items', '2', 'Support'],
] as const) {
  test(`a notification for conversation ${chatId} of ${job} takes ${who.name} to "${selected}"`, async ({ phone }) => {
    await phone.startAs(who);
    await followNotice(phone, who, job, chatId);
    await expect(phone.page.getByRole('tab', { selected: true })).toHaveText(selected);
  });
}

test('outside text shows as typed, and the newest message stays in view', async ({ phone, backEnd }) => {
  const driver = await playDriver(backEnd, 'long-chat', 'trucker');
  await phone.page.setViewportSize({ width: 360, height: 640 });
  await openTimeline(phone, shipper, 'long-chat');
  await openChat(phone);
  // The index counts from zero, so this is the 200th bubble. The chat must open at the end of a
  // long history and not at its start.
  await expect(bubbles(phone).nth(199)).toBeInViewport();
  // The first text would become an element if it were inserted as HTML. The second is one word of
  // 300 letters, which must wrap instead of widening the page.
  for (const text of ['<img src=x onerror=alert(1)>', 'w'.repeat(300)]) {
    // Scrolls away from the end first. Otherwise the new message would be in view without the list
    // having moved.
    await bubbles(phone).first().scrollIntoViewIfNeeded();
    await driver.write(text);
    await expect(bubbles(phone).last()).toHaveText(text);
    await expect(bubbles(phone).last()).toBeInViewport();
  }
  await bubbles(phone).first().scrollIntoViewIfNeeded();
  // The height shrinks from 640 to 360 while the list is scrolled to its top. The newest message
  // and the whole field must come back into view.
  await phone.page.setViewportSize({ width: 360, height: 360 });
  await expect(bubbles(phone).last()).toBeInViewport();
  await expect(messageField(phone)).toBeInViewport({ ratio: 1 });
  // A difference of zero means that nothing sticks out sideways, not even the long word.
  expect(await phone.page.getByRole('main').evaluate((main) => main.scrollWidth - main.clientWidth)).toBe(0);
});

test('a route driver writes to a customer for the first time and gets the answer', async ({ phone, backEnd }) => {
  await phone.startAs({ name: 'route-chat', role: 'driver' });
  await phone.goTo('pylo-chat?loadKey=0&wpKey=2');
  await expect(tab(phone, 'customer')).toHaveAttribute('aria-selected', 'true');
  await messageField(phone).fill('I am at');
  await phone.tap('Support');
  await expect(messageField(phone)).toHaveValue('');
  await phone.tap('customer');
  await expect(messageField(phone)).toHaveValue('I am at');
  await say(phone, 'I am at the door');
  // Written first, so that it has had its chance to appear wrongly by the time "Coming" arrives.
  // Only the message of stop 2 belongs to this chat.
  await backEnd.control('POST', 'message', { driver: 'route-chat', stop: 1, message: 'From another stop' });
  await backEnd.control('POST', 'message', { driver: 'route-chat', stop: 2, message: 'Coming' });
  // Leaves out bubbles with "Thank you" and compares the rest in order and in number, so a message
  // from the other stop would fail the check.
  await expect(bubbles(phone).filter({ hasNotText: 'Thank you' })).toHaveText(['I am at the door', 'Coming']);
  await expect(phone.page.getByRole('log')).toContainText('Omar Haddad, ');
  await closeChat(phone);
});
