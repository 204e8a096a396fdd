import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';

/** The look of the chat buttons: a tab at the right edge of what holds it. */
@Component({
  selector: 'chat-tab',
  template: `
    <button
      type="button"
      class="chat-tab"
      [style.top]="top"
      [attr.aria-label]="count > 0 ? 'Chat, ' + count + ' unread' : 'Chat'"
      (click)="tapped.emit()"
    >
      <span>CHAT</span>
      <img loading="lazy" src="assets/img/btn/chat-btn-icon.svg" alt="" />
      @if (count > 0) {
        <b>{{ count }}</b>
      }
    </button>
  `,
  styles: ':host { display: contents; }',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class ChatTabComponent {
  @Input() count = 0;
  @Input() top = '25%';
  @Output() readonly tapped = new EventEmitter<void>();
}
