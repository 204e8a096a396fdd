/*
 * Opens the chat page on a test screen with prepared HTTP answers and plays the server's part by
 * emitting socket and session events. `start` puts the parameters in place, opens the page and
 * returns helpers to send, to feed in frames and to read texts and read marks. Much of it is about
 * timing: answers are delayed with `after`, and `settle` moves on by a number of milliseconds, so
 * frames, loads and sends can overlap in a chosen order.
 */
import { type ChatParams, utcText } from '@core/models';
import { ChatService } from '@core/services/chats/chat.service';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { SessionService } from '@core/services/session/session.service';
import { AppService } from '@core/services/ui/app.service';
import { Lifecycle } from '@platform/lifecycle';
import { wait } from '@platform/time';
import { openScreen, type ScreenOptions } from '@testing/open-screen';
import { dateToLocal } from '../chat-message';
import { conversationsOf } from './conversations';
import { HChatComponent } from './h-chat.component';

/**
 * The signed-in user is `me` throughout; `dan` is the driver who gets the answers at first.
 */
const consumer: ChatParams = { jobUuid: 'j', typeAppChat: 'consumer', receiverUserUuid: 'dan' };
/**
 * `second` is put behind a fixed 0, so it has to be a single digit. It sets the order:
 * `message('b', 1)` was written at 10:00:01, one second after `message('a')`.
 */
const message = (body: string, second = 0, from = 'dan', chatId = 1) => ({
  body,
  chatId,
  isRead: false,
  sender: { uuid: from, name: from },
  receiver: { uuid: from === 'me' ? 'dan' : 'me' },
  created_at: `2020-01-01 10:00:0${second}`,
});
/**
 * Answers as the server does, by chat id, and fills chat 1 alone; the other tabs stay empty.
 */
const chat = (...messages: object[]) => ({ json: { 1: { chatId: 1, messages } } });
/**
 * Gives a function and not a promise, so the delay starts with each request and not when the test
 * is set up.
 */
const after = (ms: number, answer: object) => () => wait(ms).then(() => answer);

async function start(answers: ScreenOptions['answers'], params: ChatParams | null = consumer) {
  const steps: string[] = [];
  const screen = await openScreen(HChatComponent, {
    answers,
    // The component reads `params` while its fields are initialised, so they must be there before
    // it is created. The subscription is as early, or `openChat` could be missed.
    before: ({ get }) => {
      get(ChatService).params = params;
      get(AppService).envEndItemRobot.subscribe(({ type }) => steps.push(type));
    },
  });
  const socket = screen.get(WebSocketService);
  const field = () => screen.element.querySelector('input')!;
  return {
    ...screen,
    steps,
    socket,
    field,
    texts: () => [...screen.element.querySelectorAll('article p')].map((p) => p.textContent),
    // The bodies of the read marks sent so far, oldest first; the tests count them to see when a
    // chat was marked.
    marks: () => screen.http.to('mark-is-read').map(({ body }) => JSON.parse(body as string)),
    // A new message as the socket reports it. With another `jobUuid` it belongs to a different job
    // and must be ignored.
    frame(payload: object, jobUuid = 'j') {
      socket.envJobEventMessage.emit({ jobUuid, jobEvent: { payload } });
      return screen.settle();
    },
    // The component learns the text from the `input` event, not from the field's value, so the
    // event is fired by hand and settled before the tap.
    async send(text: string) {
      field().value = text;
      field().dispatchEvent(new Event('input'));
      await screen.settle();
      await screen.tap('Send');
    },
  };
}

type Screen = Awaited<ReturnType<typeof start>>;

// Each row ends with the expected tabs. An empty consumer job has no driver yet, so tab 1 is
// disabled; with status 7 it is not, but it has no receiver and is read only. Status 6 takes the
// receiver away from `dan`, while a helper keeps his at status 5. Among the helpers `me` is passed
// over, which leaves `helen`, or a disabled tab when there is nobody else.
describe('the job chat', () => {
  const helpers = ['me', 'helen'].map((uuid) => ({ uuid, name: uuid }));
  it.each<[ChatParams['typeAppChat'], Partial<ChatParams>, string]>([
    ['consumer', { receiverUserUuid: 'dan' }, '1 dan, 2 support'],
    ['consumer', { receiverUserUuid: 'support' }, '1 disabled, 2 support'],
    ['consumer', {}, '1 disabled, 2 support'],
    ['consumer', { jobStatus: 7 }, '1 read only, 2 support'],
    ['consumer', { receiverUserUuid: 'dan', jobStatus: 6 }, '1 read only, 2 support'],
    ['driver', { receiverUserUuid: 'sara', receiverHelpers: helpers }, '1 sara, 5 helen, 3 support'],
    ['driver', { receiverUserUuid: 'sara', receiverHelpers: [helpers[0]] }, '1 sara, 5 disabled, 3 support'],
    ['driver', { jobStatus: 5 }, '1 read only, 5 disabled, 3 support'],
    ['helper', { receiverUserUuid: 'dan', jobStatus: 5 }, '5 dan, 4 support'],
  ])('gives a %s with %j the tabs %s', (typeAppChat, more, expected) => {
    const tabs = conversationsOf({ jobUuid: 'j', typeAppChat, ...more }, 'me').map(
      (tab) => `${tab.chatId} ${tab.isDisabled ? 'disabled' : (tab.receiverUuid ?? 'read only')}`,
    );
    expect(tabs.join(', ')).toBe(expected);
  });

  // The helper tab is usable here, yet the last tab is chosen and not the next one when the first
  // is disabled.
  it('starts a driver on support when the job has a helper but no customer', async () => {
    const params = { jobUuid: 'j', receiverUserUuid: 'support', receiverHelpers: helpers };
    const { element } = await start({ messages: chat() }, { ...params, typeAppChat: 'driver' });
    expect(element.querySelector('[aria-selected=true]')!.textContent).toContain('Support');
  });

  // Hours are cut off, not rounded: 1499 minutes are 24 full hours and show the time alone, 1500
  // are 25 and add the date.
  it('shows the date from 25 full hours on', () => {
    const ago = (minutes: number) => dateToLocal(new Date(Date.now() - minutes * 60000));
    expect(ago(25 * 60 - 1)).toMatch(/^\d+:\d\d [ap]m$/);
    expect(ago(25 * 60)).toMatch(/^\d+ \w{3}, \d+:\d\d [ap]m$/);
  });

  // `b` and `d` arrive while the first load is under way, and its answer brings `b` again. Nothing
  // is marked as read until that load is in. Afterwards `c` comes a second time, and a message of
  // another job and one of the user's own from elsewhere are both left out of the thread.
  it('shows each message once and in order, however frames and answer meet', async () => {
    const [a, b, c, d] = ['a', 'b', 'c', 'd'].map((body, second) => message(body, second));
    const { element, frame, settle, texts, marks } = await start({ messages: after(100, chat(a, b, c)) });
    expect(element.textContent).not.toContain('Chat with');
    await frame(b);
    await frame(d);
    expect(marks()).toEqual([]);
    await settle(100);
    await frame(c);
    await frame(message('of another job', 5), 'other');
    await frame(message('from my other phone', 6, 'me'));
    expect(texts()).toEqual(['a', 'b', 'c', 'd']);
  });

  // `ahead` is dated five seconds into the future, so a mark by this clock alone would miss it.
  // While the page is covered or the app suspended, no mark goes out. After `resumed` the mark
  // waits for the load of 100 ms: at 50 ms there is still one, at 100 ms the second.
  it('marks read only what can be seen, up to the newest message', async () => {
    const { get, http, frame, cover, uncover, settle, marks, texts } = await start({ messages: chat() });
    const ahead = { ...message('ahead'), created_at: utcText(new Date(Date.now() + 5000)) };
    await cover();
    await frame(ahead);
    expect(marks()).toEqual([]);
    await uncover();
    expect(marks()).toEqual([{ chatId: 1, readUntil: ahead.created_at }]);

    get(Lifecycle).suspended.next();
    await frame(message('locked', 2));
    http.answers = { messages: after(100, chat(message('missed', 1), message('locked', 2), ahead)) };
    get(Lifecycle).resumed.next();
    await settle(50);
    expect(marks()).toHaveLength(1);
    await settle(50);
    expect([marks().length, texts()]).toEqual([2, ['missed', 'locked', 'ahead']]);
  });

  // The second tap falls into the running send and is dropped. The tab then changes before the
  // answer comes, so the message has to land in chat 1 and not in the open one. That answer still
  // says `isRead: false`, but the notice came earlier and its tick must survive.
  it('puts a slow message where it was written, and keeps a tick that overtook it', async () => {
    const mine = message('Hi', 1, 'me');
    const screen = await start({ messages: chat(), 'message/job/j': after(100, { json: mine }) });
    await screen.send('Hi');
    await screen.tap('Send');
    await screen.tap('Support');
    screen.http.answers['messages'] = chat({ ...mine, isRead: true });
    screen.socket.envJobEventMessageSeen.emit({ jobUuid: 'j', chatId: 1 });
    await screen.settle(100);
    expect([screen.texts(), screen.field().value]).toEqual([[], '']);
    await screen.tap('driver');
    expect(screen.texts()).toEqual(['Hi']);
    expect(screen.element.querySelector('article .fas')!.getAttribute('aria-label')).toBe('Read');
    const sent = screen.http.to('message/job/j').map(({ body }) => JSON.parse(body as string));
    expect(sent).toEqual([{ message: 'Hi', chatId: 1, receiverUuid: 'dan' }]);
  });

  // The loaded message `a` makes the first tab usable even where it began disabled, but does not
  // select it. The frame from `hank` then makes the page read the job, which decides who gets an
  // answer. With no driver, or with status 6, the input field is gone and nothing is sent.
  it.each([
    ['the one who has taken over', 'dan', { driverUuid: 'hank', status: { id: 4 } }, ['hank']],
    ['the first one', 'support', { driverUuid: 'hank', status: { id: 4 } }, ['hank']],
    ['nobody while the job has none', 'support', { status: { id: 2 } }, []],
    ['nobody once the job is over', 'dan', { driverUuid: 'hank', status: { id: 6 } }, []],
  ])('answers a driver who was not there before as %s', async (_, receiverUserUuid, job, receivers) => {
    const screen = await start(
      { messages: chat(message('a', 1, 'dan')), 'timeline/j': { json: { uuid: 'j', ...job } } },
      { ...consumer, receiverUserUuid },
    );
    const tab = screen.element.querySelector<HTMLElement>('[role=tab]')!;
    const isSelected = () => tab.getAttribute('aria-selected') === 'true';
    await screen.frame(message('b', 2, 'hank'));
    expect(isSelected()).toBe(receiverUserUuid === 'dan');
    tab.click();
    await screen.settle();
    if (screen.field()) await screen.send('Hi');
    const sent = screen.http.to('message/job/j').map(({ body }) => JSON.parse(body as string).receiverUuid);
    expect([screen.texts().slice(0, 2), sent]).toEqual([['a', 'b'], receivers]);
  });

  // The thread holds nothing from `hank`, so only reading the job again can reveal him. The 1000
  // ms cover the second read that follows such news.
  it.each([
    ['the news of him', ({ get }: Screen) => get(SessionService).envDriverAssigned.emit({ jobUuid: 'j' })],
    ['a cut that may have lost them', ({ socket }: Screen) => socket.envReopened.emit()],
  ])('writes first to a driver who has taken over, after %s', async (_, happen) => {
    const job = { uuid: 'j', driverUuid: 'hank', status: { id: 4 } };
    const screen = await start({ messages: chat(message('a')), 'timeline/j': { json: job } });
    happen(screen);
    await screen.settle(1000);
    await screen.send('Gate code 4711');
    expect(screen.http.to('message/job/j').map(({ body }) => JSON.parse(body as string).receiverUuid)).toEqual([
      'hank',
    ]);
  });

  // The message must not go to `dan` while the job is being read. News starts one read at once and
  // another after a second; at 3000 ms each they fit into the 6000 ms even if the second has to
  // wait for the first.
  it('holds a message until it is known who drives the job', async () => {
    const sent = () => screen.http.to('message/job/j').map(({ body }) => JSON.parse(body as string).receiverUuid);
    const job = { uuid: 'j', driverUuid: 'hank', status: { id: 4 } };
    const screen = await start({ messages: chat(message('a')), 'timeline/j': after(3000, { json: job }) });
    screen.get(SessionService).envDriverAssigned.emit({ jobUuid: 'j' });
    await screen.send('Gate code 4711');
    expect(sent()).toEqual([]);
    await screen.settle(6000);
    expect([sent(), screen.field().value]).toEqual([['hank'], '']);
  });

  // The first read still names `dan`. The message is written at 500 ms, the job changes, and the
  // read at 1000 ms finds `hank`. A closed chat no longer refreshes itself, so there the send has
  // to fetch the job on its own.
  it.each([
    ['', async () => {}],
    [', though the chat is closed at once', (screen: Screen) => screen.pressBack()],
  ])('writes to the new driver, whose name the job learns after the news%s', async (_, then) => {
    const screen = await start({
      messages: chat(message('a')),
      'timeline/j': { json: { uuid: 'j', driverUuid: 'dan' } },
    });
    screen.get(SessionService).envDriverAssigned.emit({ jobUuid: 'j' });
    await screen.settle(500);
    await screen.send('Gate code 4711');
    await then(screen);
    screen.http.answers['timeline/j'] = { json: { uuid: 'j', driverUuid: 'hank', status: { id: 4 } } };
    await screen.settle(500);
    expect(screen.http.to('message/job/j').map(({ body }) => JSON.parse(body as string).receiverUuid)).toEqual([
      'hank',
    ]);
  });

  // The job names `me` as its driver. If a driver's chat followed that name, he would be writing
  // to himself, so the news must leave `sara` as the receiver.
  it('lets a driver write to the customer when the job is given to him anew, though he closes the chat', async () => {
    const screen = await start(
      { messages: chat(), 'timeline/j': { json: { uuid: 'j', driverUuid: 'me', status: { id: 4 } } } },
      { jobUuid: 'j', typeAppChat: 'driver', receiverUserUuid: 'sara' },
    );
    screen.get(SessionService).envDriverAssigned.emit({ jobUuid: 'j' });
    await screen.send('Nearly there');
    await screen.pressBack();
    await screen.settle(2000);
    const [{ body }] = screen.http.to('message/job/j');
    expect(JSON.parse(body as string).receiverUuid).toBe('sara');
  });

  // Status 5 would make a newly opened chat read only. Here the job still names the receiver the
  // chat already has, so nothing changes.
  it('stays open for the same driver when the job is over', async () => {
    const job = { uuid: 'j', driverUuid: 'dan', status: { id: 5 } };
    const { socket, settle, field } = await start({ messages: chat(), 'timeline/j': { json: job } });
    socket.envReopened.emit();
    await settle();
    expect(field()).not.toBeNull();
  });

  // A 504 leaves open whether the message was stored. The load that follows shows it in the
  // thread, so the second tap clears the field without another request.
  it('sends at once while it still loads, and then, too, only once', async () => {
    const sent = () => screen.http.to('message/job/j').length;
    const screen = await start({ messages: after(5000, chat()), 'message/job/j': after(6000, { status: 504 }) });
    await screen.send('Hi');
    expect(sent()).toBe(1);
    await screen.settle(6000);
    screen.http.answers = { messages: chat(message('Hi', 1, 'me')) };
    await screen.tap('Send');
    expect([sent(), screen.texts(), screen.field().value]).toEqual([1, ['Hi'], '']);
  });

  // The old `Hi` from 2020 must not pass for the one just written; only the copy dated now counts.
  // In the second case the tap comes at 2000 ms, when the first load is still on its way, and the
  // sender has to wait for it before it decides.
  it.each([
    ['before the send fails', 2000, 6000],
    ['after the send has failed', 6000, 2000],
  ])('sends only once when the first load brings the message, %s', async (_, loaded, failed) => {
    const stored = chat(message('Hi', 0, 'me'), { ...message('Hi', 1, 'me'), created_at: utcText(new Date()) });
    const screen = await start({ messages: after(loaded, stored), 'message/job/j': after(failed, { status: 504 }) });
    await screen.send('Hi');
    await screen.settle(failed);
    await screen.tap('Send');
    await screen.settle(15_000);
    expect([screen.http.to('message/job/j').length, screen.texts(), screen.field().value]).toEqual([
      1,
      ['Hi', 'Hi'],
      '',
    ]);
  });

  // With no stored message to append, the text can only appear through another load.
  it('loads again after a send that is accepted without a body', async () => {
    const { http, send, texts, field } = await start({ messages: chat() });
    http.answers = { messages: chat(message('Hi', 1, 'me')) };
    await send('Hi');
    expect([texts(), field().value]).toEqual([['Hi'], '']);
  });

  // With nothing written, a first load that fails closes the chat, here while another page lies on
  // top. That page must stay in front, and `openChat` is still reported once.
  it.each([{}, { status: 422, json: { message: 'No' } }])(
    'closes only itself after a first load of %j',
    async (answer) => {
      const { get, cover, uncover, settle, isOpen, steps } = await start({ messages: after(100, answer) });
      await cover();
      await settle(100);
      expect([get(AppService).getCurentPatch(), steps]).toEqual(['/cover', ['openChat']]);
      await uncover();
      expect([isOpen(), get(ChatService).isChatOpen]).toEqual([false, false]);
    },
  );

  // A 503 says nothing about the chat itself, so with a text in the field the page stays and a
  // later load fills it.
  it('keeps what is being written when the first load fails, and brings the messages later', async () => {
    const { http, field, settle, isOpen, texts } = await start({ messages: after(100, { status: 503 }) });
    field().value = 'Gate code';
    field().dispatchEvent(new Event('input'));
    await settle(100);
    expect(isOpen()).toBe(true);
    http.answers = { messages: chat(message('a')) };
    await settle(2000);
    expect([texts(), field().value]).toEqual([['a'], 'Gate code']);
  });

  // A 422 is a refusal, which another try won't change, so here even a written text doesn't keep
  // the page open.
  it('closes over what is being written when the first load is refused', async () => {
    const { field, settle, isOpen } = await start({ messages: after(100, { status: 422, json: { message: 'No' } }) });
    field().value = 'Gate code';
    field().dispatchEvent(new Event('input'));
    await settle(100);
    expect(isOpen()).toBe(false);
  });

  // Closing on failure is for the first load; after that the messages on screen are kept.
  it('stays when a later load fails', async () => {
    const { http, socket, settle, isOpen, texts } = await start({ messages: chat(message('a')) });
    http.answers = { messages: { status: 500 } };
    socket.envReopened.emit();
    await settle();
    expect([isOpen(), texts()]).toEqual([true, ['a']]);
  });

  // Whoever waits for `openChat` gets it even when there is nothing to open.
  it('without parameters asks nothing, answers the script and can be closed', async () => {
    const { http, field, steps, pressBack, isOpen } = await start({}, null);
    expect([http.to('messages'), field(), steps]).toEqual([[], null, ['openChat']]);
    await pressBack();
    expect(isOpen()).toBe(false);
  });
});
