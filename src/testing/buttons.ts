/** The button with these words, as a screen reader would name it. */
export function findButton(within: HTMLElement, words: string): HTMLButtonElement {
  const named = [...within.querySelectorAll('button')].find(
    (candidate) => (candidate.getAttribute('aria-label') ?? candidate.textContent ?? '').trim() === words,
  );
  if (!named) throw new Error(`There is no button "${words}".`);
  return named;
}
