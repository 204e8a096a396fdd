import { inject } from '@angular/core';
import { AppService } from '@core/services/ui/app.service';
import { hideLoaderOnEntry } from '@shared/hide-loader-on-entry';

/** What the pages of the built-in disclosures do: take their opener's loader away, and go back. */
export abstract class DisclosurePage {
  private readonly appService = inject(AppService);

  constructor() {
    hideLoaderOnEntry();
  }

  goBack(): void {
    this.appService.goBack();
  }
}
