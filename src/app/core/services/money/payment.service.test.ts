/*
 * Checks what the payment service sends and what it keeps, with the back end faked. The price
 * tests fill the shared job service with a form and items, let the payment service build the
 * request from them, and compare the body sent. The others follow the typed card, the payment
 * type, the bag count and the card brand through the service's own methods and events.
 */
import { fakeCore } from '@testing/fakes';
import { Address, type ItemFormRecord } from '../../models';
import { JobService } from '../jobs/job.service';
import { type NewCardDetails, PaymentService } from './payment.service';
import { SessionService } from '../session/session.service';

/**
 * Wraps each answer given here as a JSON reply; answers changed later in a test must bring their
 * own wrapping.
 */
function create(answers: Record<string, unknown> = {}) {
  const wrapped = Object.entries(answers).map(([path, json]) => [path, { json }]);
  const core = fakeCore({ answers: Object.fromEntries(wrapped) });
  return { ...core, payment: core.get(PaymentService), service: core.get(JobService) };
}

/**
 * Text, an empty field and a zero, as a form may hold them. Retail items go out as numbers, with
 * null for the empty and the zero; waste items keep these values as they are.
 */
const measures = { id: null, length: '10', width: '', height: 0 };

describe('PaymentService', () => {
  const address = (fields: Partial<Address>) => Object.assign(new Address(), fields);
  const pickUp = address({ latitude: 33.5, longitude: -112, zipcode: '85001', stateId: 4 });
  const dropOff = address({ latitude: 34, longitude: -111.5, zipcode: '85002', stateId: 4 });
  const bag: ItemFormRecord = { ...measures, type: 'bag', quantity: '2', weight: 5, typeBag: 0, typeMaterial: [3] };
  // A bag type of -1 stands for none and is sent as null, whereas 0 is a real type and must stay
  // 0.
  const noBag = { ...bag, typeBag: -1, quantity: '3' };
  const time = {
    stateId: 4,
    is2HoursRange: 0,
    scheduledTime: new Date(2026, 0, 5, 9, 30).toISOString().slice(0, 19).replace('T', ' '),
  };

  it.each([
    [
      'new_big',
      'delivery',
      {
        startpoint: '33.5,-112',
        endpoint: '34,-111.5',
        type: 'delivery',
        subtype: 'retail',
        jobContentItems: [{ weight: 5, quantity: 2, length: 10, width: null, height: null }],
      },
    ],
    [
      'debris',
      'disposal',
      {
        startpoint: '33.5,-112',
        startpointZipcode: '85001',
        type: 'disposal',
        subtype: 'waste',
        jobContentItems: [
          { quantity: '2', weight: 5, wasteBagId: 0, wasteMaterials: [3], length: '10', width: '', height: 0 },
          { quantity: '3', weight: 5, wasteBagId: null, wasteMaterials: [3], length: '10', width: '', height: 0 },
        ],
      },
    ],
    [
      'donation',
      'disposal',
      { startpoint: '33.5,-112', startpointZipcode: '85001', type: 'disposal', subtype: 'donation' },
    ],
  ])('asks for the price of a %s job', async (type, kind, body) => {
    const { payment, service, http } = create({ [`jobs/${kind}/estimate`]: { cost: 80 } });
    // Both item lists are filled in each case, so the body also shows that only the list of the
    // job's own type is sent, and none for a donation.
    service.selectItemsFormNew = [{ ...measures, quantity: '2', weight: 5 }];
    service.selectItemsFormDebris = [bag, noBag];
    // The day comes from the date text and only the hour from the start time, whose own date in
    // 2020 must not show up in the request.
    service.selectJobForm.patchValue({
      type,
      dateTime: 'Mon, Jan 5th, 2026',
      timeStart: new Date(2020, 5, 1, 9, 30),
      addressesForm: pickUp,
      addressesTo: dropOff,
    });
    await expect(payment.goPay()).resolves.toEqual({ cost: 80 });
    expect(JSON.parse(String(http.sent[0].body))).toEqual({ ...time, ...body });
    expect(service.selectJobForm.value.priceEstimate).toEqual({ cost: 80 });
  });

  it('sends a coupon as one piece of the address', async () => {
    const { payment, http } = create();
    // The outer spaces are dropped, and the slash and percent sign are escaped; a bare slash would
    // split the code into two parts of the path.
    await payment.existCoupon(' A/B% ');
    expect(http.sent[0].url).toMatch(/exist-coupon\/A%2FB%25$/);
  });

  it('forgets the typed card once it has paid, or its owner has signed out', async () => {
    const { payment, http, get } = create({ 'transactions/job/j1': { result: 'error', message: 'No' } });
    const card = { pay_cc_number: '4111111111111111' } as NewCardDetails;
    payment.selectPayNewCard = card;
    await payment.sendPaymentRequest({ pay_payment_token_id: 1 }, 'j1');
    // A refused payment resolves too, so the result in the answer decides, and the very same card
    // object stays for another try.
    expect(payment.selectPayNewCard).toBe(card);
    http.answers['transactions/job/j1'] = { json: { result: 'success' } };
    await payment.sendPaymentRequest({ pay_payment_token_id: 1 }, 'j1');
    expect(payment.selectPayNewCard).toBeNull();

    payment.selectPayNewCard = card;
    get(SessionService).envSessionWiped.emit();
    expect(payment.selectPayNewCard).toBeNull();
  });

  it('pays for a job again after a tip', () => {
    const { payment } = create();
    payment.payType = 'tipPay';
    payment.envPayTip.emit(false);
    expect(payment.payType).toBe('job');
  });

  it('counts the bags', () => {
    const { payment, service } = create();
    service.selectItemsFormDebris = [bag, noBag];
    // The quantities are text, yet 2 and 3 must give 5 and not "23". The entry without a bag type
    // counts as well.
    expect([payment.bagCount('waste'), payment.bagCount('donation'), payment.bagCount('retail')]).toEqual([5, 0, 0]);
  });

  it.each([
    ['4', 'Visa', 16, 'visa.svg'],
    ['5555', 'Mastercard', 16, 'mastercard.svg'],
    ['3782', 'American Express', 15, 'amex.svg'],
    ['6011', 'Discover', 16, 'discover.svg'],
    ['3566', 'JCB', 16, undefined],
  ])('knows the brand of %s', (cardNumber, name, digits, icon) => {
    // A few leading digits are enough, and the length is that of the full number. JCB is known as
    // a brand but has no icon.
    const found = create().payment.getTypePaymentCard(cardNumber);
    expect(found?.card).toMatchObject({ name, digits });
    expect(found?.icon?.split('/').at(-1)).toBe(icon);
  });

  it('knows no brand before the first digit', () => {
    expect(create().payment.getTypePaymentCard('')).toBeNull();
  });
});
