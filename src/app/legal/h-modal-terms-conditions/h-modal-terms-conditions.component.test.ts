/*
 * Drives the confirm layer through its real field and buttons, to pin down when each answer is
 * sent.
 */
import { TestBed } from '@angular/core/testing';
import { HModalTermsConditionsComponent } from './h-modal-terms-conditions.component';

it('OK waits for exactly the confirm word, and cancel never does', () => {
  const fixture = TestBed.createComponent(HModalTermsConditionsComponent);
  const inputs = { type: 'ok&cancel', keyBlockOkButton: 'AGREE', messages: [{ style: 'default', message: 'Other' }] };
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  const answers: string[] = [];
  fixture.componentInstance.envOk.subscribe(() => answers.push('ok'));
  fixture.componentInstance.envCancel.subscribe(() => answers.push('cancel'));
  fixture.detectChanges();
  const element: HTMLElement = fixture.nativeElement;
  const field = element.querySelector('input')!;
  expect(field.placeholder).toBe('Please enter AGREE here');
  // The message passed in must not appear, because this layer has its own fixed text.
  expect(element.textContent).not.toContain('Other');

  // Wrong case, a trailing space, then the exact word.
  for (const text of ['agree', 'AGREE ', 'AGREE']) {
    field.value = text;
    field.dispatchEvent(new Event('input'));
    fixture.detectChanges();
    element.querySelectorAll<HTMLElement>('h-button button').forEach((button) => button.click());
  }
  // Each round clicks all the buttons: the first two yield just a cancel, the third an ok and then
  // a cancel.
  expect(answers).toEqual(['cancel', 'cancel', 'ok', 'cancel']);
});
