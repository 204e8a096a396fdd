/*
 * Runs the chat button inside a small host page against faked HTTP answers that take time, to
 * check its unread count while jobs change, requests fail and the page is covered. `start` returns
 * helpers that read the button's label, count the message requests, send a live event and switch
 * the job. The exact waits matter: they place each check before or after a pending answer.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { JobService } from '@core/services/jobs/job.service';
import { MessagesService } from '@core/services/chats/messages.service';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { wait } from '@platform/time';
import { toastTexts } from '@testing/fakes';
import { openScreen } from '@testing/open-screen';
import { HBtnChatComponent } from './h-btn-chat.component';

@Component({
  template: '<h-btn-chat [jobUuid]="uuid" (envOnTap)="taps = taps + 1" />',
  imports: [HBtnChatComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
class JobPage {
  uuid: string | null = null;
  taps = 0;
}

const message = (uuid: string, isRead?: boolean) => ({ isRead, receiver: { uuid } });
const unread = message('me', false);
/**
 * Gives 3 for the user "me": two in chat 1 and one in chat 2. A read message, one without
 * `isRead`, one for somebody else and one without a receiver don't count.
 */
const chats = {
  1: { messages: [unread, unread, message('me', true), message('me')] },
  2: { messages: [unread, message('other', false), { isRead: false, receiver: null }] },
};
/**
 * Returns a function, so the delay starts with the request and not when the answers are set up.
 */
const after = (ms: number, json: object) => () => wait(ms).then(() => ({ json }));

async function start() {
  const screen = await openScreen(JobPage, {
    answers: {
      'a/messages': after(100, chats),
      'b/messages': after(100, { 1: { messages: [unread] } }),
      'mark-is-read': after(1000, {}),
    },
  });
  return {
    ...screen,
    name: () => screen.element.querySelector('button')!.getAttribute('aria-label'),
    asked: () => screen.http.to('/messages').length,
    frame: () => screen.get(WebSocketService).envJobEventMessage.emit({}),
    setJob: (uuid: string | null) => {
      screen.page.uuid = uuid;
      return screen.settle();
    },
  };
}

describe('h-btn-chat', () => {
  it("counts what the user hasn't read, and keeps the count when asking fails", async () => {
    const { page, http, name, asked, frame, setJob, settle, tap } = await start();
    // Without a job there is nothing to ask for, hence no request.
    expect([name(), asked()]).toEqual(['Chat', 0]);
    await setJob('a');
    await settle(100);
    http.answers = { messages: { status: 422, json: { message: 'No' } } };
    frame();
    await settle();
    await tap('Chat, 3 unread');
    // Two requests were made, the second of which failed: the old count of 3 stays and no toast
    // appears.
    expect([page.taps, asked(), toastTexts()]).toEqual([1, 2, []]);
  });

  it("never shows another job's count", async () => {
    const { name, frame, setJob, settle } = await start();
    await setJob('a');
    await settle(100);
    frame();
    await settle();
    await setJob('b');
    await settle(150);
    // By now the second answer for job a has had time to arrive. It must not show, because `write`
    // drops a count whose uuid is no longer the current one.
    expect(name()).toBe('Chat');
    await settle(100);
    expect(name()).toBe('Chat, 1 unread');
    await setJob(null);
    expect(name()).toBe('Chat');
  });

  it('neither asks nor writes while covered, and counts on every return, after the read mark', async () => {
    const { get, name, asked, frame, setJob, settle, cover, uncover } = await start();
    await setJob('a');
    await settle();
    await cover();
    frame();
    await settle(100);
    // The one request went out before the page was covered. Its answer came while covered and was
    // not written, and the live event asked for nothing.
    expect([asked(), get(JobService).lngNoReadMess]).toEqual([1, 0]);
    await uncover();
    await settle(100);
    expect([asked(), name()]).toEqual([2, 'Chat, 3 unread']);

    await cover();
    // Marking as read takes 1000 ms and isn't awaited here. The count on return waits for it:
    // after 900 ms there are still 2 requests, after 1200 ms there are 3.
    void get(MessagesService).messagesAreRead('a', { chatId: 1, readUntil: '' });
    await uncover();
    await settle(900);
    expect(asked()).toBe(2);
    await settle(300);
    expect(asked()).toBe(3);
  });
});
