/*
 * Checks that SecureStorage answers from memory at once, while its writes reach the store one
 * after another in the order of the calls. A store held in a map is handed to `load`, which keeps
 * it for the later writes. Its calls take less and less time, so writes that overlapped would
 * leave other contents than the tests expect.
 */
import { SecureStorage, Vault } from './storage';

/** A slow store: each call ends when the test says so, in the order of the test's choice. */
class SlowVault implements Vault {
  readonly kept = new Map<string, string>([['token', 'old']]);
  readonly log: string[] = [];
  /**
   * The start of a call's log name: 'set a' refuses `set a 1` but lets `set b 2` through. 'load'
   * is compared as a whole.
   */
  refuses = '';

  async load(): Promise<[string, string][]> {
    if (this.refuses === 'load') throw new Error('locked');
    return [...this.kept];
  }
  set(key: string, value: string): Promise<void> {
    return this.later(`set ${key} ${value}`, () => this.kept.set(key, value));
  }
  remove(key: string): Promise<void> {
    return this.later(`remove ${key}`, () => this.kept.delete(key));
  }
  clear(): Promise<void> {
    return this.later('clear', () => this.kept.clear());
  }

  /** The first calls take longest, so that calls sent side by side would end in the wrong order. */
  private async later(name: string, action: () => void): Promise<void> {
    // 20 ms for the first call, 15 for the second, none from the fifth on. Sent side by side, `set
    // a 1` would end 5 ms after `set a 2` and win.
    const delay = Math.max(0, 20 - 5 * this.log.length);
    this.log.push(name);
    await new Promise((resolve) => setTimeout(resolve, delay));
    // Refuses after the wait but before `action`, so `kept` stays as it was.
    if (this.refuses && name.startsWith(this.refuses)) throw new Error('full');
    action();
  }
}

describe('SecureStorage', () => {
  let vault: SlowVault;
  let storage: SecureStorage;
  beforeEach(async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    vault = new SlowVault();
    storage = new SecureStorage();
    await storage.load(vault);
  });
  afterEach(() => vi.restoreAllMocks());

  it('answers at once what was stored before and what has just been written', () => {
    expect([storage.get('token'), storage.get('missing')]).toEqual(['old', null]);
    void storage.set('token', 'new');
    expect(storage.get('token')).toBe('new');
    void storage.clear();
    expect(storage.get('token')).toBeNull();
  });

  it.each<[string, (storage: SecureStorage) => Promise<unknown>[], Record<string, string>]>([
    ['the last of two values', (s) => [s.set('a', '1'), s.set('a', '2')], { token: 'old', a: '2' }],
    ['a value set after its removal', (s) => [s.remove('token'), s.set('token', 'new')], { token: 'new' }],
    ['nothing of what a wipe follows', (s) => [s.set('a', '1'), s.clear()], {}],
    ['what follows a wipe', (s) => [s.clear(), s.set('b', '3')], { b: '3' }],
  ])('keeps %s', async (_, write, kept) => {
    await Promise.all(write(storage));
    expect(Object.fromEntries(vault.kept)).toEqual(kept);
  });

  it('goes on from memory when the store refuses, and still writes what comes later', async () => {
    vault.refuses = 'set a';
    // Resolves in spite of the refusal, because the storage catches it; that also keeps the chain
    // open for `b`.
    await storage.set('a', '1');
    await storage.set('b', '2');
    expect([storage.get('a'), storage.failed, vault.kept.get('b')]).toEqual(['1', true, '2']);

    vault.refuses = 'load';
    // A fresh storage, since the first one has `failed` set already and holds the token in memory.
    const locked = new SecureStorage();
    await locked.load(vault);
    expect([locked.failed, locked.get('token')]).toEqual([true, null]);
  });
});
