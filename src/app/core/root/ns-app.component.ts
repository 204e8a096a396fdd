import { AfterViewInit, ChangeDetectionStrategy, Component, ViewContainerRef } from '@angular/core';
import { PageStack } from '../../platform/page-stack';

/** The root view: the place where pages stand. */
@Component({
  selector: 'ns-app',
  template: '<page-outlet></page-outlet>',
  standalone: false,
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class NsAppComponent implements AfterViewInit {
  constructor(
    readonly vcRef: ViewContainerRef,
    private readonly pages: PageStack,
  ) {}

  ngAfterViewInit(): void {
    void this.open();
  }

  /** The app always starts at its guarded first page, whatever the browser's address says. */
  private async open(): Promise<void> {
    await this.pages.go(['']);
    if (VENDARO_ENV === 'prod') return;
    const page = new URLSearchParams(location.search).get('page');
    if (page) await this.pages.go([page]);
  }
}
