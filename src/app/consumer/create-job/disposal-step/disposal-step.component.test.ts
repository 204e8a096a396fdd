/*
 * Drives the disposal step through the debris page, with `goPay` replaced by prepared answers. The
 * tests follow one NEXT tap from the item check through the estimate to the summary, including a
 * missing way station, a failed request and a page that opens during the wait.
 */
import { Job, type PriceEstimate } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { PaymentService } from '@core/services/money/payment.service';
import { openScreen } from '@testing/open-screen';
import { ConsumerCreateJobDebrisItemseComponent } from '../consumer-create-job-debris-itemse/consumer-create-job-debris-itemse.component';

const found = { waystation: { uuid: 'w1' } } as PriceEstimate;

/** An edited debris job, with a server that has no reference data. */
async function open(jobContentItems: object[] = [{ id: 4, wasteBag: { id: 2 }, quantity: 3, weight: 40 }]) {
  const screen = await openScreen(ConsumerCreateJobDebrisItemseComponent, {
    before: ({ get }) => {
      // The form has to exist and the edited job has to be set before the page is created, since
      // `openScreen` builds it right after this.
      get(JobService).initSelectJobForm();
      get(JobService).selectEditJob = new Job({ uuid: 'j1', type: { value: 'disposal' }, jobContentItems });
    },
  });
  const goPay = vi.spyOn(screen.get(PaymentService), 'goPay');
  return { ...screen, goPay, hasWarning: () => !!screen.element.querySelector('.notice') };
}

describe('the estimate of a disposal', () => {
  it('is not asked for without an item', async () => {
    const screen = await open([]);
    await screen.tap('NEXT');
    expect(screen.goPay).not.toHaveBeenCalled();
  });

  it('warns of a missing way station until the next try, and goes on only with one', async () => {
    const screen = await open();
    // Three tries in a row: an estimate without a way station, a failed request, then a usable
    // one. The failure must leave neither the old warning nor the loader behind.
    screen.goPay
      .mockResolvedValueOnce({} as PriceEstimate)
      .mockRejectedValueOnce(undefined)
      .mockResolvedValue(found);
    await screen.tap('NEXT');
    expect([screen.hasWarning(), screen.visited]).toEqual([true, []]);
    await screen.tap('NEXT');
    expect([screen.hasWarning(), screen.visited, screen.hasLoader()]).toEqual([false, [], false]);
    await screen.tap('NEXT');
    expect(screen.visited).toEqual(['summary_consumer_create_job']);
    expect(screen.get(JobService).selectItemsFormDebris).toMatchObject([{ id: 4, type: 'bag', typeBag: 2 }]);
  });

  it('is asked for once, and lays no summary over a page that has opened meanwhile', async () => {
    const screen = await open();
    let answer!: (estimate: PriceEstimate) => void;
    // The request stays open until `answer` is called, so the second tap and the covering page
    // both fall into the wait.
    screen.goPay.mockReturnValue(new Promise((resolve) => (answer = resolve)));
    await screen.tap('NEXT');
    await screen.tap('NEXT');
    await screen.cover();
    answer(found);
    await screen.settle();
    expect([screen.goPay.mock.calls.length, screen.visited]).toEqual([1, []]);
  });
});
