/*
 * Checks what extra services cost and how their page behaves when the consumer confirms or rejects
 * them while the job changes underneath. The cost is tested directly on `servicesDue`; the other
 * tests open the page with canned answers and then read its text, the requests sent and whether it
 * is still open. `open` prepares a job and adds `news`, which changes the answers and announces
 * new services.
 */
import { Job, type Json } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { openScreen } from '@testing/open-screen';
import { servicesDue } from '../dues';
import { AddonsPaidPageComponent } from './addons-paid-page.component';

const line = (id: number, total: number, more: Json = {}) => ({
  id,
  jobAddonId: id,
  name: `Service ${id}`,
  total,
  ...more,
});
const percent = (discountAmount: number) => ({ code: 'OFF', discountType: 'percentage', discountAmount });
const jobWith = (jobAddons: Json[], coupon?: Json) => ({ uuid: 'j1', paymentDetails: { jobAddons, coupon } });

async function open(json: Json) {
  const screen = await openScreen(AddonsPaidPageComponent, {
    path: 'consumer-addons-paid',
    answers: { 'jobs/timeline/j1': { json }, 'jobs/j1': { json }, '/addons': { json: { result: 'success' } } },
    // The job must be in the service before the page opens: without one the page closes at once,
    // as a later test shows.
    before: ({ get }) => (get(JobService).selectWiteItemsJob = new Job(json)),
  });
  const news = (answer: { json?: Json; status?: number }) => {
    // The answers are swapped before the event goes out, because the event carries only the job's
    // uuid and the reload has to find the new state. The '/addons' answer stays as it was.
    Object.assign(screen.http.answers, { 'jobs/timeline/j1': answer, 'jobs/j1': answer });
    screen.get(WebSocketService).envAddonsAdded.emit({ jobUuid: 'j1' });
    // Until the service's own look at the job is over, too.
    return screen.settle(2000);
  };
  return { ...screen, news };
}

describe('extra services', () => {
  // The paid and the rejected line drop out, so 25 + 15.1 = 40.1 is due. 25 percent off gives
  // 30.075, rounded to 30.08; 120 percent stops at 0 instead of going negative. The fixed amount
  // coupon here takes nothing off.
  it.each([
    [undefined, 40.1],
    [percent(25), 30.08],
    [percent(120), 0],
    [{ discountType: 'fixedAmount', discountAmount: 5 }, 40.1],
  ])('with the coupon %j cost %d', (coupon, total) => {
    const lines = [line(1, 25), line(2, 9, { isPaid: 1 }), line(3, 9, { rejectedByConsumer: true }), line(4, 15.1)];
    expect(servicesDue(new Job(jobWith(lines, coupon)))).toMatchObject({ total, jobAddonIds: [1, 4] });
  });

  it('leaves after a free confirmation, which the driver hears of', async () => {
    const screen = await open(jobWith([line(1, 25)], percent(100)));
    const answered = vi.fn();
    screen.get(JobService).envPayAddons.subscribe(answered);
    await screen.tap('CONFIRM');
    // Even with nothing to pay the confirmation is sent, naming the services it covers.
    expect(screen.http.to('type=addonsPaid').map(({ body }) => body)).toEqual(['{"jobAddonIds":[1]}']);
    expect([answered.mock.calls.length, screen.isOpen()]).toEqual([1, false]);
  });

  it('keeps its list when a reload fails, and takes the question away from a new service', async () => {
    const screen = await open(jobWith([line(1, 25)]));
    await screen.tap('REJECT');
    await screen.news({ status: 500 });
    // The `s` flag lets the dot match line breaks between the service and the question.
    expect(screen.element.textContent).toMatch(/Service 1.*YES REJECT/s);
    await screen.news({ json: jobWith([line(1, 25), line(2, 15)]) });
    expect(screen.element.textContent).toContain('CONFIRM & PAY $40.00');
    expect(screen.element.textContent).not.toContain('YES REJECT');
  });

  it('keeps the question after a refused rejection, and the buttons behind it blocked, until the back key closes that alone', async () => {
    const screen = await open(jobWith([line(1, 25)]));
    const isBlocked = () => !!screen.element.querySelector<HTMLElement>('.foot')!.inert;
    screen.http.answers['type=addonsRejected'] = { status: 422 };
    await screen.tap('REJECT');
    await screen.tap('YES REJECT');
    expect([screen.page.isModalReject, isBlocked()]).toEqual([true, true]);
    await screen.pressBack();
    expect([screen.page.isModalReject, isBlocked(), screen.isOpen()]).toEqual([false, false, true]);
  });

  it.each<[string, Json[], string, boolean]>([
    ['are paid already', [line(1, 25, { isPaid: true })], '', false],
    ['have grown', [line(1, 25), line(2, 15)], 'CONFIRM & PAY $40.00', true],
  ])('refuses nothing when the services %s', async (_, lines, shown, isOpen) => {
    const screen = await open(jobWith([line(1, 25)]));
    // Only the answer changes and no event is sent, so the page still shows the old list when the
    // rejection is tapped.
    Object.assign(screen.http.answers, { 'jobs/j1': { json: jobWith(lines) } });
    await screen.tap('REJECT');
    await screen.tap('YES REJECT');
    expect(screen.http.to('type=addonsRejected')).toEqual([]);
    expect([screen.element.textContent!.includes(shown), screen.isOpen()]).toEqual([true, isOpen]);
  });

  it('leaves at once without a job', async () => {
    const screen = await openScreen(AddonsPaidPageComponent);
    await screen.settle();
    expect(screen.isOpen()).toBe(false);
  });

  it('closes only itself when its lines have gone while it was covered', async () => {
    const screen = await open(jobWith([line(1, 25)]));
    await screen.cover();
    await screen.news({ json: jobWith([]) });
    // Covered, the page stays open although nothing is due; it closes once uncovered, without a
    // visit to another page.
    expect(screen.isOpen()).toBe(true);
    await screen.uncover();
    expect(screen.isOpen()).toBe(false);
    expect(screen.visited).toEqual([]);
  });
});
