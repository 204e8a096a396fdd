import { Injectable } from '@angular/core';
import { isPhone } from './device';

/** Where the values are kept for good. */
export interface Vault {
  load(): Promise<[key: string, value: string][]>;
  set(key: string, value: string): Promise<void>;
  remove(key: string): Promise<void>;
  clear(): Promise<void>;
}

/**
 * Texts by key, kept in the phone's keystore; in a browser in the tab's session storage, so that two tabs can be
 * two users. Everything is read once before the first page, answered from memory, and written behind in order.
 */
@Injectable({ providedIn: 'root' })
export class SecureStorage {
  /** Set when the phone refuses its keystore: the app goes on, but forgets the session when it ends. */
  failed = false;
  private readonly values = new Map<string, string>();
  private tail: Promise<unknown> = Promise.resolve();
  private vault: Vault = isPhone ? new KeystoreVault() : new BrowserVault();

  async load(vault: Vault = this.vault): Promise<void> {
    this.vault = vault;
    try {
      for (const [key, value] of await vault.load()) this.values.set(key, value);
    } catch (error) {
      this.failed = true;
      console.error('The secure storage does not open.', error);
    }
  }

  get(key: string): string | null {
    return this.values.get(key) ?? null;
  }

  set(key: string, value: string): Promise<void> {
    this.values.set(key, value);
    return this.write(() => this.vault.set(key, value));
  }

  remove(key: string): Promise<void> {
    this.values.delete(key);
    return this.write(() => this.vault.remove(key));
  }

  clear(): Promise<void> {
    this.values.clear();
    return this.write(() => this.vault.clear());
  }

  /** Resolves once written. A failed write is reported and doesn't stop the later ones. */
  private write(action: () => Promise<void>): Promise<void> {
    const done = this.tail.then(action).catch((error) => {
      this.failed = true;
      console.error('The secure storage does not take a value.', error);
    });
    this.tail = done;
    return done;
  }
}

class KeystoreVault implements Vault {
  private readonly plugin = import('@aparajita/capacitor-secure-storage').then(({ SecureStorage }) => ({
    SecureStorage,
  }));

  async load(): Promise<[string, string][]> {
    const { SecureStorage } = await this.plugin;
    const keys = await SecureStorage.keys();
    // One that Android can't decrypt any more is as good as missing, and is written anew.
    const read = (key: string) => SecureStorage.getItem(key).catch(() => null);
    return Promise.all(keys.map(async (key): Promise<[string, string]> => [key, (await read(key)) ?? '']));
  }

  async set(key: string, value: string): Promise<void> {
    await (await this.plugin).SecureStorage.setItem(key, value);
  }

  async remove(key: string): Promise<void> {
    await (await this.plugin).SecureStorage.removeItem(key);
  }

  async clear(): Promise<void> {
    await (await this.plugin).SecureStorage.clear();
  }
}

const PREFIX = 'vendaro.';

class BrowserVault implements Vault {
  async load(): Promise<[string, string][]> {
    return this.keys().map((key) => [key.slice(PREFIX.length), sessionStorage.getItem(key) ?? '']);
  }

  async set(key: string, value: string): Promise<void> {
    sessionStorage.setItem(PREFIX + key, value);
  }

  async remove(key: string): Promise<void> {
    sessionStorage.removeItem(PREFIX + key);
  }

  async clear(): Promise<void> {
    for (const key of this.keys()) sessionStorage.removeItem(key);
  }

  private keys(): string[] {
    return Object.keys(sessionStorage).filter((key) => key.startsWith(PREFIX));
  }
}
