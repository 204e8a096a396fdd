/*
 * Drives `WebSocketService` through fake sockets and a fake clock, and checks which events come
 * out and how many channels stay open. `start` builds the services, signs in a first user, which
 * opens the first socket, and hooks listeners that write the names of emitted events into
 * `raised`. Tests then push frames with `send`, cut a socket with `close`, or move the clock past
 * the service's delays. Sockets stay in `opened` after they close, so a replaced channel can be
 * told from one that was kept.
 */
import { fakeCore } from '@testing/fakes';
import { Sockets } from '@platform/socket';
import { User } from '../../models';
import { AuthToken } from '../../models/auth-token';
import { AppService } from '../ui/app.service';
import { SessionService } from '../session/session.service';
import { WebSocketService } from './web-socket.service';

class FakeSocket extends EventTarget {
  isOpen = true;

  constructor(readonly url: string) {
    super();
  }

  close(): void {
    if (!this.isOpen) return;
    this.isOpen = false;
    this.dispatchEvent(new Event('close'));
  }

  /**
   * A string goes out raw, as a broken frame would; other values are wrapped, so `{ type: 6101 }`
   * arrives as `{"data":{"type":6101}}`. A closed socket still delivers, which lets a test send a
   * late frame.
   */
  send(data: unknown): void {
    const text = typeof data === 'string' ? data : JSON.stringify({ data });
    this.dispatchEvent(new MessageEvent('message', { data: text }));
  }
}

function start(loginType = 'consumer') {
  const opened: FakeSocket[] = [];
  const open = (url: string) => {
    opened.push(new FakeSocket(url));
    return opened.at(-1);
  };
  const core = fakeCore({ stored: { typeLogin: loginType }, providers: [{ provide: Sockets, useValue: { open } }] });
  const session = core.get(SessionService);
  const app = core.get(AppService);
  const stream = core.get(WebSocketService);
  const signIn = (channelId: string) => {
    session.saveToken(new AuthToken({ token_type: 'Bearer', access_token: channelId, expires_in: 3600 }));
    session.currentUser = new User({ uuid: channelId, channelId });
    stream.init();
  };
  signIn('anna');

  const raised: string[] = [];
  for (const [name, source] of Object.entries({ stream, session, app })) {
    for (const [key, event] of Object.entries(source)) {
      const isNews = name === 'stream' || /DriverAssigned|JobUnassigned|JobAssigned|Moderate|Contactless/.test(key);
      // `envService` shares the prefix but is no event, hence the look for `subscribe`. Of session
      // and app, only names that match the pattern count.
      if (key.startsWith('env') && isNews && 'subscribe' in event) event.subscribe(() => raised.push(`${name}.${key}`));
    }
  }
  return {
    opened,
    session,
    app,
    stream,
    signIn,
    raised,
    socket: opened[0],
    open: () => opened.filter((s) => s.isOpen),
  };
}

describe('WebSocketService', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  // The lists are in the order of emission. The string '6200' raises nothing, since types are
  // compared strictly.
  it.each([
    [{ type: 16100 }, ['stream.envPyloMessage']],
    [{ type: 16200 }, ['stream.envPyloLoadUpdate']],
    [{ type: 6100 }, ['stream.envJobEventMessage']],
    [{ type: 6101 }, ['stream.envJobEventChanged', 'stream.envJobEventMessageSeen']],
    [{ type: 6007 }, ['stream.envJobEventChanged', 'stream.envJobUnassigned', 'session.envJobUnassigned']],
    [{ type: 6010 }, ['app.envOpenModerateInformation']],
    [{ type: 6200, eventName: 'jobUpdated' }, ['stream.envJobEventChanged', 'stream.envJobUpdated']],
    [
      { type: 6200, eventName: 'driverAssigned' },
      ['stream.envJobEventChanged', 'session.envDriverAssigned', 'stream.envJobNewEvent'],
    ],
    [
      { type: 6200, eventName: 'contactlessCloseResponse' },
      ['stream.envJobEventChanged', 'app.envContactlessCloseResponse'],
    ],
    [{ type: 6200 }, ['stream.envJobEventChanged', 'stream.envJobNewEvent']],
    [{ type: '6200', eventName: 'jobUpdated' }, []],
    [null, []],
    ['no JSON', []],
  ])('raises for %j', async (frame, expected) => {
    const { socket, raised } = start();
    socket.send(frame);
    // `driverAssigned` emits `envJobNewEvent` only after it has awaited the login type, so pending
    // promises must settle before the comparison.
    await vi.advanceTimersByTimeAsync(0);
    expect(raised).toEqual(expected);
  });

  it('tells a driver of an assignment through the session only', async () => {
    const { socket, raised } = start('driver');
    socket.send({ type: 6200, eventName: 'driverAssigned' });
    await vi.advanceTimersByTimeAsync(0);
    expect(raised).not.toContain('stream.envJobNewEvent');
  });

  it('drops only what repeats the last frame within a second', () => {
    const { socket, raised } = start();
    const message = (body: string) => ({ type: 6100, jobUuid: 'j', jobEvent: { payload: { body } } });
    const count = (...frames: unknown[]) => {
      // Emptied in place, because the listeners push to this same array.
      raised.length = 0;
      frames.forEach((frame) => socket.send(frame));
      // `envJobEventChanged` comes before the repeat check, so dropped job frames raise it too.
      return raised.filter((name) => name !== 'stream.envJobEventChanged').length;
    };
    expect(count(message('Hello'), message('Hello'))).toBe(1);
    // Another text in between makes Hello new again: just the last key is remembered.
    expect(count(message('Are you there?'), message('Hello'))).toBe(2);
    vi.advanceTimersByTime(1000);
    expect(count(message('Hello'))).toBe(1);
    expect(count({ type: 16200 }, { type: 16200 })).toBe(2);
    const update = (eventName: string, jobUuid: string) => ({ type: 6200, eventName, jobUuid });
    // `isPriceConfirmed` and `jobUpdated` share a kind, so the second frame repeats the first; job
    // b makes a new key. That leaves 2 of 3.
    expect(count(update('isPriceConfirmed', 'a'), update('jobUpdated', 'a'), update('jobUpdated', 'b'))).toBe(2);
  });

  it('reopens once after a loss, and keeps one socket', () => {
    const { opened, open, stream } = start();
    opened[0].close();
    vi.advanceTimersByTime(499);
    expect(open()).toHaveLength(0);
    vi.advanceTimersByTime(1);
    expect(open()).toHaveLength(1);
    stream.init();
    vi.advanceTimersByTime(5000);
    expect(open()).toHaveLength(1);
    // One from the sign-in, one after the loss, one from the second `init`, whose closing of its
    // predecessor must not start a further reopening.
    expect(opened).toHaveLength(3);
  });

  it('opens anew after a long sleep, and only then', () => {
    const { opened, open, app } = start();
    for (const [ms, sockets] of [
      [59_000, 1],
      [61_000, 2],
    ]) {
      // Each round notes the time afresh, so the 59 and 61 seconds don't add up.
      app.envApplicationSuspendEvent.emit();
      vi.advanceTimersByTime(ms);
      app.envApplicationResumeEvent.emit();
      expect([opened.length, open().length]).toEqual([sockets, 1]);
    }
  });

  it('belongs to the user who is signed in', () => {
    const { socket, session, signIn, open, raised } = start();
    // This loss leaves a reopening pending, which the sign-in of the next user has to cancel.
    socket.close();
    session.removeSession();
    signIn('ben');
    vi.advanceTimersByTime(5000);
    expect(open().map(({ url }) => url.split('/').pop())).toEqual(['ben']);
    // A late frame on the first user's socket: it is not the current one, so it is ignored.
    socket.send({ type: 6010 });
    expect(raised).toEqual([]);

    session.envClearSession.emit();
    vi.advanceTimersByTime(5000);
    expect(open()).toEqual([]);
  });

  it('is silent once the app is outdated', () => {
    const { socket, app, raised } = start();
    app.isNewAppVersion = true;
    socket.send({ type: 6101 });
    expect(raised).toEqual([]);
  });
});
