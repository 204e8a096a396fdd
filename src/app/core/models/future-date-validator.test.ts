/*
 * Checks the validator against a clock frozen at 1000 ms, where a date equal to now is still
 * refused.
 */
import { FormControl, FormGroup } from '@angular/forms';
import { futureDateValidator } from './future-date-validator';

it('refuses dates up to now, read from the named control', () => {
  vi.useFakeTimers({ now: 1000 });
  const errorsFor = (date: Date | null) => {
    const text = new FormControl('typed');
    // Building the group makes it the parent of `text`, through which the validator finds `date`.
    new FormGroup({ text, date: new FormControl(date) });
    return futureDateValidator('date')(text);
  };
  expect(errorsFor(new Date(1000))).toEqual({ validateMomentMinCurrent: { valid: false } });
  expect([errorsFor(new Date(1001)), errorsFor(null)]).toEqual([null, null]);
  expect(futureDateValidator('date')(new FormControl(new Date(0)))).toBeNull();
  vi.useRealTimers();
});
