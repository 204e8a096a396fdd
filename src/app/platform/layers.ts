/** What a page or a dialog has drawn over itself, the newest on top. */
export class Layers {
  private readonly open: { dismiss: () => void }[] = [];

  get size(): number {
    return this.open.length;
  }

  /** `dismiss` is the layer's own way out. Returns what to call once the layer is gone. */
  add(dismiss: () => void): () => void {
    const layer = { dismiss };
    this.open.push(layer);
    return () => {
      if (this.open.includes(layer)) this.open.splice(this.open.indexOf(layer), 1);
    };
  }

  dismissTop(): void {
    this.open.at(-1)?.dismiss();
  }
}
