/*
 * Opens the payment screen with faked answers and checks the sum, the request, the events and the
 * card tabs for its purposes. The `open` helper prepares `PaymentService` and the address dialog
 * before the screen exists, and each test then changes answers or taps. The expected values follow
 * from the two fixtures below.
 */
import { PaymentService } from '@core/services/money/payment.service';
import type { PaymentPurpose } from '@core/services/money/sent-payments';
import { ModalService } from '@core/services/ui/modal.service';
import type { FakeAnswer } from '@testing/fakes';
import { openScreen } from '@testing/open-screen';
import { JobPaymentConsumerPageComponent } from './job-payment-consumer-page.component';

const card = {
  id: 'c1',
  cardNumber: '411111******1111',
  expiryDate: '0629',
  isExpired: false,
  pay_cc_numberIcon: null,
};
/**
 * The second service is rejected, so the extra services come to $20.00 with kind 4 alone, not to
 * $29.00.
 */
const paymentDetails = {
  total: 80,
  jobAddons: [
    { jobAddonId: 4, total: 20 },
    { jobAddonId: 5, total: 9, rejectedByConsumer: true },
  ],
};

function open(payType: PaymentPurpose, cards: FakeAnswer = { json: [card] }) {
  return openScreen(JobPaymentConsumerPageComponent, {
    params: { uuidJob: 'j1' },
    answers: { 'jobs/j1': { json: { uuid: 'j1', paymentDetails } }, 'user/cards': cards },
    // This has to happen before the screen is created, since it reads the purpose and the tip in
    // its field initialisers. The 99 differs from the $20.00 on purpose: the screen must take the
    // sum for services from the job.
    before: ({ get }) => {
      Object.assign(get(PaymentService), { payType, tipMoneyValues: 5.5, addnosMoneyValues: 99 });
      // Stands in for the dialog, so that each payment gets address 7 without a tap.
      vi.spyOn(get(ModalService), 'openSelectBillingAddress').mockResolvedValue({
        cmd: 'select_address',
        data: { id: 7 } as never,
      });
    },
  });
}

describe('payment screen', () => {
  it.each([
    ['job', '$80.00', 'job/j1', {}],
    ['tipPay', '$5.50', 'job/j1/driver-tips', { tipsAmount: 5.5 }],
    ['tipAddons', '$20.00', 'job/j1/addons', { jobAddonIds: [4] }],
  ] as const)('for %s shows %s and pays it once', async (payType, sum, path, more) => {
    const screen = await open(payType);
    screen.http.answers[path] = { json: { result: 'success' } };
    expect(screen.element.querySelector('.total')!.textContent).toContain(sum);
    void screen.page.goPayCard(card);
    await screen.settle();
    // The second tap comes after the first payment has been answered and must not send another
    // request.
    void screen.page.goPayCard(card);
    await screen.settle();
    const bodies = screen.http.to(path).map(({ body }) => JSON.parse(body as string));
    // Comparing the whole array checks the number of requests together with their content.
    expect(bodies).toEqual([{ pay_payment_token_id: 'c1', billingAddressId: 7, ...more }]);
  });

  // Leaving emits `false` for the tip, and destroying the screen sets the purpose back to 'job'.
  it('tells a tip that was left, and forgets its purpose', async () => {
    const screen = await open('tipPay');
    const told: boolean[] = [];
    screen.get(PaymentService).envPayTip.subscribe((isPaid) => told.push(isPaid));
    await screen.pressBack();
    expect([told, screen.isOpen(), screen.get(PaymentService).payType]).toEqual([[false], false, 'job']);
  });

  // The first answer fails with 429, so only the form is there; the cards that come later may take
  // the front only if she hasn't touched it.
  it.each([
    ['in front', 'Saved cards', false],
    ['behind the form that she has begun', 'Enter new card', true],
  ])('brings saved cards that failed at first later, %s', async (_, selected, hasBegun) => {
    const screen = await open('job', { status: 429 });
    const expiry = screen.element.querySelector<HTMLElement>('new-card-form h-input button')!;
    if (hasBegun) expiry.click();
    screen.http.answers['user/cards'] = { json: [card] };
    await screen.settle(10_000);
    expect(screen.element.querySelector('[aria-selected="true"]')?.textContent.trim()).toBe(selected);
  });
});
