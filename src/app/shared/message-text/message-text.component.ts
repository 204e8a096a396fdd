import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { MessageLine } from '@core/models/dialogs';

/** The text of a message dialog: one flowing paragraph, or each line on its own. */
@Component({
  selector: 'message-text',
  templateUrl: './message-text.component.html',
  styleUrl: './message-text.component.scss',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class MessageTextComponent {
  @Input() messages: readonly MessageLine[] = [];
  @Input() fromNewLine = false;
  /** Whether the lines' own `marginTop` counts. */
  @Input() margins = false;
}
