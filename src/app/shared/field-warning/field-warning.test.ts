/*
 * Runs the field warnings against elements in the document with fake timers, and reads the outcome
 * back from the `.tooltip` elements. One test follows a form through three rounds of mending, the
 * other checks the scroll distance and the colour. Timers are faked before the first warning, so
 * that the test can move a tooltip's time along by hand.
 */
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { checkForm, warnFirstInvalid } from './field-warning';

it('points at one field, the first that fails in the order asked for', () => {
  vi.useFakeTimers();
  const page = document.createElement('div');
  page.innerHTML = '<p formControlName="email"></p><p formControlName="password"></p><p data-field="rules"></p>';
  document.body.append(page);
  // The form lists `rules` before `password`, while `texts` has them the other way round. Both are
  // invalid at first, so 'Password?' can only come from the order of `texts`.
  const form = new FormGroup({
    email: new FormControl('a@example.com', Validators.required),
    rules: new FormControl(false, Validators.requiredTrue),
    password: new FormControl('', Validators.required),
  });
  const texts = { email: 'Email?', password: 'Password?', rules: 'Rules?' };
  const shown = () => [...document.querySelectorAll('.tooltip')].map((tooltip) => tooltip.textContent);

  expect(warnFirstInvalid(page, form, texts)).toBe(true);
  expect(shown()).toEqual(['Password?']);
  vi.advanceTimersByTime(4000);
  form.patchValue({ password: 'secret words' });
  expect(warnFirstInvalid(page, form, texts)).toBe(true);
  expect(shown()).toEqual(['Rules?']);
  vi.advanceTimersByTime(4000);
  form.patchValue({ rules: true });
  expect(warnFirstInvalid(page, form, texts)).toBe(false);
  expect(shown()).toEqual([]);
  page.remove();
  vi.useRealTimers();
});

it.each([
  { above: undefined, yellow: undefined, scrolled: 450, ground: '#FF0000' },
  { above: 60, yellow: true, scrolled: 440, ground: '#FFFF00' },
])('scrolls to $scrolled and warns on $ground', ({ above, yellow, scrolled, ground }) => {
  vi.useFakeTimers();
  const page = document.body.appendChild(document.createElement('div'));
  page.style.overflowY = 'auto';
  const field = page.appendChild(document.createElement('p'));
  // With the page's top at 0, the default gives 500 - 0 - 50 = 450, and an `above` of 60 gives
  // 440.
  field.getBoundingClientRect = () => new DOMRect(0, 500, 100, 40);
  const checks = [
    { at: page, fails: false, text: 'Photo?' },
    { at: field, fails: true, text: 'Store?', yellow },
  ];

  expect(checkForm(page, checks, above)).toBe(false);
  const tooltip = document.querySelector<HTMLElement>('.tooltip')!;
  expect([page.scrollTop, tooltip.style.getPropertyValue('--tooltip-ground')]).toEqual([scrolled, ground]);
  vi.advanceTimersByTime(4000);
  page.remove();
  vi.useRealTimers();
});
