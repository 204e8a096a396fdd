/*
 * Plays taps on a small page and checks which clicks get through once the page has changed under
 * the finger. A click counts as pressed when it bubbles up to the recorder on the document, so a
 * dropped one leaves no id in `pressed`. The listeners are installed once for all tests, while the
 * page is built anew for each. Layout and time are simulated: positions come from each control's
 * `top`, and `tap` moves the timers and the click's time stamp together.
 */
import { comeUnasked, dropStrayTaps, waitForRest } from './stray-taps';

const page = `
  <div class="page">
    <button id="open" style="top: 0">Open</button>
    <button id="plus" style="top: 30px">+</button>
    <label id="label" style="top: 60px">Agree<input id="box" type="checkbox" /></label>
  </div>`;

describe('stray taps', () => {
  const pressed: string[] = [];
  /** Far ahead of the real one, which the click that a label passes on has. */
  let time = 1e15;
  document.addEventListener('click', ({ target }) => pressed.push((target as Element).id));
  const listen = vi.spyOn(document, 'addEventListener');
  dropStrayTaps();
  // The spy lets the calls through, so the listeners do work; their arguments are copied before
  // the restore, for `removeEventListener` needs the same ones.
  const listeners = [...listen.mock.calls];
  listen.mockRestore();
  // Other files' tests may run in the same document.
  afterAll(() => listeners.forEach((listener) => document.removeEventListener(...listener)));

  beforeEach(() => {
    vi.useFakeTimers();
    pressed.length = 0;
    // Keeps the last tap of one test from passing for the first half of a double tap in the next.
    time += 10_000;
    document.body.innerHTML = page;
    // No layout here: a control lies where its style puts it.
    vi.spyOn(HTMLElement.prototype, 'getBoundingClientRect').mockImplementation(function (this: HTMLElement) {
      return new DOMRect(0, parseInt(this.style.top) || 0, 100, 30);
    });
    // Where two controls overlap, the later one in the document lies on top, hence `findLast`.
    document.elementFromPoint = (_x, y) =>
      [...document.querySelectorAll<HTMLElement>('[style*=top]')].findLast((one) => {
        const top = parseInt(one.style.top);
        return y >= top && y < top + 30;
      }) ?? null;
  });

  afterEach(() => vi.useRealTimers());

  // `ms` is the pause since the tap before, and `detail` the browser's count of clicks. 0 stands
  // for a key, whose click has no pointer going up.
  function tap(id: string, ms = 200, pointerType = 'touch', detail = 1): void {
    time += ms;
    vi.advanceTimersByTime(ms);
    const element = document.getElementById(id)!;
    const at = { bubbles: true, cancelable: true, clientX: 5, clientY: parseInt(element.style.top) + 5 };
    element.dispatchEvent(Object.assign(new Event('pointerdown', at), { pointerType }));
    if (detail) element.dispatchEvent(new Event('pointerup', at));
    const click = new MouseEvent('click', { ...at, detail });
    Object.defineProperty(click, 'timeStamp', { value: time });
    element.dispatchEvent(click);
  }

  const replace = (html: string) => (document.querySelector('.page')!.innerHTML = html);
  const changes: Record<string, () => unknown> = {
    'a dialog came up': () =>
      document.body.insertAdjacentHTML(
        'beforeend',
        '<dialog open><button id="open" style="top: 0">Open</button></dialog>',
      ),
    'another control took its place': () => replace('<button id="open" style="top: 0">Open</button>'),
    'the control got other words': () => (document.getElementById('open')!.textContent = 'Done'),
    'a control moved up': () => (document.getElementById('plus')!.style.top = '0'),
  };
  it.each(Object.entries(changes))('drops the second half of a double tap when %s', (_, change) => {
    tap('open');
    change();
    // The control now at the top edge. After 'a control moved up' both are there, and the last,
    // `plus`, is the one on top.
    const [id] = ['open', 'plus'].filter((one) => document.getElementById(one)?.style.top === '0px').slice(-1);
    const last = [...document.querySelectorAll(`#${id}`)].at(-1)!;
    last.id = 'came';
    // These come 200, 400 and 600 ms after the first press, and none may count. The next, after a
    // pause of 400 ms, does.
    for (let i = 0; i < 3; i++) tap('came');
    expect(pressed).toEqual(['open']);
    tap('came', 400);
    expect(pressed).toEqual(['open', 'came']);
  });

  it('drops it, too, on what reached under the pressed control and is laid bare', () => {
    replace('<button id="card" style="top: 20px">Job</button><button id="cross" style="top: 0">×</button>');
    tap('cross');
    document.getElementById('cross')!.remove();
    // Lands at y = 25, which the cross covered (0 to 30) although the card already reached there
    // (20 to 50).
    tap('card');
    expect(pressed).toEqual(['cross']);
  });

  it('lets what lay there before be pressed as fast as one likes, a label with its field, too', () => {
    for (const id of ['open', 'plus', 'plus', 'plus', 'label']) tap(id, 100);
    expect(pressed).toEqual(['open', 'plus', 'plus', 'plus', 'label', 'box']);
  });

  it('goes by the pointer that came down, and by the count of clicks', () => {
    tap('open');
    replace('<button id="open" style="top: 0">Next</button>');
    tap('open', 200, 'mouse');
    replace('<button id="open" style="top: 0">Last</button>');
    // The same 200 ms as the mouse click before, which counts; here the count of 2 tells the
    // second half of a double click.
    tap('open', 200, 'mouse', 2);
    expect(pressed).toEqual(['open', 'open']);
  });

  it('gives what was marked no tap until the finger has rested, but a key, and shows it', () => {
    const came = () => document.querySelector<HTMLElement>('.page')!;
    const isPale = () => came().matches('[data-just-came]');
    tap('open');
    waitForRest(came());
    // `plus` has neither moved nor changed, and 700 ms lie between the taps: the mark alone holds
    // them back.
    for (let i = 0; i < 3; i++) tap('plus', 700);
    tap('plus', 100, 'touch', 0);
    expect([pressed, isPale()]).toEqual([['open', 'plus'], true]);
    vi.advanceTimersByTime(1000);
    expect(isPale()).toBe(false);
    waitForRest(came());
    // The finger had rested for a second before this mark, so both taps count.
    for (let i = 0; i < 2; i++) tap('open', 400);
    expect(pressed).toEqual(['open', 'plus', 'open', 'open']);
    vi.advanceTimersByTime(5000);
    comeUnasked(came());
    expect(isPale()).toBe(true);
  });
});
