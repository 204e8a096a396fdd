/** The pictures that ship with the app, by their paths. */
export class LocalImageCache {
  static readonly stores = new Map<string, string>();

  /** Answers at once: with the picture's own address until its data has been read. */
  static getSrc(path: string): string {
    if (!this.stores.has(path)) void this.loadSrc(path);
    return this.stores.get(path) ?? path;
  }

  /**
   * Keeps the picture in memory, so that a page shows it in its first frame. As the file has it: to write a large one
   * anew takes a phone half a second, in which nothing moves.
   */
  static async loadSrc(path: string): Promise<string> {
    this.stores.set(path, path);
    try {
      const source = await dataUrl(await fetchPicture(path));
      this.stores.set(path, source);
      return source;
    } catch {
      return path;
    }
  }
}

async function fetchPicture(path: string): Promise<Blob> {
  const response = await fetch(path);
  if (!response.ok) throw new Error(`There is no picture at ${path}.`);
  return response.blob();
}

export function dataUrl(blob: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result as string);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(blob);
  });
}
