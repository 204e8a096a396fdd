import { inject } from '@angular/core';
import type { ChatParams } from '@core/models';
import { SessionService } from '@core/services/session/session.service';
import { PageExit } from '@shared/page-exit';

/** For a field of a page: the way back, or with no page beneath to the home of this role, else of the signed-in one. */
export function chatExit(role?: ChatParams['typeAppChat'] | null): PageExit {
  if (!role) {
    void inject(SessionService)
      .getTypeLogin()
      .then((type) => (role = type));
  }
  return new PageExit(() => (role === 'driver' || role === 'helper' ? 'driver_status' : 'tab_home'));
}
