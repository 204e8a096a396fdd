/** Toasts, and what leads the Tab key round within a layer. */
const NEEDED = '.toasts, .cdk-focus-trap-anchor';

/** What a page or a dialog has drawn over itself, the newest on top. */
export class Layers {
  private readonly open: { dismiss: () => void; element?: HTMLElement }[] = [];
  /** What is inert for the top one's sake, and not for the page's own. */
  private beside = new Set<HTMLElement>();

  get size(): number {
    return this.open.length;
  }

  /** `dismiss` is the layer's own way out. Returns what to call once the layer is gone. */
  add(dismiss: () => void, element?: HTMLElement): () => void {
    const layer = { dismiss, element };
    this.open.push(layer);
    return () => {
      if (this.open.includes(layer)) this.open.splice(this.open.indexOf(layer), 1);
      this.shield();
    };
  }

  /**
   * Leaves only the top one to keys and screen readers, since Android's web view doesn't go by `aria-modal`. After each
   * drawing: that may have brought something new beside it, or have set `inert` by itself.
   */
  shield(): void {
    const former = this.beside;
    this.beside = new Set();
    let part = this.open.at(-1)?.element;
    while (part?.parentElement && !part.matches('.page, dialog')) {
      for (const other of part.parentElement.children as Iterable<HTMLElement>) {
        const isThePagesOwn = other.inert && !former.has(other);
        if (other !== part && !isThePagesOwn && !other.matches(NEEDED)) this.beside.add(other);
      }
      part = part.parentElement;
    }
    for (const other of former) if (!this.beside.has(other)) other.inert = false;
    for (const other of this.beside) other.inert ||= true;
  }

  dismissTop(): void {
    this.open.at(-1)?.dismiss();
  }
}
