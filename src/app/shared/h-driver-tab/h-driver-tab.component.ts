import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { AppService } from '../../core/services/app.service';

/** Index 1 belongs to a button that the bar no longer has; screens still pass it to highlight none. */
const BUTTONS = [
  { index: 0, text: 'Find jobs', icon: 'find_jobs', width: 25, route: ['driver_status'], clearHistory: true },
  { index: 2, text: 'History', icon: 'history', width: 35, route: ['driver_history_jobs', 'driver'] },
  { index: 3, text: 'Account', icon: 'account', width: 30, route: ['driver_account_page'] },
];

/** The driver's tab bar. */
@Component({
  selector: 'h-driver-tab',
  templateUrl: './h-driver-tab.component.html',
  styleUrl: '../h-tab/h-tab.component.scss',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HDriverTabComponent {
  @Input() tabSelectedIndex = 1;
  @Input() isLocaleError = false;
  protected readonly buttons = BUTTONS;

  constructor(private readonly appService: AppService) {}

  onTap({ index, route, clearHistory }: (typeof BUTTONS)[number]): void {
    this.tabSelectedIndex = index;
    void this.appService.goRoute(route, null, clearHistory);
  }
}
