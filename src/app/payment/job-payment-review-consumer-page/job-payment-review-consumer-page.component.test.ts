/*
 * Renders the review page against canned back-end answers and checks what the consumer reads,
 * which payments are posted and where the app goes. `open` gives the default answers, and a test
 * replaces some of them by key or changes `screen.http.answers` later, so that a second reading
 * differs from the first. Taps and live events then drive the page, and the checks look at its
 * text, the bodies sent to `transactions/job/j` and the routes in `visited`.
 */
import { Job, type Json, utcText } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { type NewCardDetails, PaymentService } from '@core/services/money/payment.service';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { ModalService } from '@core/services/ui/modal.service';
import type { FakeAnswer } from '@testing/fakes';
import { openScreen, type ScreenOptions } from '@testing/open-screen';
import { JobPaymentReviewConsumerPageComponent } from './job-payment-review-consumer-page.component';

/**
 * Holds just the fields that the masked display reads; the cast stands in for the rest. With 15
 * digits it also shows that the mask leaves three digits at the end, not four.
 */
const typed = { pay_cc_number: '378282246310005', pay_cc_exp_month: '04', pay_cc_exp_year: '2031' } as NewCardDetails;
/**
 * `more` is spread last, so it can replace a field such as `type` or `endpointAddress`. The two
 * addresses have different ids to tell which end was billed.
 */
const job = (paymentDetails: Json = { total: 5.5 }, more: Json = {}) => ({
  json: {
    uuid: 'j',
    type: { value: 'delivery', name: 'Delivery' },
    startpointAddress: { id: 1 },
    endpointAddress: { id: 2 },
    paymentDetails,
    ...more,
  },
});

/**
 * A test's answers win over the defaults with the same key. The first card has no number and is
 * dropped by the reader, so card `c` is the one preselected.
 */
async function open(answers: ScreenOptions['answers'] = {}, before?: ScreenOptions['before']) {
  const screen = await openScreen(JobPaymentReviewConsumerPageComponent, {
    params: { uuidJob: 'j' },
    answers: {
      'jobs/j': job(),
      'user/cards': { json: [{ id: 'none' }, { id: 'c', cardNumber: '411111******1111', expiryDate: '1229' }] },
      'job/j': { json: { result: 'success' } },
      ...answers,
    },
    before,
  });
  // Without the agreement both Pay and Proceed stop at the terms, and nothing would be sent.
  screen.page.isIAgree = true;
  const sent = () => screen.http.to('transactions/job/j').map(({ body }) => JSON.parse(body as string));
  const text = () => screen.element.textContent.replace(/\s+/g, ' ');
  return { ...screen, sent, text };
}

describe('review and pay', () => {
  // The first row has no `total`, so `isPayBtn` is false and the button reads Proceed. The others
  // have a positive one.
  it.each<[Json, Json, RegExp]>([
    [
      { jobCost: 9, coupon: { code: 'A', discountType: 'fixedAmount', discountAmount: 5 } },
      {},
      /\$9.00Coupon A ?- \$5.00.*Proceed/,
    ],
    [
      { total: 5.5, coupon: { discountAmount: 10 } },
      { promotionReceiptAndBarcode: ['a', 'b'] },
      /Promotion ?- 10%.*\$5.50.*Pay \$5.5/,
    ],
    [{ total: 4, jobCost: 9, coupon: { code: 'SPRING22LESS5' } }, {}, /charge\$0.00Total to pay:\$4.00/],
  ])('shows the charges of %j', async (details, more, expected) => {
    expect((await open({ 'jobs/j': job(details, more) })).text()).toMatch(expected);
  });

  it.each([
    [utcText(new Date(2031, 2, 5, 10)), /TIME: Wednesday Mar\s5, 10:00\sam \S+ Use same/],
    ['0000-00-00 00:00:00', /TIME: Time not specified Use same/],
  ])('writes the time %s', async (scheduledTime, expected) => {
    const screen = await open({ 'jobs/j': job(undefined, { scheduledTime }) });
    // The zone's name is set 150 ms after the first painting, and the `\S+` in the first pattern
    // needs it.
    await screen.settle(1000);
    expect(screen.text()).toMatch(expected);
  });

  // The default job has start point 1 and end point 2: a delivery is billed to 2, a disposal to 1.
  it.each([
    ['delivery', 2],
    ['disposal', 1],
  ])("bills a %s to the customer's end, and goes home when it is seen again", async (value, billingAddressId) => {
    const screen = await open({ 'jobs/j': job(undefined, { type: { value } }) });
    await screen.tap('Pay $5.5');
    expect(screen.sent()).toEqual([{ pay_payment_token_id: 'c', billingAddressId }]);
    await screen.uncover();
    expect(screen.visited).toEqual(['job_timeline_consumer_page/j', 'tab_home']);
  });

  it("ignores the back key during the charge, and goes home if the timeline doesn't open", async () => {
    // Keeps the charge unanswered until the test calls `answer`, so the back key falls in the
    // middle of it.
    let answer!: (answer: FakeAnswer) => void;
    const screen = await open({
      'job/j': () => new Promise((resolve) => (answer = resolve)),
      'timeline/j': { status: 429 },
    });
    await screen.tap('Pay $5.5');
    // With the loader gone, it can't be what stops the back key.
    screen.get(LoadingIndicatorService).hideLoader();
    await screen.pressBack();
    expect(screen.visited).toEqual([]);
    answer({ json: { result: 'success' } });
    await screen.settle();
    expect(screen.visited).toEqual(['tab_home']);
  });

  it("asks for a billing address when the job's own has no id", async () => {
    // The end point now lacks an id, so `goPay` stops at the address and never gets to the card or
    // the charge.
    const screen = await open({ 'jobs/j': job(undefined, { endpointAddress: { city: 'Mesa' } }) });
    const show = vi.spyOn(screen.get(ModalService), 'showMessageModalNativeModal').mockResolvedValue(undefined);
    await screen.tap('Pay $5.5');
    expect(show.mock.calls[0][1].title).toBe('Billing address');
    expect(screen.sent()).toEqual([]);
  });

  it('takes a card only on the return from its page, and leaves none behind', async () => {
    // Plants a typed card before the page exists; `ngOnInit` has to clear it.
    const screen = await open({}, ({ get }) => (get(PaymentService).selectPayNewCard = typed));
    const service = screen.get(PaymentService);
    // Does what the card page does: leaves the choice in the service, then lets the review page be
    // entered again.
    const returnWithCard = () => {
      Object.assign(service, { selectPayBillingType: 'card', selectPayNewCard: typed });
      return screen.uncover();
    };
    expect(service.selectPayNewCard).toBeNull();
    // This return comes without `chooseCard`, so the planted card is ignored and the saved one
    // stays.
    await screen.cover();
    await returnWithCard();
    expect(screen.text()).toContain('411111******1111');

    screen.page.chooseCard();
    await screen.settle();
    await returnWithCard();
    expect(screen.visited.at(-1)).toBe('pay-card-page/c');
    expect(screen.text()).toMatch(/378282\*{6}005 ?Exp: 04\/31/);
    expect(service.selectPayNewCard).toBeNull();
  });

  it("doesn't charge a new price that it has failed to show", async () => {
    const screen = await open({ 'jobs/j': job() });
    // The event sets off a reading that fails, so the screen still says $5.50 when the price
    // becomes 80. The first tap then only brings the new price, and the second one pays it.
    screen.http.answers['jobs/j'] = { status: 500 };
    screen.get(WebSocketService).envJobUpdated.emit({ jobUuid: 'j' });
    await screen.settle();
    screen.http.answers['jobs/j'] = job({ total: 80 });
    await screen.tap('Pay $5.5');
    expect(screen.sent()).toEqual([]);
    await screen.tap('Pay $80');
    expect(screen.sent()).toHaveLength(1);
  });

  it.each([
    ['has another price', job({ total: 80 }), []],
    ['is paid', job(undefined, { status: { name: 'unassigned' } }), ['job_timeline_consumer_page/j']],
  ])("doesn't charge by the home's list when the job %s", async (_, read, visited) => {
    // The listed job is shown although the first reading fails, so the tap starts from possibly
    // stale data and must be settled by a fresh reading.
    const listed = new Job(job().json);
    const screen = await open({ 'jobs/j': { status: 500 } }, ({ get }) => (get(JobService).jobs = [listed]));
    screen.http.answers['jobs/j'] = read;
    await screen.tap('Pay $5.5');
    expect([screen.sent(), screen.visited]).toEqual([[], visited]);
  });

  // No listed job can stand in here, so the failed reading leaves nothing to show.
  it("goes home when the job can't be read", async () => {
    expect((await open({ 'jobs/j': { status: 429 } })).visited).toEqual(['tab_home']);
  });
});
