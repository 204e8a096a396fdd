/*
 * Checks how the completed-job page labels a paid tip or offers the chooser, and that it ignores a
 * payment that isn't its own.
 */
import { TestBed } from '@angular/core/testing';
import { Job, type Json } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { PaymentService } from '@core/services/money/payment.service';
import { openScreen } from '@testing/open-screen';
import { JobTimelineConsumerJobCompletedComponent } from './job-timeline-consumer-job-completed.component';

function open(paymentDetails?: Json) {
  // The job is put into the service before the screen opens, because the page starts its timeline
  // on init.
  const job = new Job({ uuid: 'j1', paymentDetails, jobEvents: [{ id: 1, name: 'jobCompleted' }] });
  return openScreen(JobTimelineConsumerJobCompletedComponent, {
    before: () => (TestBed.inject(JobService).selectTimelineJob = job),
  });
}

describe('job-completed page', () => {
  const jobAddons = [{ total: '25.00' }, { total: 40, rejectedByConsumer: true }];
  // 7.5 of 60 is 12.5%, rounded up to 13. A null total counts as 0, so no share is shown. Without
  // a total, 55 and the accepted 25 make 80, of which 8 is 10%; the rejected 40 is left out.
  it.each([
    [{ total: '60.00', tips: 7.5 }, 'SELECTED TIP 13% $7.5'],
    [{ total: null, jobCost: 50, tips: '5.00' }, 'SELECTED TIP $5.00'],
    [{ jobCost: 55, jobAddons, tips: 8 }, 'SELECTED TIP 10% $8'],
    [{ total: 60, tips: '0.00' }, 'PLEASE SELECT A TIP'],
    [undefined, 'PLEASE SELECT A TIP'],
  ])('with the payment %j shows %s', async (payment, text) => {
    const screen = await open(payment);
    expect(screen.element.querySelector('.paid, tip-chooser')?.textContent?.trim()).toBe(text);
  });

  it('takes no tip for its own that was paid after its payment was left', async () => {
    const screen = await open({ total: 60 });
    screen.page.payType({ amount: 6, percent: 10 });
    await screen.settle();
    // The false clears the tip in payment, so the true that follows finds none to label.
    for (const isPaid of [false, true]) TestBed.inject(PaymentService).envPayTip.emit(isPaid);
    expect(screen.page.labelInputTip).toBe('');
  });
});
