/*
 * Shows the account menu on the consumer side, between an action bar and the tabs, and hands the
 * back arrow to the session service, which leaves that side.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SessionService } from '@core/services/session/session.service';
import { AccountMenuComponent } from '@shared/account-menu/account-menu.component';
import { accountCards } from '@shared/account-menu/account-rows';
import { HTabComponent } from '@shared/h-tab/h-tab.component';
import { PageFrame } from '@shared/page-frame';

@Component({
  selector: 'account-consumer-page',
  template: `
    <h-action-bar [type]="1" label="ACCOUNT" [prevHidden]="false" (onTapPrev)="goPrev()" />
    <main><account-menu [cards]="cards" [announces]="true" /></main>
    <h-tab [tabSelectedIndex]="3" />
  `,
  host: { class: 'scenery' },
  imports: [PageFrame, AccountMenuComponent, HTabComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class AccountConsumerPageComponent {
  /**
   * Built once for each page instance, so the menu is given the same array at every change
   * detection.
   */
  protected readonly cards = accountCards('terms');

  constructor(private readonly sessionService: SessionService) {}

  async goPrev(): Promise<void> {
    await this.sessionService.leaveConsumerSide();
  }
}
