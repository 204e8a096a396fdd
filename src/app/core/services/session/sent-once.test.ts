import { SentOnce } from './sent-once';

describe('SentOnce', () => {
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
    for (let i = 0; i < 3; i++) await once.send(request, () => Promise.reject({})).catch(() => {});
    expect(request).toHaveBeenCalledOnce();
  });
});
