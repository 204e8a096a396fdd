/*
 * Opens layers over a small page and reads back which `<b>` texts can still be reached. `open`
 * adds a layer and shields at once, and the function it returns shields again by itself. The walk
 * up from a layer ends at `.page`, so "other page" stays within reach throughout.
 */
import { Layers } from './layers';

function setUp() {
  const layers = new Layers();
  const ground = document.createElement('div');
  ground.innerHTML = `
    <b>other page</b>
    <div class="page">
      <header><b>back</b></header>
      <main><b>done</b><div id="tip"><b>15%</b></div></main>
      <footer><b>pay</b></footer>
      <div id="question"><b>yes</b></div>
      <div class="toasts"><b>toast</b></div>
    </div>`;
  const find = (selector: string) => ground.querySelector<HTMLElement>(selector)!;
  // `inert` tells only of the element itself though it holds for all within, so the ancestors are
  // asked too.
  const isInert = (part: HTMLElement | null): boolean => !!part && (part.inert || isInert(part.parentElement));
  return {
    layers,
    find,
    /** As a dialog does: it tells of itself, and is drawn. */
    open: (selector: string) => {
      const remove = layers.add(() => {}, find(selector));
      layers.shield();
      return remove;
    },
    reachable: () =>
      [...ground.querySelectorAll('b')].filter((part) => !isInert(part)).map(({ textContent }) => textContent),
  };
}

describe('layers', () => {
  it('leave only the top one within reach, also one that comes up in what lay beside the other', () => {
    const { open, reachable } = setUp();
    const all = reachable();
    const closeQuestion = open('#question');
    expect(reachable()).toEqual(['other page', 'yes', 'toast']);
    // The tip lies in `main`, which the question has made inert. The new walk starts at the tip,
    // so it frees `main` and holds the question instead.
    const closeTip = open('#tip');
    expect(reachable()).toEqual(['other page', '15%', 'toast']);
    closeQuestion();
    expect(reachable()).toEqual(['other page', '15%', 'toast']);
    closeTip();
    expect(reachable()).toEqual(all);
  });

  it('hold what the page draws or frees meanwhile, and never free what it holds itself', () => {
    const { layers, find, open, reachable } = setUp();
    // Inert before the layer opens, so it counts as the page's own, and "back" is still missing
    // once the layer has closed.
    find('header').inert = true;
    const close = open('#question');
    find('footer').inert = false;
    find('footer').insertAdjacentHTML('beforebegin', '<b>new</b>');
    // The footer was held before, so it is taken again although the page has freed it.
    layers.shield();
    expect(reachable()).toEqual(['other page', 'yes', 'toast']);
    close();
    expect(reachable()).toEqual(['other page', 'done', '15%', 'new', 'pay', 'yes', 'toast']);
  });
});
