/*
 * Runs the real payment and telling services against faked back-end answers and counts how often
 * the driver is told of paid extras. Each test sets the answers for the charge, for the telling
 * and for reading the job, then moves a fake clock through the retries. The stored payments can be
 * preset, which stands for an earlier run of the app. Most outcomes hang on two things: whether
 * the job shows the line as paid, and how many earlier events name its kind.
 */
import { type FakeAnswer, fakeCore } from '@testing/fakes';
import { AppService } from '../ui/app.service';
import { PaidServices } from './paid-services';
import { PaymentService } from './payment.service';

const event = 'type=addonsPaid';
/**
 * All lines are of kind 7 and differ by id only, so a test can tell a line from its kind.
 */
const line = (id: number, isPaid: boolean, afterPayment = true) => ({ id, jobAddonId: 7, isPaid, afterPayment });
const job = (isPaid: boolean, ...toldIds: number[][]) => jobWith([line(1, isPaid)], ...toldIds);
/**
 * Each further array becomes one earlier event to the driver, holding the kinds it named.
 */
const jobWith = (jobAddons: object[], ...toldIds: number[][]) => ({
  json: {
    uuid: 'j',
    paymentDetails: { jobAddons },
    jobEvents: toldIds.map((jobAddonIds, id) => ({ id, name: 'addonsPaid', payload: { jobAddonIds } })),
  },
});

function start(charge: FakeAnswer, told: FakeAnswer, read: FakeAnswer = job(true), stored?: Record<string, string>) {
  const answers = { '/addons': charge, [event]: told, 'timeline/j': read };
  const core = fakeCore({ answers, stored });
  // Creates the service, so that it listens before a payment ends, and takes up whatever is preset
  // in the storage.
  core.get(PaidServices).catchUp();
  const pay = () =>
    core
      .get(PaymentService)
      .sendPaymentAddonIdsRequest({ pay_100_discount: true, jobAddonIds: [7] }, 'j', [1])
      .catch(() => {});
  return { ...core, pay, told: () => core.http.to(event).map(({ body }) => body) };
}

const success = { json: { result: 'success' } };

describe('PaidServices', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it.each<[string, FakeAnswer, FakeAnswer, FakeAnswer, number]>([
    ['at once after the charge', success, {}, job(true), 1],
    ['no more once that is refused', success, { status: 422 }, job(true), 1],
    ['again after a failure', success, { status: 500 }, job(true), 2],
    ['not again if only the answer was lost', success, { status: 504 }, job(true, [3], [7, 8]), 1],
    [
      'again, though he knows of another one',
      success,
      { status: 504 },
      jobWith([line(1, true), line(2, true)], [7]),
      2,
    ],
    [
      'not again of one that came with the job',
      success,
      { status: 504 },
      jobWith([line(1, true), line(2, true, false)], [7]),
      1,
    ],
    ['of a charge whose answer was lost', { status: 504 }, {}, job(true), 1],
    [
      'nothing of it, though the same kind was paid before',
      { status: 504 },
      {},
      jobWith([line(1, false), line(2, true)]),
      0,
    ],
    ['nothing of a charge that never arrived', { status: 504 }, {}, job(false), 0],
    ['no more of a job that has gone', success, { status: 500 }, { status: 404 }, 1],
    ['again, though the job never shows the charge', success, { status: 500 }, job(false), 2],
  ])('tells the driver %s', async (_, charge, told, read, times) => {
    const core = start(charge, told, read);
    await core.pay();
    await vi.advanceTimersByTimeAsync(1000);
    // Failures end here, after one second. The cases that expect two tellings need the first retry
    // to come later than this, or it would fail as well and make a third.
    core.http.answers[event] = {};
    await vi.advanceTimersByTimeAsync(120_000);
    expect(core.told()).toEqual(Array(times).fill('{"jobAddonIds":[7]}'));
    // No timer left means that nothing is owed any more: each payment was told, refused or given
    // up.
    expect(vi.getTimerCount()).toBe(0);
  });

  it('tells of each payment once, whatever becomes of the others', async () => {
    const sent = (jobUuid: string) => ({ purpose: 'tipAddons', jobUuid, jobAddonIds: [7], state: 'done', sentAt: 0 });
    const stored = [...['broken', 'j'].map(sent), { ...sent('j'), lineIds: [2], state: 'lost' }];
    const { told, http } = start({}, {}, job(true), { sentPayments: JSON.stringify(stored) });
    http.answers['timeline/broken'] = { status: 500 };
    await vi.advanceTimersByTimeAsync(60_000);
    expect(told()).toHaveLength(1);
    // A 500 keeps the first payment waiting, while a 403 counts as a refusal and ends it.
    http.answers['timeline/broken'] = { status: 403 };
    await vi.advanceTimersByTimeAsync(60_000);
    expect(vi.getTimerCount()).toBe(0);
  });

  it.each([
    ['lost', 1, job(true)],
    ['lost', 0, job(false)],
    ['lost', 0, job(true, [7])],
    ['done', 1, job(true)],
    ['done', 0, job(true, [7])],
  ])('of one that an earlier version has stored as "%s" tells %d times', async (state, times, read) => {
    // There are no line ids here, so they are worked out from the paid lines of kind 7. An unpaid
    // job yields none, which never counts as paid.
    const sent = { purpose: 'tipAddons', jobUuid: 'j', jobAddonIds: [7], state, sentAt: 0 };
    const { told } = start({}, {}, read, { sentPayments: JSON.stringify([sent]) });
    await vi.advanceTimersByTimeAsync(60_000);
    expect([told().length, vi.getTimerCount()]).toEqual([times, 0]);
  });

  it('waits ever longer while the back end fails', async () => {
    const { pay, told } = start(success, { status: 500 });
    await pay();
    await vi.advanceTimersByTimeAsync(3_600_000);
    // At the longest wait of five minutes an hour holds 12 tries, which leaves room for the
    // quicker ones at the start.
    expect(told().length).toBeLessThan(25);
  });

  it('goes on where the last run of the app has ended, and when the line is back', async () => {
    const first = start(success, { status: 500 });
    await first.pay();
    // The two runs share nothing but this stored text.
    const { told, http, get } = start({}, { status: 503 }, job(true), {
      sentPayments: first.storage.get('sentPayments')!,
    });
    await vi.advanceTimersByTimeAsync(0);
    expect(told()).toHaveLength(1);
    http.answers[event] = {};
    get(AppService).envNetworkMonitoring.emit(1);
    await vi.advanceTimersByTimeAsync(0);
    expect(told()).toHaveLength(2);
  });

  it.each<[string, (app: AppService) => void]>([
    ['the line is back', (app) => app.envNetworkMonitoring.emit(1)],
    ['she takes up her phone', (app) => app.envApplicationResumeEvent.emit()],
  ])('tries again at once and soon after when %s, however long it has failed', async (_, happen) => {
    const { pay, told, http, get } = start(success, { status: 503 });
    await pay();
    // After an hour the waits have grown to minutes. The second try within five seconds below
    // therefore shows that the event has also reset the count of failures.
    await vi.advanceTimersByTimeAsync(3_600_000);
    const before = told().length;
    happen(get(AppService));
    await vi.advanceTimersByTimeAsync(0);
    expect(told()).toHaveLength(before + 1);
    http.answers[event] = {};
    await vi.advanceTimersByTimeAsync(5000);
    expect(told()).toHaveLength(before + 2);
  });
});
