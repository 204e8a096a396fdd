import { Plugin } from './plugin.ts';

const PREFIX = 'capacitor-storage_';

interface Item {
  prefixedKey: string;
  data: string;
}

export class Keystore extends Plugin {
  readonly name = 'SecureStorage';
  readonly methods = {
    internalGetPrefixedKeys: () => ({ keys: [...this.items.keys()] }),
    internalGetItem: ({ prefixedKey }: Item) => ({ data: this.items.get(prefixedKey) ?? null }),
    internalSetItem: ({ prefixedKey, data }: Item) => this.ready.then(() => void this.items.set(prefixedKey, data)),
    internalRemoveItem: ({ prefixedKey }: Item) => this.ready.then(() => ({ success: this.items.delete(prefixedKey) })),
    internalClearItemsWithPrefix: () => this.ready.then(() => this.items.clear()),
  };
  private readonly items = new Map<string, string>();
  private ready = Promise.resolve();

  get(key: string): string | undefined {
    return this.items.get(PREFIX + key);
  }

  /** A slow keystore: nothing is written until the steps are done. */
  async stallDuring(steps: () => Promise<void>): Promise<void> {
    this.ready = steps();
    await this.ready;
  }
}
