import { inject } from '@angular/core';
import { delay, filter, merge, Subject, takeUntil } from 'rxjs';
import { AppService } from '@core/services/ui/app.service';
import { PageContext } from '@platform/page-stack';

const opened = new Subject<void>();

/**
 * For the constructor of a timeline page: what it does when a tapped notification asks for the job's chat. Only the
 * newest timeline is asked, also when covered or just closed: it may have handed its job on, or left.
 */
export function onNoticedChat(open: () => void): void {
  opened.next();
  inject(AppService)
    .envGoItemRobot.pipe(
      filter(({ type }) => type === 'openChat'),
      takeUntil(merge(inject(PageContext).destroyed.pipe(delay(0)), opened)),
    )
    .subscribe(open);
}
