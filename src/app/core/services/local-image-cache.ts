import { type Picture, decodePicture, jpegDataUrl } from '../../platform/images';

/** The pictures that ship with the app, by their paths. */
export class LocalImageCache {
  static readonly stores = new Map<string, string>();

  /** Answers at once: with the picture's own address until its data has been read. */
  static getSrc(path: string): string {
    if (!this.stores.has(path)) void this.loadSrc(path);
    return this.stores.get(path) ?? path;
  }

  /** Keeps the picture in memory, so that a page shows it in its first frame. */
  static async loadSrc(path: string): Promise<string> {
    this.stores.set(path, path);
    try {
      this.stores.set(path, jpegDataUrl(await decodePicture(path)));
    } catch {
      console.warn(`There is no picture at ${path}.`);
    }
    return this.stores.get(path)!;
  }

  /** For map pins; not kept. */
  static loadImageSource(path: string): Promise<Picture> {
    return decodePicture(path);
  }
}
