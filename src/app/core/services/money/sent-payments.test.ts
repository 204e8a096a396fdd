/*
 * Checks how SentPayments settles a payment whose answer comes after the time-out, what it writes
 * to storage, and how it starts from a broken stored text. The late cases share a helper that
 * leaves a payment open and hands back the means to end it, so each case supplies just the ending.
 * Faked timers move the clock that decides how long a lost payment still counts as on its way.
 */
import { HttpTimeoutError, type HttpRequest } from '@platform/http';
import { fakeCore } from '@testing/fakes';
import { SessionService } from '../session/session.service';
import { AppService } from '../ui/app.service';
import { SentPayments } from './sent-payments';

const subject = { purpose: 'job', jobUuid: 'j' } as const;

/** A phone whose request goes on after its time-out; `end` gives the answer, or the loss of the line. */
async function startLate() {
  let end!: (answer: { status: number; json?: object } | Error) => void;
  const late = new Promise((resolve) => (end = resolve));
  const core = fakeCore({
    answers: {
      pay: (request: HttpRequest) => {
        request.late!(
          late.then((answer) => {
            // `end` can only resolve the promise, so a lost line comes in as an Error value and is
            // turned into a rejection here.
            if (answer instanceof Error) throw answer;
            const { status, json } = answer as { status: number; json?: object };
            return { status, headers: new Headers(), text: JSON.stringify(json ?? {}) };
          }),
        );
        return new HttpTimeoutError();
      },
    },
  });
  const payments = core.get(SentPayments);
  const sending = payments.send(subject, 'pay', {}).catch(() => {});
  await vi.advanceTimersByTimeAsync(0);
  core.get(AppService).envCloseWarningTimeout.emit();
  await sending;
  return { ...core, payments, end };
}

describe('SentPayments', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it.each([
    ['a success', { status: 200, json: { result: 'success' } }, ['done']],
    ['a refusal', { status: 200, json: { result: 'declined' } }, []],
    ['no answer at all', new Error('lost'), ['lost']],
  ])('takes a late answer from a phone: %s', async (_, answer, states) => {
    const { payments, end } = await startLate();
    const lateEnd = vi.fn();
    payments.lateEnd.subscribe(lateEnd);
    // This is well past the 60 seconds that a lost payment is waited for. The payment still counts
    // as on its way because its state has stayed "open", which has no time limit.
    await vi.advanceTimersByTimeAsync(100_000);
    expect(payments.of(subject).map((sent) => payments.isOnItsWay(sent))).toEqual([true]);
    end(answer);
    await vi.advanceTimersByTimeAsync(0);
    expect(payments.of(subject).map(({ state }) => state)).toEqual(states);
    // The lost payment is no longer on its way either: its age counts from the sending, 100
    // seconds ago, not from the late ending.
    expect(payments.of(subject).some((sent) => payments.isOnItsWay(sent))).toBe(false);
    expect(lateEnd).toHaveBeenCalledOnce();
  });

  it('stores a payment without its card before it goes, and nothing for the next user', async () => {
    let stored: string | null = '';
    const { get, storage } = fakeCore({
      answers: { pay: () => ((stored = storage.get('sentPayments')), { status: 504 }) },
    });
    const payments = get(SentPayments);
    await payments.send(subject, 'pay', { pay_cc_number: '4242' }).catch(() => {});
    expect(stored).toContain('"state":"open"');
    expect(stored).not.toContain('4242');
    get(SessionService).removeSession();
    expect([payments.of(subject), storage.get('sentPayments')]).toEqual([[], null]);
  });

  // '{"purpose' does not parse, '{}' and 'null' parse but cannot be filtered, and '[null]' fails
  // when its entry is destructured. The catch in `readStored` has to cover all of these.
  it.each(['', '{"purpose', '{}', 'null', '[null]'])('starts without payments when the stored text is %j', (text) => {
    const { get } = fakeCore({ stored: { sentPayments: text } });
    expect(get(SentPayments).untold).toEqual([]);
  });
});
