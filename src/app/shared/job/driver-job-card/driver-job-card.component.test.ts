import { TestBed } from '@angular/core/testing';
import { Job, utcText } from '@core/models';
import { fakeCore } from '@testing/fakes';
import { DriverJobCardComponent } from './driver-job-card.component';

const tenOClock = utcText(new Date(2031, 2, 5, 10));

describe('DriverJobCardComponent', () => {
  it.each([
    ['delivery', tenOClock, /^TIME10:00 am -\d+:00 pmWednesday,Mar 5$/],
    ['disposal', tenOClock, /^TIME10:00 am,Wednesday,Mar 5$/],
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
