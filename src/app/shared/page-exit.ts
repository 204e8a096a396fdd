import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AppService } from '@core/services/ui/app.service';
import { PageContext, type Query } from '@platform/page-stack';

/** How a page closes itself and never another: while covered it waits, and with no page beneath it goes home. */
export class PageExit {
  private readonly page = inject(PageContext);
  private readonly app = inject(AppService);

  private homeQuery?: Query;
  /** Not `inView`: until the page has entered, the history that its opener clears is still beneath it. */
  private mayGo = false;

  constructor(private readonly home: () => string = () => 'tab_home') {
    this.page.left.pipe(takeUntilDestroyed()).subscribe(() => (this.mayGo = false));
    this.page.entered.pipe(takeUntilDestroyed()).subscribe(() => {
      this.mayGo = true;
      this.go();
    });
  }

  get isClosing(): boolean {
    return !!this.homeQuery;
  }

  /** The page's question is settled. */
  close(): void {
    this.homeQuery ??= {};
    this.go();
  }

  /** The user leaves without an answer, so the home must not ask again at once. */
  dismiss(): void {
    this.homeQuery ??= { isReturn: true };
    this.go();
  }

  private go(): void {
    if (!this.mayGo || !this.homeQuery) return;
    this.mayGo = false;
    if (this.app.canGoBack()) this.app.goBack();
    else
      void this.app.goRoute([this.home()], null, true, this.homeQuery).finally(() => (this.mayGo = this.page.inView));
  }
}
