import { ChangeDetectionStrategy, Component, ElementRef, EventEmitter, Input, Output } from '@angular/core';
import { DialogNameDirective } from './dialog-name.directive';

/** The look of the message dialogs: a yellow title strip, a text that scrolls when it is long, and the buttons. */
@Component({
  selector: 'dialog-card',
  templateUrl: './dialog-card.component.html',
  styleUrl: './dialog-card.component.scss',
  imports: [DialogNameDirective],
  host: { '(window:resize)': 'showField()' },
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DialogCardComponent {
  @Input() title = '';
  /** The strip closes: the whole of it, not only its icon. */
  @Input() closable = false;
  @Output() closeTap = new EventEmitter<void>();

  constructor(private readonly element: ElementRef<HTMLElement>) {}

  /** A keyboard takes its room from the text, and would leave the field out of sight. */
  showField(): void {
    const field = document.activeElement;
    if (field?.matches('input, textarea') && this.element.nativeElement.contains(field)) {
      field.scrollIntoView({ block: 'nearest' });
    }
  }
}
