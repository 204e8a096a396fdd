import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { take } from 'rxjs';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { PageContext } from '@platform/page-stack';

/** What the pages of the built-in disclosures do: take their opener's loader away, and go back. */
export abstract class DisclosurePage {
  private readonly appService = inject(AppService);

  constructor() {
    const loader = inject(LoadingIndicatorService);
    inject(PageContext)
      .entered.pipe(take(1), takeUntilDestroyed())
      .subscribe(() => loader.hideLoader());
  }

  goBack(): void {
    this.appService.goBack();
  }
}
