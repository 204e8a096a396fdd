import { platformName } from './device';

const NUMBER_FIELDS = 'input:is([type=tel], [type=number], [inputmode=tel], [inputmode=numeric], [inputmode=decimal])';

/** The bar over an iPhone's keyboard, with arrows and Done: its number pads have no return key. */
export async function showKeyboardBar(): Promise<void> {
  if (platformName !== 'ios') return;
  const { Keyboard } = await import('@capacitor/keyboard');
  await Keyboard.setAccessoryBarVisible({ isVisible: true });
}

/** An open keyboard takes its room from the window; an iPhone then doesn't scroll to the field by itself. */
export function keepFieldInView(): void {
  let height = innerHeight;
  addEventListener('resize', () => {
    const isLower = innerHeight < height;
    height = innerHeight;
    const field = document.activeElement;
    if (isLower && field?.matches('input, textarea')) field.scrollIntoView({ block: 'center' });
  });
}

/** A number pad may write Arabic digits, or those of any other script, where fields and back end know only ours. */
export function takeAllDigits(): void {
  const onText = (event: Event) => {
    const { type, data, inputType, cancelable, isComposing } = event as InputEvent;
    const field = event.target as HTMLInputElement;
    const isTyping = type === 'beforeinput';
    const text = (isTyping ? data : field.value) ?? '';
    const ours = ourDigits(text);
    if (ours === text || !field.matches(NUMBER_FIELDS) || (isTyping && !cancelable)) return;

    if (type !== 'compositionend') event.stopPropagation();
    // An input method would write it once more.
    if (isComposing) return;
    if (isTyping) {
      event.preventDefault();
      // Masks listen for it, and not every browser tells them of the command.
      const isTaken = field.dispatchEvent(new InputEvent(type, { data: ours, inputType, cancelable, bubbles: true }));
      if (isTaken) document.execCommand('insertText', false, ours);
    } else {
      const { selectionStart, selectionEnd } = field;
      field.value = ours;
      field.setSelectionRange(selectionStart, selectionEnd);
      field.dispatchEvent(new InputEvent('input', { bubbles: true }));
    }
  };
  // What the phone fills in comes without the first one, and what is being composed can't be held back.
  for (const type of ['beforeinput', 'input', 'compositionend']) addEventListener(type, onText, true);
}

function ourDigits(text: string): string {
  const ours = (digit: string) => {
    // In each script they follow one another from 0 on.
    let value = 0;
    while (/\p{Nd}/u.test(String.fromCodePoint(digit.codePointAt(0)! - value - 1))) value++;
    return String(value % 10);
  };
  return text.replace(/\p{Nd}/gu, ours).replace('٫', '.');
}
