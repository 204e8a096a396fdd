/*
 * Supplies the four buttons of the customer's bar; marking and navigation come from TabBar.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TabBar } from './tab-bar';

/** The customer's tab bar. */
@Component({
  selector: 'h-tab',
  templateUrl: './h-tab.component.html',
  styleUrl: './h-tab.component.scss',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HTabComponent extends TabBar {
  /**
   * index is what tabSelectedIndex is compared with, so pages depend on these numbers. Buttons
   * without clearHistory clear the history only when tapped on their own page.
   */
  protected readonly buttons = [
    { index: 0, text: 'Create', icon: 'new_job', route: ['discounts_consumer_create_job'], clearHistory: true },
    { index: 1, text: 'Home', icon: 'home', route: ['tab_to_home'] },
    { index: 2, text: 'History', icon: 'history', route: ['tab_to_history', 'consumer'] },
    { index: 3, text: 'Account', icon: 'account', route: ['tab_to_account'] },
  ];
}
