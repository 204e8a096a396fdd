import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { TabBar } from '../h-tab/tab-bar';

/** The driver's tab bar. Index 1 belongs to a button that it no longer has; screens still pass it to mark none. */
@Component({
  selector: 'h-driver-tab',
  templateUrl: './h-driver-tab.component.html',
  styleUrl: '../h-tab/h-tab.component.scss',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HDriverTabComponent extends TabBar {
  @Input() isLocaleError = false;
  protected readonly buttons = [
    { index: 0, text: 'Find jobs', icon: 'find_jobs', width: 25, route: ['driver_status'], clearHistory: true },
    { index: 2, text: 'History', icon: 'history', width: 35, route: ['driver_history_jobs', 'driver'] },
    { index: 3, text: 'Account', icon: 'account', width: 30, route: ['driver_account_page'] },
  ];
}
