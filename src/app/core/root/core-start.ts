import { Inject, Injectable, Injector, ViewContainerRef } from '@angular/core';
import { Device } from '@platform/device';
import { PAGE_ROUTES, PageGuard, PageRoute } from '@platform/page-stack';
import { SecureStorage } from '@platform/storage';
import type { PageTools } from './page-tools';

/** Where the start of somebody who is signed in mostly ends. */
const FIRST_PAGES: Partial<Record<string, string>> = { consumer: 'tab_home', driver: 'driver_status' };

/**
 * Brings the code that the sign-in page can do without: the app-wide dialogs, the session and all that hangs on them.
 * Whoever has a session waits for it at the start; else it comes once the first page is painted, or when it is needed.
 */
@Injectable({ providedIn: 'root' })
export class CoreStart implements PageGuard {
  /** The root view, to which the app-wide dialogs belong. */
  vcRef!: ViewContainerRef;
  private core?: Promise<typeof import('./core')>;

  constructor(
    private readonly storage: SecureStorage,
    private readonly injector: Injector,
    private readonly device: Device,
    @Inject(PAGE_ROUTES) private readonly routes: readonly PageRoute[],
  ) {}

  /** Before the first page asks for it. With a session, the code of its first screen comes while Angular still starts. */
  async readStorage(): Promise<void> {
    await this.storage.load();
    if (!this.storage.get('token')) return;
    const path = FIRST_PAGES[this.storage.get('typeLogin') ?? ''];
    const page = this.routes.find((route) => route.path === path);
    // Whoever needs the code tells of a failure.
    for (const code of [import('./core'), page?.load?.()]) code?.catch(() => {});
  }

  async load(): Promise<PageTools> {
    const { PageTools, SessionService } = await this.get();
    const session = this.injector.get(SessionService);
    // With a session the guard has read it.
    if (!session.isLoadStorage) await session.runLoadStorage();
    return this.injector.get(PageTools);
  }

  /** The guard of the first page. Without anything stored, or without its code, there is nothing to decide. */
  async canActivate(): Promise<boolean> {
    if (!this.storage.get('token') && !this.storage.get('phoneConfirmation')) return true;
    const core = await this.get().catch(() => null);
    return core ? this.injector.get(core.LoadService).canActivate() : true;
  }

  private get(): Promise<typeof import('./core')> {
    this.core ??= this.start().catch((error) => {
      this.core = undefined;
      throw error;
    });
    return this.core;
  }

  private async start(): Promise<typeof import('./core')> {
    // Every call names the app's version, and the services make their first ones at once.
    const [core] = await Promise.all([import('./core'), this.device.version]);
    this.injector.get(core.AppDialogs).listen(this.vcRef);
    this.injector.get(core.LoadService);
    return core;
  }
}
