import { AfterViewInit, ChangeDetectionStrategy, Component, OnDestroy, ViewContainerRef } from '@angular/core';
import { Subscription } from 'rxjs';
import { PageStack } from '../../platform/page-stack';
import { wait } from '../../platform/time';
import { LocalImageCache } from '../services/local-image-cache';
import { AppDialogs } from './app-dialogs';

/** The root view: the place where pages stand. */
@Component({
  selector: 'ns-app',
  template: '<page-outlet></page-outlet>',
  standalone: false,
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class NsAppComponent implements AfterViewInit, OnDestroy {
  private listening?: Subscription;

  constructor(
    private readonly vcRef: ViewContainerRef,
    private readonly dialogs: AppDialogs,
    private readonly pages: PageStack,
  ) {}

  ngAfterViewInit(): void {
    // Before the first page: its guard may already ask for a dialog.
    this.listening = this.dialogs.listen(this.vcRef);
    void this.open().then(() => this.readPictures());
  }

  ngOnDestroy(): void {
    this.listening?.unsubscribe();
  }

  /** Some time after the start, so that the first screen has the connection to itself. */
  private async readPictures(): Promise<void> {
    await wait(2000);
    await LocalImageCache.loadSrc('assets/img/consumer-home/background.png');
  }

  /**
   * The app always starts at its guarded first page, whatever the browser's address says. In development and tests
   * "/?page=path&more=query" opens another after it, and the console and the tour have the page stack as `pages`.
   */
  private async open(): Promise<void> {
    await this.pages.go(['']);
    if (VENDARO_ENV === 'prod') return;
    Object.assign(window, { pages: this.pages });
    const { page, ...query } = Object.fromEntries(new URLSearchParams(location.search));
    if (page) await this.pages.go([page], { query });
  }
}
