import { TestBed } from '@angular/core/testing';
import { Job } from '@core/models';
import { fakeCore } from '@testing/fakes';
import { DriverJobCardComponent } from './driver-job-card.component';

describe('DriverJobCardComponent', () => {
  it.each([
    ['delivery', '2031-03-05 17:00:00', /^TIME\d+:00 [ap]m -\d+:00 [ap]mWednesday,Mar 5$/],
    ['disposal', '2031-03-05 17:00:00', /^TIME\d+:00 [ap]m,Wednesday,Mar 5$/],
    ['delivery', '0000-00-00 00:00:00', /^TIMETime not specified$/],
    ['disposal', null, /^TIMETime not specified$/],
  ])('writes the time of a %s at %s', (value, scheduledTime, expected) => {
    fakeCore();
    const fixture = TestBed.createComponent(DriverJobCardComponent);
    fixture.componentRef.setInput('job', new Job({ uuid: 'j1', type: { value }, scheduledTime }));
    fixture.detectChanges();
    const words: string = fixture.nativeElement.querySelector('.time').textContent;
    expect(words.replace(/\u00a0/g, ' ').trim()).toMatch(expected);
  });
});
