import { dropStrayTaps } from './stray-taps';

describe('stray taps', () => {
  it('lets the second half of a double tap press nothing on what the first one brought', () => {
    document.body.innerHTML = `
      <div class="page"><button id="open"></button><button id="plus"></button></div>
      <dialog open><button id="done"></button></dialog>`;
    const pressed: string[] = [];
    for (const button of document.querySelectorAll('button')) {
      button.addEventListener('click', () => pressed.push(button.id));
    }
    dropStrayTaps();
    const tap = (id: string, detail: number) =>
      document.getElementById(id)!.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, detail }));

    tap('open', 1);
    tap('done', 2);
    expect(pressed).toEqual(['open']);
    tap('plus', 1);
    tap('plus', 2);
    tap('plus', 3);
    expect(pressed).toEqual(['open', 'plus', 'plus', 'plus']);
  });
});
