import { AfterViewInit, ChangeDetectionStrategy, Component, Injector, NgZone, ViewContainerRef } from '@angular/core';
import { PageStack } from '@platform/page-stack';
import { SecureStorage } from '@platform/storage';
import { painted, wait } from '@platform/time';
import { showToast } from '@platform/toasts';
import { CoreStart } from './core-start';

/** The first screen has the phone to itself. */
const FIRST_PAINT_MS = 100;
/** The first page's own calls and pictures come first. */
const LOAD_AHEAD_MS = 500;
const STORAGE_FAILED = "Your phone doesn't let the app store your sign-in. You will have to sign in again next time.";

/** The root view: the place where pages stand. */
@Component({
  selector: 'ns-app',
  template: '<page-outlet></page-outlet>',
  standalone: false,
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class NsAppComponent implements AfterViewInit {
  constructor(
    vcRef: ViewContainerRef,
    private readonly core: CoreStart,
    private readonly pages: PageStack,
    private readonly storage: SecureStorage,
    private readonly injector: Injector,
  ) {
    core.vcRef = vcRef;
  }

  ngAfterViewInit(): void {
    void this.open().then(async () => {
      await this.loadAhead().catch(() => {});
      performance.mark('start-ended');
    });
  }

  /** The tests can turn it off: they start the app hundreds of times, for a few pages each. */
  private async loadAhead(): Promise<void> {
    if (VENDARO_ENV !== 'prod' && 'noLoadAhead' in window) return;
    await this.injector.get(NgZone).runOutsideAngular(async () => {
      await wait(LOAD_AHEAD_MS);
      const { LoadAhead } = await import('./load-ahead');
      await this.injector.get(LoadAhead).start();
    });
  }

  /**
   * The app always starts at its guarded first page, whatever the browser's address says. In development and tests
   * "/?page=path&more=query" opens another after it, and the console and the tour have `pages` and `dev()`.
   */
  private async open(): Promise<void> {
    if (VENDARO_ENV !== 'prod') {
      let hooks: Promise<unknown> | undefined;
      const dev = () => (hooks ??= import('../../dev-hooks').then((file) => new file.DevHooks(this.injector)));
      Object.assign(window, { pages: this.pages, dev });
    }
    await this.pages.go(['']);
    // A slow phone paints later than any timer would guess.
    await painted();
    document.documentElement.classList.add('is-painted');
    await wait(FIRST_PAINT_MS);
    document.documentElement.classList.add('has-fonts');
    if (this.storage.failed) showToast({ kind: 'warning', message: STORAGE_FAILED });
    await this.core.load().catch(() => {}); // The next one who needs it tries again.
    if (VENDARO_ENV === 'prod') return;
    const { page, ...query } = Object.fromEntries(new URLSearchParams(location.search));
    if (!page) return;
    const { withSeededUuids } = await import('./seeded-names');
    await this.pages.go([await withSeededUuids(page, this.injector)], { query });
  }
}
