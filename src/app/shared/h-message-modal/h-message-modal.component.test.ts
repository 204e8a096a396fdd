/*
 * Drives the inline message dialog through its rendered fields and buttons and records what its
 * two outputs emit, in order. The cases cover the word that unlocks OK, the text handed over with
 * OK, and the default type with its single button.
 */
import { openDialog } from '@testing/open-dialog';
import { HMessageModalComponent } from './h-message-modal.component';

function open(inputs: Partial<HMessageModalComponent>) {
  const dialog = openDialog(HMessageModalComponent);
  const heard: unknown[] = [];
  // Inputs are set before the first detectChanges, so the first rendering already has them.
  for (const [name, value] of Object.entries(inputs)) dialog.fixture.componentRef.setInput(name, value);
  dialog.fixture.componentInstance.envOk.subscribe((text) => heard.push(['ok', text]));
  dialog.fixture.componentInstance.envCancel.subscribe(() => heard.push('cancel'));
  dialog.fixture.detectChanges();
  // Setting value from code fires no event, so the input event is sent by hand for the component
  // to notice the text.
  const type = (selector: string, text: string) => {
    const field = dialog.element.querySelector<HTMLInputElement>(selector)!;
    field.value = text;
    field.dispatchEvent(new Event('input'));
    dialog.fixture.detectChanges();
    return field;
  };
  return { ...dialog, heard, type };
}

describe('inline message dialog', () => {
  it('enables OK for exactly the word to type', () => {
    const { button, type, tap, heard } = open({ type: 'ok&cancel', keyBlockOkButton: 'DELETE', okLabelBtn: 'OK' });
    // Near misses: nothing, wrong case, a space before or after, and one letter short. The
    // comparison is strict and trims nothing.
    for (const text of ['', 'delete', ' DELETE', 'DELET', 'DELETE ']) {
      expect(type('input', text).placeholder).toBe('Please enter DELETE here');
      expect(button('OK').disabled, `"${text}"`).toBe(true);
    }
    type('input', 'DELETE');
    tap('OK');
    // Without isTextField the emitted value is undefined, and the typed word isn't passed on.
    expect(heard).toEqual([['ok', undefined]]);
  });

  it('hands over the text of its field, an emptied one too', () => {
    const { type, tap, heard } = open({
      type: 'ok&cancel',
      isTextField: true,
      textFieldValue: 'Late',
      okLabelBtn: 'OK',
    });
    tap('OK');
    // An emptied field must arrive as '' and not fall back to 'Late' or undefined.
    type('textarea', '');
    tap('OK');
    expect(heard).toEqual([
      ['ok', 'Late'],
      ['ok', ''],
    ]);
  });

  it('has one button by default, and it cancels like the title strip', () => {
    // The single button carries the cancel label, so tapping this 'OK' emits envCancel, not envOk.
    const { element, tap, heard } = open({ cancelLabelBtn: 'OK' });
    tap('OK');
    tap('Close');
    expect(heard).toEqual(['cancel', 'cancel']);
    expect(element.querySelectorAll('h-button')).toHaveLength(1);
  });
});
