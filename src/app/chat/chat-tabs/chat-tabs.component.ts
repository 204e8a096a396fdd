/*
 * Draws one button per conversation and reports a tap by its `chatId`. It keeps no selection of
 * its own: the parent changes `current` in answer to `chosen`.
 */
import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';

export interface ChatTab {
  /**
   * Also the tracking key of the list, so it must be unique among the tabs.
   */
  chatId: number;
  label: string;
  /**
   * A disabled button fires no click, so `chosen` stays silent.
   */
  isDisabled: boolean;
  isUnread: boolean;
}

/** The strip under a chat's bar, with a tab for each conversation. */
@Component({
  selector: 'chat-tabs',
  template: `
    @for (tab of tabs; track tab.chatId) {
      <button
        type="button"
        role="tab"
        [class.active]="tab.chatId === current"
        [class.disabled]="tab.isDisabled"
        [disabled]="tab.isDisabled"
        [attr.aria-selected]="tab.chatId === current"
        [attr.aria-label]="tab.isUnread ? tab.label + ', unread messages' : tab.label"
        (click)="chosen.emit(tab.chatId)"
      >
        {{ tab.label }}
        @if (tab.isUnread) {
          <i></i>
        }
      </button>
    }
  `,
  styleUrl: './chat-tabs.component.scss',
  host: { role: 'tablist', 'aria-label': 'Conversations' },
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class ChatTabsComponent {
  @Input({ required: true }) tabs: readonly ChatTab[] = [];
  @Input({ required: true }) current = 0;
  /**
   * Fires for the current tab too; the parent has to ignore that.
   */
  @Output() readonly chosen = new EventEmitter<number>();
}
