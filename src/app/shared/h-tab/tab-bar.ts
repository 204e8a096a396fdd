import { DestroyRef, Directive, Input, OnChanges, Optional } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AppService } from '@core/services/ui/app.service';
import { PageContext } from '@platform/page-stack';

export interface TabButton {
  index: number;
  route: readonly string[];
  clearHistory?: boolean;
}

/** A tap marks its button at once; whoever comes back to the page finds the page's own button marked. */
@Directive()
export abstract class TabBar implements OnChanges {
  @Input() tabSelectedIndex = 1;
  private ownIndex = 1;

  constructor(
    private readonly appService: AppService,
    @Optional() page: PageContext | null,
    destroyRef: DestroyRef,
  ) {
    page?.left.pipe(takeUntilDestroyed(destroyRef)).subscribe(() => (this.tabSelectedIndex = this.ownIndex));
  }

  ngOnChanges(): void {
    this.ownIndex = this.tabSelectedIndex;
  }

  onTap({ index, route, clearHistory }: TabButton): void {
    this.tabSelectedIndex = index;
    // The page's own tab takes its place, so that no two of a kind lie on each other.
    void this.appService.goRoute(route, null, index === this.ownIndex || clearHistory);
  }
}
