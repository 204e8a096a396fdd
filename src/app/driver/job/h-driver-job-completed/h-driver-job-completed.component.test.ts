/*
 * Renders the completed card for different event histories and checks the amount in its two
 * places.
 */
import { TestBed } from '@angular/core/testing';
import { Job } from '@core/models';
import { HDriverJobCompletedComponent } from './h-driver-job-completed.component';

describe('the completed card', () => {
  it.each([
    ['the completion’s earnings', [7.5], '$7.50'],
    ['nothing for a completion without earnings', [null], ''],
    ['the review’s earnings', [7.5, 1200], '$1,200.00'],
    ['those of the completion after a review without any', [0, null], '$0.00'],
    ['the job’s when no event tells them', [null, null], '$64.00'],
  ])('shows %s in both places', (_, amounts, shown) => {
    const names = ['jobCompleted', 'reviewSubmitted'];
    // The index serves as the id and picks the name, so the first amount belongs to the completion
    // and the second to the review.
    const jobEvents = amounts.map((earnings, id) => ({ id, name: names[id], payload: { earnings } }));
    const job = new Job({ uuid: 'j1', earnings: 64, jobEvents });
    const fixture = TestBed.createComponent(HDriverJobCompletedComponent);
    fixture.componentRef.setInput('jobData', job);
    // The case with 7.5 and 1200 expects $1,200.00, so the first event must be the review: `Job`
    // has to put the later id in front.
    fixture.componentRef.setInput('jobEvent', job.jobEvents[0]);
    fixture.detectChanges();
    const text = (selector: string) => fixture.nativeElement.querySelector(selector).textContent;
    expect([text('header p'), text('header + p b')]).toEqual([shown, shown]);
  });
});
