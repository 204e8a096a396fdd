import { jobTypeOptions } from '@core/environment/environment-tables';
import { SessionService } from '@core/services/session/session.service';
import { wait } from '@platform/time';
import { toastTexts } from '@testing/fakes';
import { openScreen, type ScreenOptions } from '@testing/open-screen';
import { HistoryPageComponent } from './history-page.component';
import { historyRows } from './history-rows';

const job = (uuid: string, jobPaidStatus?: string, earnings: unknown = 10) => ({
  uuid,
  earnings,
  paymentDetails: { jobPaidStatus, jobPaidStatusId: 2, total: 45 },
});
const statistics = {
  accountAmount: '1200.5',
  forWithdrawalAmount: '20.00',
  requestPayoutNowMinimum: 20,
  requestPayoutNowFee: '2.50',
  driverHasActiveCard: 1,
};
const answer = (current_page = 1, more: object = { paymentStatistics: statistics }) => ({
  json: { data: [job(`page${current_page}`, 'Paid')], meta: { current_page, last_page: 3 }, ...more },
});
const first = 'history?page=1';
const payout = 'request-payout-now';
const verification = 'email-visual-verification';

const openHistory = (answers: ScreenOptions['answers'] = {}, emailVerified = true) =>
  openScreen(HistoryPageComponent, {
    role: 'driver',
    user: { uuid: 'me', email: 'eli@vendaro.test', emailVerified },
    params: { appType: 'driver' },
    answers: { [first]: answer(), ...answers },
  });

describe('historyRows', () => {
  const data = [
    job('a', 'Paid'),
    job('b', 'Pending', 0),
    job('c', 'Held'),
    job('d', 'Processing', '0'),
    job('e', 'Pending'),
  ];

  it('groups a driver’s jobs, leaves out unknown statuses and hides only the number 0', () => {
    const rows = historyRows([...data, { uuid: 'f' }], true, jobTypeOptions);
    expect(rows.map((row) => [row.uuid, row.jobPaidStatusId, row.jobPaidStatus, row.earnings])).toEqual([
      ['d', 1, 'Processing', '$0.00'],
      ['b', 0, 'Unpaid', null],
      ['e', 0, 'Unpaid', '$10.00'],
      ['a', 2, 'Paid', '$10.00'],
    ]);
  });

  it('lists all of a customer’s jobs with their total, also one without address and payment details', () => {
    const rows = historyRows([data[2], { uuid: 'f' }], false, jobTypeOptions);
    expect(rows.map((row) => [row.uuid, row.jobPaidStatusId, row.earnings, row.addressTo])).toEqual([
      ['c', undefined, '$45.00', ''],
      ['f', undefined, '', ''],
    ]);
  });
});

describe('HistoryPageComponent', () => {
  it.each([
    ['a balance at the minimum', statistics, true],
    ['no fee to pay', { ...statistics, requestPayoutNowFee: 0 }, true],
    ['a cent too little', { ...statistics, forWithdrawalAmount: 19.99 }, false],
    ['no card', { ...statistics, driverHasActiveCard: undefined }, false],
    ['an unknown fee', { ...statistics, requestPayoutNowFee: null }, false],
    ['an unknown minimum', { ...statistics, requestPayoutNowMinimum: '' }, false],
    ['no statistics', undefined, false],
  ])('offers the payout by the newest answer: %s', async (_, paymentStatistics, isOffered) => {
    const { element, http, page, settle } = await openHistory();
    http.answers[first] = answer(1, { paymentStatistics });
    page.goRefresh();
    await settle();
    expect(element.textContent!.includes('withdraw')).toBe(isOffered);
    expect(element.textContent).toContain(paymentStatistics ? '$1,200.50' : '$0.00');
  });

  it('writes the day of a payout once, as it was sent', async () => {
    const languages = vi.spyOn(navigator, 'language', 'get').mockReturnValue('de');
    const payouts = [{ amount: '12.5', status: 'Paid', updated_at: '2026-03-01 23:30:00' }, { status: 'Processing' }];
    const { element, settle } = await openHistory({ [first]: answer(1, { payouts }) });
    const rows = [...element.querySelectorAll('tbody tr')].map((row) => row.textContent);
    expect(rows).toEqual(['01.03.2026Paid$12.50', 'Processing']);
    languages.mockClear();
    await settle();
    expect(languages).not.toHaveBeenCalled();
    languages.mockRestore();
  });

  it('shows the page that was asked for last, and doesn’t ask twice for the first', async () => {
    const late = (page: number, ms: number) => () => wait(ms).then(() => answer(page));
    const { http, page, settle } = await openHistory({
      [first]: late(1, 100),
      'page=2': late(2, 900),
      'page=3': answer(3),
    });
    page.goRefresh();
    await settle(100);
    expect(http.to(first)).toHaveLength(1);
    void page.getData(2);
    void page.getData(3);
    await settle(900);
    expect(page.jobsArchivedView.map(({ uuid }) => uuid)).toEqual(['page3']);
  });

  it('offers no money again after a failed request, until an answer allows it', async () => {
    const { element, http, page, tap, settle } = await openHistory({ [payout]: { status: 422 } });
    http.answers[first] = { status: 422 };
    await tap('withdraw');
    expect(element.textContent).toContain('It has a $2.5 processing charge.');
    await tap('yes withdraw');
    expect(element.textContent).not.toMatch(/withdraw|processed/);
    expect(http.to(first)).toHaveLength(2);
    http.answers[first] = answer();
    page.goRefresh();
    await settle();
    expect(element.textContent).toContain('withdraw');
  });

  it.each([
    ['counts as done when the balance is gone', 0, 'Your request has been processed', 1],
    ['is not repeated within a minute', 20, 'Your last request is still being checked', 1],
    ['is repeated after a minute', 20, 'Your request has been processed', 2],
  ])('a payout whose answer was lost %s', async (_, forWithdrawalAmount, told, requests) => {
    const { element, http, page, tap, settle } = await openHistory({ [payout]: { status: 504 } });
    await tap('withdraw');
    await tap('yes withdraw');
    if (requests > 1) await settle(60_000);
    // The list on the screen is older.
    Object.assign(http.answers, {
      [payout]: {},
      [first]: answer(1, { paymentStatistics: { ...statistics, forWithdrawalAmount } }),
    });
    expect(page.isWithdrawButton).toBe(true);
    await tap('withdraw');
    await tap('yes withdraw');
    expect(element.textContent + toastTexts().join()).toContain(told);
    expect(http.to(payout)).toHaveLength(requests);
  });

  it('is not repeated while the balance doesn’t show it yet', async () => {
    const { http, tap } = await openHistory({ [payout]: {} });
    await tap('withdraw');
    await tap('yes withdraw');
    await tap('ok');
    await tap('withdraw');
    await tap('yes withdraw');
    expect(toastTexts().join()).toContain('Your last request is still being checked');
    expect(http.to(payout)).toHaveLength(1);
  });

  it('is repeated at once when the back end has failed and the balance is still there', async () => {
    const { element, http, tap } = await openHistory({ [payout]: { status: 500 } });
    await tap('withdraw');
    await tap('yes withdraw');
    http.answers[payout] = {};
    await tap('withdraw');
    await tap('yes withdraw');
    expect(element.textContent).toContain('Your request has been processed');
    expect(http.to(payout)).toHaveLength(2);
  });

  it('takes no later payout for one whose answer was lost', async () => {
    const { element, http, page, tap, settle } = await openHistory({ [payout]: { status: 504 } });
    const readBalance = async (forWithdrawalAmount: number) => {
      http.answers[first] = answer(1, { paymentStatistics: { ...statistics, forWithdrawalAmount } });
      page.goRefresh();
      await settle();
    };
    await readBalance(50);
    await tap('withdraw');
    await tap('yes withdraw');
    await readBalance(0);
    await readBalance(30);
    http.answers[payout] = {};
    await tap('withdraw');
    await tap('yes withdraw');
    expect(element.textContent).toContain('Your request has been processed');
    expect(http.to(payout)).toHaveLength(2);
  });

  it('asks for no payout until the address is accepted, and leaves the stored one as it is', async () => {
    const { element, get, http, tap } = await openHistory({ [verification]: { status: 422 } }, false);
    const confirmAddress = async () => {
      await tap('withdraw');
      await tap('yes withdraw');
      const field = element.querySelector('textarea')!;
      field.value = ' new@vendaro.test\n';
      field.dispatchEvent(new Event('input'));
      await tap('Confirm');
    };
    await confirmAddress();
    expect(http.to(payout)).toEqual([]);
    http.answers[verification] = {};
    await confirmAddress();
    expect(http.to(verification).at(-1)?.body).toBe('{"email":"new@vendaro.test"}');
    expect(http.to(payout).map(({ body }) => body)).toEqual(['null']);
    expect(get(SessionService).currentUser).toMatchObject({ email: 'eli@vendaro.test', emailVerified: true });
  });

  it('lets the back key close the question, then answer the result, and only then leave the role', async () => {
    const { get, http, tap, pressBack, settle, visited } = await openHistory();
    await tap('withdraw');
    await pressBack();
    expect(http.to(payout)).toEqual([]);
    await tap('withdraw');
    await tap('yes withdraw');
    await settle(1000);
    await pressBack();
    expect([http.to(first).length, visited]).toEqual([2, []]);
    await settle(1000);
    await pressBack();
    expect([visited, await get(SessionService).getTypeLogin()]).toEqual([['start-menu'], null]);
  });
});
