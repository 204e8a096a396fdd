import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { take } from 'rxjs';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { PageContext } from '@platform/page-stack';

/** For a page's constructor: takes away a loader that its opener has left standing, and no later one. */
export function hideLoaderOnEntry(): void {
  const loader = inject(LoadingIndicatorService);
  inject(PageContext)
    .entered.pipe(take(1), takeUntilDestroyed())
    .subscribe(() => loader.hideLoader());
}
