/*
 * Drives the route chat page and the chat button of a stop through a fake HTTP layer and emitted
 * socket frames. A helper opens the page with a kept list already in the messages service, answers
 * loads with a delay, and returns functions that read the visible conversation, type and send. The
 * tests then act before, during or after a load to check what shows, which chats are marked as
 * read and how often a message is posted.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { RouteLoad } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { MessagesService, type PyloChat } from '@core/services/chats/messages.service';
import { WebSocketService } from '@core/services/live/web-socket.service';
import type { Query } from '@platform/page-stack';
import { wait } from '@platform/time';
import { openScreen } from '@testing/open-screen';
import { PyloBtnChatComponent } from '../../routes-edition/pylo-btn-chat/pylo-btn-chat.component';
import { PyloChatComponent } from './pylo-chat.component';

/**
 * Three kinds of stop by index: 0 has an order with a customer, 1 has stock alone, and 2 has an
 * order id without the order itself.
 */
const load = RouteLoad.of({
  way_points: [{ orderId: 7, quillet_order: { id: 7, customerId: 70 } }, { stock: { id: 1 } }, { orderId: 8 }],
});
const said = (message: string, position = 'support') => ({ message, isRead: false, sender: { position } });
/**
 * The type follows from the order: without one the chat is with support. The id is `unknown` so
 * that a test can pass '7' as well as 7.
 */
const chat = (id: number, orderId: unknown, ...messages: object[]) =>
  ({ id, type: orderId ? 'customer-driver' : 'support-driver', order: { id: orderId }, messages }) as PyloChat;
/**
 * Answers after 100 ms, so a test can act while a load is under way, and settle(100) lets one load
 * finish.
 */
const list =
  (...chats: PyloChat[]) =>
  () =>
    wait(100).then(() => ({ json: chats }));

/**
 * `kept` must be in the service before the page is made, because ngOnInit shows it ahead of the
 * first load. Requests other than GET get an empty answer.
 */
async function start(query: Query, kept: PyloChat[], ...loaded: PyloChat[]) {
  const screen = await openScreen(PyloChatComponent, {
    query,
    answers: { chats: (request) => (request.method === 'GET' ? list(...loaded)() : {}) },
    before: ({ get }) => {
      get(JobService).pylo_loads = [load];
      get(MessagesService).pyloChatMessages = kept;
    },
  });
  // Looked up anew on each call, so the helpers below follow a change of tab.
  const shown = () => screen.element.querySelector('.conversations > :not(.hide)')!;
  return {
    ...screen,
    field: () => shown().querySelector('input')!,
    texts: () => [...shown().querySelectorAll('p')].map((p) => p.textContent),
    // The chat id is the last but one part of the address, before mark-as-read.
    marked: () => screen.http.to('mark-as-read').map(({ url }) => url.split('/').at(-2)),
    frame(chatId: number, message: string) {
      screen.get(WebSocketService).envPyloMessage.emit({ payload: { chatId, ...said(message) } });
      return screen.settle();
    },
    async send(text: string) {
      const field = shown().querySelector('input')!;
      field.value = text;
      field.dispatchEvent(new Event('input'));
      await screen.settle();
      shown().querySelector('button')!.click();
      await screen.settle();
    },
  };
}

/**
 * One key is a number and the other a string: findStop parses both.
 */
const atStop = { loadKey: 0, wpKey: '0' };

describe('the route chat', () => {
  // Keys that lead to no stop, such as -1 or null, which parses to NaN, leave the order null and
  // support as receiver. Stop 2 still passes on its order 8, though it has no customer to write
  // to.
  it.each([
    [atStop, 70, 7],
    [{ loadKey: 0, wpKey: 1 }, -1, null],
    [{ loadKey: 0, wpKey: 2 }, -1, 8],
    [{ loadKey: 0, wpKey: -1 }, -1, null],
    [{ loadKey: null, wpKey: null }, -1, null],
  ])('opened with %j writes to %d about order %s', async (query, receiverId, orderId) => {
    const { http, send, button, settle } = await start(query, [chat(1, null)]);
    await send('Hi');
    const [sent] = http.sent.filter(({ method }) => method === 'POST');
    expect(JSON.parse(sent.body as string)).toEqual({ message: 'Hi', receiverId, orderId });
    expect(button('customer').disabled).toBe(receiverId === -1);
    // The sent message was added during the first load, so loadChats asks a second time: two
    // answers of 100 ms.
    await settle(200);
  });

  it('shows the kept list at once, and marks read only what it has loaded and shown', async () => {
    const old = chat(2, '7', said('old'));
    // Chats 1 and 2 are expected to be marked. Chat 3 belongs to order 9, and chat 4 is a second
    // support chat.
    const loaded = [chat(1, null), chat(2, 7, said('old'), said('new')), chat(3, 9, said('other')), chat(4, null)];
    const { texts, marked, settle } = await start(atStop, [old], ...loaded);
    expect([texts(), marked()]).toEqual([['old'], []]);
    await settle(100);
    expect([texts(), marked().sort()]).toEqual([
      ['old', 'new'],
      ['1', '2'],
    ]);
  });

  it('shows a message once whose frame meets a load, and dots the hidden tab', async () => {
    const { http, frame, settle, tap, texts } = await start(atStop, [chat(1, null)], chat(1, null));
    // The load sent on opening still brings the empty chat. The frame sets isOvertaken during it,
    // so loadChats asks again and gets both messages from here, 200 ms after the start.
    http.answers = { chats: list(chat(1, null, said('early'), said('late'))) };
    await frame(1, 'early');
    await tap('Support, unread messages');
    await settle(100);
    expect(texts()).toEqual(['early']);
    await settle(100);
    // The second load has already brought these words, so the frame adds nothing and merely starts
    // another load.
    await frame(1, 'late');
    expect(texts()).toEqual(['early', 'late']);
    await settle(100);
    expect(texts()).toEqual(['early', 'late']);
  });

  it('keeps the words of a refused send, and the tab in which they were typed', async () => {
    // Without a kept list the page starts on Support. The first list would move it to the
    // customer's tab if typing hadn't settled the choice.
    const { http, send, settle, field, button } = await start(atStop, [], chat(1, null));
    http.answers = { chats: { status: 422, json: { message: 'No' } } };
    await send('Hi');
    await settle(100);
    expect([field().value, button('Support').classList.contains('active')]).toEqual(['Hi', true]);
  });

  it.each([
    ['has arrived', [said('Hi', 'driver')], 1],
    ['never arrived', [], 2],
  ])('sends a message again only if it %s', async (_, stored, sends) => {
    const { http, send, settle, field, texts } = await start(atStop, [chat(1, null)], chat(1, null));
    await settle(100);
    // The POST being answered is counted too, so the first one gets 504 and a second one 200.
    http.answers = {
      chats: ({ method }) =>
        method === 'GET' ? { json: [chat(2, 7, ...stored)] } : { status: posts().length > 1 ? 200 : 504 },
    };
    // Defined after the answers that use it, which works because they call it only when a request
    // comes in.
    const posts = () => http.to('auth-driver/chats').filter(({ method }) => method === 'POST');
    await send('Hi');
    await send('Hi');
    expect([posts().length, texts(), field().value]).toEqual([sends, ['Hi'], '']);
  });

  it('takes the same words of an earlier visit, which the kept list lacks, for no arrival', async () => {
    const stored = chat(2, 7, said('Hi', 'driver'));
    const { http, send, settle, field } = await start(atStop, [chat(2, 7)], stored);
    const posts = () => http.to('auth-driver/chats').filter(({ method }) => method === 'POST');
    http.answers = {
      chats: ({ method }) => (method === 'GET' ? list(stored)() : { status: posts().length > 1 ? 200 : 504 }),
    };
    // Goes out before the first load has answered. If the kept list counted as all that stood
    // there before, the stored Hi would pass for this one, and the second POST would be missing.
    await send('Hi');
    await settle(100);
    await send('Hi');
    await settle(100);
    expect([posts().length, field().value]).toEqual([2, '']);
  });

  it('closes at once on a silent line, and has read what came by a faster clock', async () => {
    const created_at = '2096-01-01 10:00:00';
    const { http, settle, tap, isOpen } = await start(atStop, [], chat(1, null, { ...said('Hello'), created_at }));
    // The mark's answer takes 20 seconds, yet the page must be closed right after the tap. The
    // last settle lets that answer come in.
    http.answers['mark-as-read'] = () => wait(20000).then(() => ({}));
    await settle(100);
    await tap('Close');
    expect(isOpen()).toBe(false);
    expect(http.to('mark-as-read').map(({ body }) => body)).toEqual([JSON.stringify({ readUntil: created_at })]);
    await settle(20000);
  });
});

@Component({
  template: '<pylo-btn-chat [wayPoint]="stop" />',
  imports: [PyloBtnChatComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
class StopPage {
  readonly stop = load.way_points![0];
}

describe('pylo-btn-chat', () => {
  it('counts what a tap would show, and asks only in view', async () => {
    const unread = said('a');
    // Adds up to 2: the support message in chat 1 and the one in chat 2 for order 7. The driver's
    // own message, the second support chat and order 9 don't count.
    const chats = [
      chat(1, null, unread, said('b', 'driver')),
      chat(4, null, unread),
      chat(2, 7, unread),
      chat(3, 9, unread),
    ];
    const { http, get, element, cover, uncover, settle } = await openScreen(StopPage, {
      answers: { chats: { json: chats } },
    });
    expect(element.querySelector('button')!.getAttribute('aria-label')).toBe('Chat, 2 unread');
    await cover();
    // A frame without payload still calls for a new count, but the covered button holds it back
    // until it is uncovered: one request, then two.
    get(WebSocketService).envPyloMessage.emit({});
    await settle();
    expect(http.to('chats')).toHaveLength(1);
    await uncover();
    expect(http.to('chats')).toHaveLength(2);
  });
});
