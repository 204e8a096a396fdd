import { platformName } from './device';

/** The bar over an iPhone's keyboard, with arrows and Done: its number pads have no return key. */
export async function showKeyboardBar(): Promise<void> {
  if (platformName !== 'ios') return;
  const { Keyboard } = await import('@capacitor/keyboard');
  await Keyboard.setAccessoryBarVisible({ isVisible: true });
}
