/*
 * Plays refused, lost and late answers against `SentOnce` and `SameSentOnce` and counts how often
 * the stub request goes out. A first `send` is made to fail and its rejection is swallowed; the
 * next `send` then has to look, wait for the open request or send again. The stubs share variables
 * with the tests, which thereby decide the order in which answers arrive.
 */
import { wait } from '@platform/time';
import { SameSentOnce, SentOnce } from './sent-once';

describe('SentOnce', () => {
  // The numbers are the expected looks and requests over both sends. A 422 leaves no doubt, so 0
  // looks and 2 requests; a 500 leaves doubt, the one look finds nothing, and the request goes out
  // again.
  it.each([
    ['a refusal', { status: 422 }, 0, 2],
    ['too many requests', { status: 429 }, 0, 2],
    ['a server error, when it has not arrived', { status: 500 }, 1, 2],
    ['no answer, when it has arrived', { message: 'late' }, 1, 1],
  ])('after %s', async (_, error, looks, requests) => {
    const request = vi.fn(async () => {}).mockRejectedValueOnce(error);
    const hasArrived = vi.fn(async () => requests === 1);
    const once = new SentOnce();
    await once.send(request, hasArrived).catch(() => {});
    await once.send(request, hasArrived);
    expect([hasArrived.mock.calls.length, request.mock.calls.length]).toEqual([looks, requests]);
  });

  it('sends nothing while nobody can tell whether it has arrived', async () => {
    const request = vi.fn().mockRejectedValue({});
    const once = new SentOnce();
    // A look that rejects leaves `clearDoubt` before the doubt is reset, so the second and third
    // try end at the look.
    for (let i = 0; i < 3; i++) await once.send(request, () => Promise.reject({})).catch(() => {});
    expect(request).toHaveBeenCalledOnce();
  });

  it.each([
    ['succeeds', true, [false], 1],
    ['fails, but has arrived', false, [false, true], 1],
    ['fails and has not arrived', false, [false, false], 2],
  ])('waits for a request that goes on after its time-out, until it %s', async (_, success, looks, requests) => {
    const once = new SentOnce();
    let end = (_success: boolean) => {};
    // The resolver is caught when `end()` is called, so `end(success)` has an effect only once the
    // second send is waiting.
    const open = { answer: Promise.resolve(), end: () => new Promise<boolean>((resolve) => (end = resolve)) };
    const request = vi
      .fn(async (late) => late(open))
      .mockImplementationOnce(async (late) => {
        late(open);
        throw {};
      });
    const hasArrived = vi.fn(async () => looks.shift()!);
    await once.send(request, hasArrived).catch(() => {});
    const again = once.send(request, hasArrived);
    await wait(0);
    expect([hasArrived.mock.calls.length, request.mock.calls.length]).toEqual([1, 1]);
    end(success);
    await again;
    // Empty `looks` proves that the look after a failed end was made too: [false, true] stays at 1
    // request, [false, false] leads to 2.
    expect([looks, request.mock.calls.length]).toEqual([[], requests]);
  });

  it('stays in doubt while the request is open, however often the user tries', async () => {
    const once = new SentOnce();
    const request = vi.fn(async (late) => {
      late({ answer: Promise.resolve(), end: () => Promise.reject({}) });
      throw {};
    });
    for (let i = 0; i < 3; i++) await once.send(request, async () => false).catch(() => {});
    await once.clearDoubt(async () => false).catch(() => {});
    expect([once.isInDoubt, request.mock.calls.length]).toEqual([true, 1]);
  });
});

it('SameSentOnce neither waits for another request nor takes its late answer', async () => {
  const once = new SameSentOnce<string>();
  let answer = (_: string) => {};
  const late = new Promise<string>((resolve) => (answer = resolve));
  const open = { answer: late, end: () => late.then(() => true) };
  const find = vi.fn(async () => null);
  const lose = () => once.send({ lamp: 1 }, (tell) => (tell(open), Promise.reject({})), find).catch(() => 'lost');
  expect(await lose()).toBe('lost');
  expect(await once.send({ lamp: 2 }, async () => 'two lamps', find)).toBe('two lamps');
  expect(find).not.toHaveBeenCalled();

  expect(await lose()).toBe('lost');
  const again = once.send({ lamp: 1 }, async () => 'a second job', find);
  // `keep` was attached to the late promise before `end` was, so `made` is set by the time the
  // wait is over.
  answer('one lamp');
  expect(await again).toBe('one lamp');
});

it('SameSentOnce keeps a late answer that overtakes the look for it', async () => {
  const once = new SameSentOnce<string>();
  let answer = (_: string) => {};
  const late = new Promise<string>((resolve) => (answer = resolve));
  const request = vi.fn((tell) => (tell({ answer: late, end: () => late.then(() => true) }), Promise.reject({})));
  await once.send('a lamp', request, async () => null).catch(() => {});
  const find = async () => {
    // The answer lands in the middle of a look that still returns null. That null must not replace
    // `made`, and `end()` then resolves with true, so no second request goes out.
    answer('the lamp');
    await wait(0);
    return null;
  };
  expect(await once.send('a lamp', request, find)).toBe('the lamp');
  expect(request).toHaveBeenCalledOnce();
});
