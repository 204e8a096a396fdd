import { inject } from '@angular/core';
import { firstValueFrom, merge, timer } from 'rxjs';
import { LoadService } from '@core/services/session/load.service';
import { PageContext } from '@platform/page-stack';

const LONGEST_HAND_OVER_MS = 2000;

/**
 * For a field of a page: the driver check, which ends only when the page is left. The check itself returns before its
 * navigation begins, and a second tap in that gap would open the next page twice.
 */
export function driverCheck(): (options?: { quiet: boolean }) => Promise<void> {
  const loadService = inject(LoadService);
  const page = inject(PageContext);

  return async (options) => {
    await loadService.goCheckDriverErrorRegitry(false, false, options?.quiet);
    // The check may also end in a notice, with no navigation at all.
    if (page.inView) await firstValueFrom(merge(page.left, page.destroyed, timer(LONGEST_HAND_OVER_MS)));
  };
}
