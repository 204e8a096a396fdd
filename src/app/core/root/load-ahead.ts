import { Inject, Injectable, NgZone } from '@angular/core';
import { PAGE_ROUTES, PageRoute, PageStack } from '@platform/page-stack';
import { SecureStorage } from '@platform/storage';
import { idle } from '@platform/time';

/** Nearly every page of a job shows these, and the browser builds a whole document for each drawing that it reads. */
const JOB_DRAWINGS = ['assets/img/btn/chat-btn-icon.svg', 'assets/img/map/map_expand_button.svg'];

/** Brings the code of the pages on the user's main road before they are asked for, while the phone is idle. */
@Injectable({ providedIn: 'root' })
export class LoadAhead {
  private work = Promise.resolve();
  /** Held, so that the browser keeps them. */
  private drawings?: HTMLImageElement[];

  constructor(
    @Inject(PAGE_ROUTES) private readonly routes: readonly PageRoute[],
    private readonly pages: PageStack,
    private readonly storage: SecureStorage,
    private readonly zone: NgZone,
  ) {}

  /** Resolves when the present side's pages are there. A sign-in or a change of side always opens a page. */
  async start(): Promise<void> {
    this.pages.opened.subscribe(() => this.zone.runOutsideAngular(() => this.goOn()));
    this.goOn();
    await Promise.all([this.work, loadFonts()]);
  }

  /** A browser remembers a script that failed, and would not ask for it again: so the first failure is the last. */
  private goOn(): void {
    this.work = this.work.then(() => this.loadMissing());
    this.work.catch(() => {});
  }

  private async loadMissing(): Promise<void> {
    while (this.next() && navigator.onLine) {
      await idle();
      const load = this.next()?.load;
      if (!load) break;
      const component = await load();
      // Other paths of the same page have it at once, too.
      for (const route of this.routes) if (route.load === load) route.component = component;
    }
    if (this.storage.get('token')) this.drawings ??= JOB_DRAWINGS.map((src) => Object.assign(new Image(), { src }));
  }

  private next(): PageRoute | undefined {
    const side = this.storage.get('token') ? this.storage.get('typeLogin') : 'guest';
    return this.routes.find(({ ahead, component }) => !component && ahead?.some((one) => one === side));
  }
}

/** A face that comes after its page has the page laid out twice; for an icon the phone first searches all its fonts. */
function loadFonts(): Promise<unknown> {
  return Promise.all(
    ['bold 1em Tahoma', '1em TahomaRegular', '1em TahomaBold', '900 1em fas'].map((font) => document.fonts.load(font)),
  );
}
