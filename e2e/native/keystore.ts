/*
 * Stands in for the phone's secure storage with a map outside the page, so items outlast a restart
 * of the app. Tests read or spoil an item by its plain key, while the app's calls carry the
 * prefixed one.
 */
import { Plugin } from './plugin.ts';

const PREFIX = 'capacitor-storage_';
const SPOILT = 'spoilt';

interface Item {
  prefixedKey: string;
  data: string;
}

export class Keystore extends Plugin {
  readonly name = 'SecureStorage';
  readonly methods = {
    internalGetPrefixedKeys: () => ({ keys: [...this.items.keys()] }),
    internalGetItem: ({ prefixedKey }: Item) => {
      // A missing item is answered with null, not with an error.
      const data = this.items.get(prefixedKey) ?? null;
      if (data === SPOILT) throw new Error('An OS error occurred (AEADBadTagException)');
      return { data };
    },
    internalSetItem: ({ prefixedKey, data }: Item) => this.ready.then(() => void this.items.set(prefixedKey, data)),
    internalRemoveItem: ({ prefixedKey }: Item) => this.ready.then(() => ({ success: this.items.delete(prefixedKey) })),
    internalClearItemsWithPrefix: () => this.ready.then(() => this.items.clear()),
  };
  private readonly items = new Map<string, string>();
  private ready = Promise.resolve();

  get(key: string): string | undefined {
    return this.items.get(PREFIX + key);
  }

  /** Android can't decrypt the item any more, until it is written anew. */
  spoil(key: string): void {
    this.items.set(PREFIX + key, SPOILT);
  }

  /** A slow keystore: nothing is written until the steps are done. */
  async stallDuring(steps: () => Promise<void>): Promise<void> {
    // Writes and removals wait for this promise, but reads don't. The steps must therefore not
    // wait for a write to finish, or neither would end.
    this.ready = steps();
    await this.ready;
  }
}
