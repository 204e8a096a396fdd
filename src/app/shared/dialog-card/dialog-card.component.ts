import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { DialogNameDirective } from './dialog-name.directive';

/** The look of the message dialogs: a yellow title strip, a text that scrolls when it is long, and the buttons. */
@Component({
  selector: 'dialog-card',
  templateUrl: './dialog-card.component.html',
  styleUrl: './dialog-card.component.scss',
  imports: [DialogNameDirective],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DialogCardComponent {
  @Input() title = '';
  /** The strip closes: the whole of it, not only its icon. */
  @Input() closable = false;
  @Output() closeTap = new EventEmitter<void>();
}
