/*
 * Renders the button once per type and counts the events from a click on its first element, first
 * enabled and then disabled. The rows pin down that some types still raise the event when
 * `isEnabled` is false.
 */
import { TestBed } from '@angular/core/testing';
import { HButtonComponent } from './h-button.component';

it.each([
  ['card_job', 1, 0],
  ['native-default', 1, 0],
  ['btn-style-v2', 1, 0],
  ['start-big-mebu', 1, 0],
  ['start-cmall-mebu', 1, 0],
  ['default', 1, 1],
  ['card_job_v2', 1, 1],
  ['close-btn', 1, 1],
  ['driver-status-btn', 0, 0],
  ['unknown', 0, 0],
])('a tap on "%s" raises %i event, and %i once it is disabled', (type, enabled, disabled) => {
  const fixture = TestBed.createComponent(HButtonComponent);
  let taps = 0;
  fixture.componentInstance.envOnTap.subscribe(() => taps++);
  const tap = (isEnabled: boolean) => {
    // Both taps use the same component, so the counter starts afresh.
    taps = 0;
    fixture.componentRef.setInput('type', type);
    fixture.componentRef.setInput('isEnabled', isEnabled);
    fixture.detectChanges();
    // A type that renders no element counts as zero taps instead of throwing.
    fixture.nativeElement.firstElementChild?.click();
    return taps;
  };
  expect([tap(true), tap(false)]).toEqual([enabled, disabled]);
});
