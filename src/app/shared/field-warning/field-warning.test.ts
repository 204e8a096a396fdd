import { FormControl, FormGroup, Validators } from '@angular/forms';
import { warnFirstInvalid } from './field-warning';

it('points at one field, the first that fails in the order asked for', () => {
  vi.useFakeTimers();
  const page = document.createElement('div');
  page.innerHTML = '<p formControlName="email"></p><p formControlName="password"></p><p data-field="rules"></p>';
  document.body.append(page);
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
