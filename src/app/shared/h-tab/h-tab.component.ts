import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { AppService } from '../../core/services/app.service';

const BUTTONS = [
  { text: 'Create', icon: 'new_job', route: ['discounts_consumer_create_job'], clearHistory: true },
  { text: 'Home', icon: 'home', route: ['tab_to_home'] },
  { text: 'History', icon: 'history', route: ['tab_to_history', 'consumer'] },
  { text: 'Account', icon: 'account', route: ['tab_to_account'] },
];

/** The customer's tab bar. */
@Component({
  selector: 'h-tab',
  templateUrl: './h-tab.component.html',
  styleUrl: './h-tab.component.scss',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HTabComponent {
  @Input() tabSelectedIndex = 1;
  protected readonly buttons = BUTTONS;

  constructor(private readonly appService: AppService) {}

  onTap(index: number): void {
    this.tabSelectedIndex = index;
    const { route, clearHistory } = BUTTONS[index];
    void this.appService.goRoute(route, null, clearHistory);
  }
}
