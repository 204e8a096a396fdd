import { platformName } from './device';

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
