/*
 * Checks how a message is kept from going out twice after its answer was lost. The first group
 * feeds hasOwnMessageSince plain lists from before and after; the second runs MessageSender with a
 * fake back end, and with two senders that share one draft.
 */
import { hasOwnMessageSince, MessageSender, type TimedMessage } from './message-sender';

const own = (body: string, sentAt: number): TimedMessage => ({ body, sentAt, isOwn: true });
const other = (body: string, sentAt: number): TimedMessage => ({ body, sentAt, isOwn: false });

describe('a message whose answer was lost', () => {
  const before = [own('OK', 1000), other('Here?', 5000)];

  // The newest time before is 5000, so the own OK at 1000 is too old to count on either side. An
  // OK at 5000 passes because equal times are accepted, which gives 1 > 0; one at 500 gives 0 > 0.
  it.each([
    ['is there', [...before, own('OK', 6000)], true],
    ['is there since the second of the newest one', [...before, own('OK', 5000)], true],
    ['is there without the blank that a keyboard adds', [...before, own(' OK', 6000)], true],
    ["isn't there", before, false],
    ["isn't the other side's", [...before, other('OK', 6000)], false],
    ["isn't an older one that a load brings", [own('OK', 500), ...before], false],
  ])('%s', (_, now, expected) => {
    expect(hasOwnMessageSince(before, now, 'OK ')).toBe(expected);
  });

  it("isn't one that was sent just before it and gets its time only now", () => {
    // A time of 0 counts as just come, so this OK is counted in both lists: 1 > 1 is false, and
    // the further one at 7000 makes it 2 > 1.
    const before = [other('Here?', 5000), own('OK', 0)];
    const now = [other('Here?', 5000), own('OK', 6000)];
    expect(hasOwnMessageSince(before, now, 'OK')).toBe(false);
    expect(hasOwnMessageSince(before, [...now, own('OK', 7000)], 'OK')).toBe(true);
  });
});

describe('MessageSender', () => {
  it.each([
    ['sends nothing again that has arrived', true, 'OK', 1],
    ['sends again what is lost', false, 'OK', 2],
    ['takes other words for another message', true, 'OK!', 2],
  ])('%s', async (_, arrives, second, requests) => {
    const stored: TimedMessage[] = [];
    let shown = stored.slice();
    // `stored` plays the back end and `shown` the chat: they meet again only when the second
    // callback, the load, copies one to the other.
    const sender = new MessageSender(
      () => shown,
      async () => (shown = stored.slice()),
    );
    const request = vi
      .fn(async () => {})
      .mockImplementationOnce(async () => {
        if (arrives) stored.push(own('OK', 1000));
        throw { status: 504 };
      });
    await sender.send('OK', request).catch(() => {});
    await sender.send(second, request);
    expect(request).toHaveBeenCalledTimes(requests);
  });

  it.each([
    ['other words', ['The gate code is']],
    ['the same words once more', ['', 'Hello']],
  ])('leaves %s in the field, which another chat has put there meanwhile', async (_, typed) => {
    // Both senders hold this draft object. Emptying the text also drops the draft's last try,
    // which is how the first sender can tell a newly typed Hello from the one it has just sent.
    const draft = { text: 'Hello' };
    const [sender, other] = [1, 2].map(() => new MessageSender(vi.fn(), vi.fn(), draft));
    await sender.send('Hello', async () => typed.forEach((text) => (other.text = text)));
    expect(other.text).toBe(typed.at(-1));
  });
});
