/*
 * Renders the card with hand-made jobs and checks the labels of its buttons and the line for its
 * time. The raw jobs carry isPriceConfirmed, while the card chooses its buttons by
 * isPriceReviewed, so the table covers the way through Job as well.
 */
import { TestBed } from '@angular/core/testing';
import { Job } from '@core/models';
import { fakeCore } from '@testing/fakes';
import { HCardJobComponent } from './h-card-job.component';

describe('HCardJobComponent', () => {
  // Each row gives typeFun, the quote state, the status and the labels in their order. With state
  // 2 the list offers nothing, whatever the status, and oneCardPay never looks at the status.
  it.each<[string, number, string, string[]]>([
    ['listHome', -1, 'completed', ['Post Job for Quote']],
    ['listHome', 0, 'draft', ['chat']],
    ['listHome', 1, 'draft', ['REVIEW & PAY']],
    ['listHome', 1, 'unassigned', ['RESCHEDULE THE JOB', 'JOB TIMELINE']],
    ['listHome', 1, 'expired', ['RESCHEDULE THE JOB']],
    ['listHome', 1, 'completed', ['RATE & TIP']],
    ['listHome', 1, 'canceled', ['JOB TIMELINE']],
    ['listHome', 2, 'live', []],
    ['oneCardPay', 0, 'draft', ['chat', 'EDIT', 'DELETE']],
    ['oneCardPay', 1, 'draft', ['EDIT', 'DELETE']],
  ])('in %s, with quote state %i and status %s, offers %j', (typeFun, isPriceConfirmed, name, labels) => {
    fakeCore();
    const fixture = TestBed.createComponent(HCardJobComponent);
    fixture.componentRef.setInput('job', new Job({ uuid: 'j1', isPriceConfirmed, status: { name } }));
    fixture.componentRef.setInput('typeFun', typeFun);
    fixture.detectChanges();
    const words = [...fixture.nativeElement.querySelectorAll('.acts button span:last-child')];
    expect(words.map((span) => span.textContent.trim())).toEqual(labels);
  });

  it('says once that a job has no time', () => {
    fakeCore();
    const fixture = TestBed.createComponent(HCardJobComponent);
    const scheduledTime = '0000-00-00 00:00:00';
    fixture.componentRef.setInput('job', new Job({ uuid: 'j1', type: { value: 'delivery' }, scheduledTime }));
    fixture.detectChanges();
    // The whole text is compared, so a second "not specified" would fail.
    expect(fixture.nativeElement.querySelector('.time').textContent.trim()).toBe('TIME:Time not specified');
  });
});
