/*
 * Opens the detail page of one job as its consumer or its driver, and checks what it shows and
 * what it hands to the payment and chat services. A shared opener answers the job request with a
 * default job that each case overrides, and keeps photo downloads pending until a case lets them
 * finish. The longer cases go on to pay a tip, refresh, view a photo or open the chat.
 */
import type { Json } from '@core/models';
import { ChatService } from '@core/services/chats/chat.service';
import { PaymentService } from '@core/services/money/payment.service';
import { MediaService } from '@core/services/media/media.service';
import { openScreen } from '@testing/open-screen';
import { HistoryDetailPageComponent } from './history-detail-page.component';

const driver = { uuid: 'd1', firstName: 'Eli', lastName: 'Navarro' };
const consumer = { uuid: 'c1', firstName: 'Rosa', lastName: 'Delgado', profileImage: 'rosa.jpg' };
const PHOTO = 'data:image/jpeg;base64,AAAA';
const PAINT_MS = 50;

/**
 * The job is laid over the defaults one level deep: a case that gives paymentDetails replaces the
 * whole object and loses the total of 45.50 with it.
 */
async function open(job: Json, appType = 'consumer') {
  // This promise never settles, so a page that waited for its photo would keep its loader.
  const download = vi.fn<MediaService['transportWeb']>(() => new Promise(() => {}));
  const json = { uuid: 'j1', driver, consumer, paymentDetails: { total: '45.50' }, ...job };
  const screen = await openScreen(HistoryDetailPageComponent, {
    params: { appType, uuidJob: 'j1' },
    answers: { 'jobs/j1': { json } },
    // Replaced before the page opens, so that its first download already meets the mock.
    before: ({ get }) => (get(MediaService).transportWeb = download),
  });
  const find = (selector: string) => screen.element.querySelector(selector);
  // Headings and paragraphs in document order, which lets a case compare the whole list or just
  // the last line.
  const figures = () => [...screen.element.querySelectorAll('.figures :is(h2, p)')].map((one) => one.textContent);
  return { ...screen, download, find, figures, payment: screen.get(PaymentService) };
}

describe('history detail', () => {
  // The row and the chooser never show together, but both can be absent: for a driver without a
  // tip, and for a job without a driver or payment details. The text "0.00" counts as no tip
  // although it is not empty.
  it.each([
    ['no tip', {}, 'consumer', undefined, true],
    ['a tip of "0.00"', { paymentDetails: { tips: '0.00' } }, 'consumer', undefined, true],
    ['a tip', { paymentDetails: { tips: '8' } }, 'consumer', 'TIP: $8.00', false],
    ['a tip, for its driver', { paymentDetails: { tips: 8 } }, 'driver', 'TIP: $8.00', false],
    ['no tip, for its driver', {}, 'driver', undefined, false],
    ['no driver', { driver: null, paymentDetails: { tips: 8 } }, 'consumer', undefined, false],
    ['no payment details', { paymentDetails: null }, 'consumer', undefined, false],
  ])('a job with %s', async (_, job, appType, row, offersTip) => {
    const { figures, find } = await open(job, appType);
    expect([figures().find((line) => line.startsWith('TIP')), !!find('tip-chooser')]).toEqual([row, offersTip]);
  });

  it.each([
    [{ subtype: { name: 'waste' } }, ['DISPOSAL']],
    [{ subtype: { name: 'used_small' } }, []],
    [{ subtype: { name: 'retail' }, status: { id: 6, name: 'canceled' } }, ['canceled']],
  ])('%j is headed %j, and dated by its day in UTC', async (job, heading) => {
    // 18:30 on March 1, seven hours behind UTC, is 01:30 on March 2 in UTC, hence 03/02/2026.
    const { figures } = await open({ ...job, updated_at: '2026-03-01T18:30:00-07:00' });
    expect(figures()).toEqual([...heading, 'Date: 03/02/2026', 'Total paid: $45.50']);
  });

  const reviewed = (id: number, rating: unknown) => ({ id, name: 'reviewSubmitted', payload: { review: { rating } } });
  // In the first row the review event with id 2 wins over the one with id 1 and over the job's own
  // review, and its '4.5' gives 4 stars. Without a review event the job's review counts, and with
  // neither there are 0 stars.
  it.each([
    [{ jobEvents: [reviewed(1, 2), reviewed(2, '4.5'), { id: 3, name: 'driverTips' }], review: { rating: 1 } }, 4],
    [{ jobEvents: [{ id: 1, name: 'message' }], review: { rating: 3 } }, 3],
    [{}, 0],
  ])('the stars come from the newest review (%#)', async (job, stars) => {
    const { find } = await open(job);
    expect(find('rating-stars')?.getAttribute('aria-label')).toBe(`${stars} of 5 stars`);
  });

  it('shows a tip only once its own payment is made, and keeps it when a reload has none yet', async () => {
    const { page, tap, settle, uncover, payment, figures, find } = await open({});
    await tap('PLEASE SELECT A TIP');
    await tap('DONE');
    // DONE hands over the kind of payment and the amount before anything has been paid.
    expect([payment.payType, payment.tipMoneyValues]).toEqual(['tipPay', 2.27]);
    // The failure comes first, and the success after it must not bring up a tip either.
    for (const isPaid of [false, true]) payment.envPayTip.emit(isPaid);
    await uncover();
    expect(figures().join()).not.toContain('TIP');

    page.payType({ amount: 7, percent: null });
    await settle();
    payment.envPayTip.emit(true);
    await uncover();
    // The job's answer still has no tip, so the 7.00 must survive the refresh from what the page
    // itself knows.
    await tap('Refresh');
    expect([figures().at(-1), find('tip-chooser')]).toEqual(['TIP: $7.00', null]);
  });

  it('waits for no photo, and asks for a missing one again on refresh', async () => {
    const { download, settle, tap, hasLoader, find, pressBack, isOpen } = await open({}, 'driver');
    await settle(PAINT_MS);
    // A driver is shown the consumer's photo. The download is still pending here, so the absent
    // loader proves that the page did not wait for it.
    expect([download.mock.calls.map(([path]) => path), hasLoader()]).toEqual([['rosa.jpg'], false]);

    // Downloads succeed from here on, so the photo can only come from the request that the refresh
    // makes.
    download.mockResolvedValue(PHOTO);
    await tap('Refresh');
    await tap('View the photo');
    expect(find('h-photo-viewer img')?.getAttribute('src')).toBe(PHOTO);
    // The back key must close the viewer alone and leave the page open.
    await pressBack();
    expect([find('h-photo-viewer'), isOpen()]).toEqual([null, true]);
  });

  it('opens the chat of the role, with the status that closes it', async () => {
    const { tap, get, visited } = await open({ status: { id: 5, name: 'completed' } }, 'driver');
    await tap('Chat');
    // The chat gets the id of the status, 5, and not its name.
    expect([get(ChatService).params, visited]).toEqual([
      { jobUuid: 'j1', typeAppChat: 'driver', jobStatus: 5 },
      ['h-chat'],
    ]);
  });
});
