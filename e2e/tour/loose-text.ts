/** Runs in the page: texts that leave the screen or their box, are cut off by one, or break inside a word. */
export function looseText(): string[] {
  // A set, as one text can meet the same fault in several of its line rects.
  const found = new Set<string>();
  const tolerance = 2;

  const report = (text: string, fault: string) => found.add(`"${text.trim().slice(0, 60)}" ${fault}`);
  const name = (element: Element) =>
    element.tagName.toLowerCase() + [...element.classList].map((one) => `.${one}`).join('');

  // Climbs from the text's own element towards the page and ends at the first fault, so a rect is
  // blamed on the innermost box that it leaves.
  function check(text: string, element: Element, rect: DOMRect): void {
    // Glyphs stand out of tight lines by a part of their height.
    const slack = tolerance + rect.height * 0.2;
    // Turned off once a box scrolls that way: from there outward the text can be brought into
    // view, so edges on that axis no longer count.
    let horizontal = true;
    let vertical = true;
    let isOut = false;
    for (let box: Element | null = element; box && box !== document.body; box = box.parentElement) {
      const style = getComputedStyle(box);
      // Neither has edges to judge: overflow does not apply to inline boxes, and `contents` makes
      // no box at all.
      if (style.display === 'inline' || style.display === 'contents') continue;
      const edges = box.getBoundingClientRect();
      const canScroll = (overflow: string) => overflow === 'auto' || overflow === 'scroll';
      if (canScroll(style.overflowX) && box.scrollWidth > box.clientWidth) horizontal = false;
      if (canScroll(style.overflowY) && box.scrollHeight > box.clientHeight) vertical = false;
      const isCut = style.overflowX !== 'visible';
      const isSeen =
        style.borderTopWidth !== '0px' ||
        style.backgroundImage !== 'none' ||
        !/, 0\)|transparent/.test(style.backgroundColor);
      const isShortened = style.textOverflow === 'ellipsis' || style.webkitLineClamp !== 'none';
      // An ellipsis or a line clamp shows the reader that words are missing, so boxes further out
      // are not judged either.
      if (isCut && isShortened) return;
      if (isCut || (isSeen && !isOut)) {
        const fault = isCut ? 'is cut off by' : 'leaves';
        const isWide = rect.left < edges.left - tolerance || rect.right > edges.right + tolerance;
        // A rect 20 pixels high has a slack of 2 + 4 = 6 above and below, while the sides allow
        // only 2.
        const isHigh = rect.top < edges.top - slack || rect.bottom > edges.bottom + slack;
        if ((horizontal && isWide) || (vertical && isHigh)) return void report(text, `${fault} ${name(box)}`);
      }
      // A badge may hang over the edge of its card.
      if (style.position === 'absolute' || style.position === 'fixed') isOut = true;
      if (box.classList.contains('page')) break;
    }
    // Reached when no box has reported or shortened the text. Leaving the screen at the top or
    // bottom is not a fault here.
    if (horizontal && (rect.left < -tolerance || rect.right > innerWidth + tolerance))
      report(text, 'leaves the screen');
  }

  const isHidden = (element: Element) => {
    if (!element.checkVisibility({ opacityProperty: true, visibilityProperty: true })) return true;
    // Words for screen readers only.
    const { clipPath, clip } = getComputedStyle(element);
    return clipPath.startsWith('inset(50') || clip !== 'auto' || element.closest('[inert]') !== null;
  };

  const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) {
    const node = texts.currentNode as Text;
    const element = node.parentElement!;
    if (!node.data.trim() || isHidden(element)) continue;
    const range = document.createRange();
    range.selectNodeContents(node);
    for (const rect of range.getClientRects()) if (rect.width > 1 && rect.height > 1) check(node.data, element, rect);
    // Codes, links, e-mail addresses and endless words may break anywhere.
    for (const word of node.data.matchAll(/(?<!\S)\p{L}{1,20}(?![^\s.,:;!?])/gu)) {
      range.setStart(node, word.index);
      range.setEnd(node, word.index + word[0].length);
      // A word on one line mostly has a single rect. Further ones count only if they start about
      // where the first ends, or lower, which means another line.
      const [start, ...rest] = range.getClientRects();
      if (rest.some((rect) => rect.top >= start.bottom - tolerance)) report(word[0], 'breaks inside');
    }
  }

  // Placeholders are not among the document's text nodes, so the walk above misses them; a canvas
  // measures their width in the same font.
  const brush = document.createElement('canvas').getContext('2d')!;
  for (const input of document.querySelectorAll('input')) {
    if (input.value || !input.placeholder || isHidden(input)) continue;
    const style = getComputedStyle(input);
    brush.font = getComputedStyle(input, '::placeholder').font;
    // `clientWidth` includes the padding: 200 with 16 on each side leaves 168, so a placeholder is
    // reported when it is wider than 170.
    const room = input.clientWidth - parseFloat(style.paddingLeft) - parseFloat(style.paddingRight);
    if (brush.measureText(input.placeholder).width > room + tolerance)
      report(input.placeholder, 'is too long for its field');
  }
  return [...found];
}
