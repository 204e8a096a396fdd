import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { DialogNameDirective } from '../dialog-card/dialog-name.directive';

/** The white panel at the foot of the screen: "CANCEL" and "DONE" above the wheels that it is given. */
@Component({
  selector: 'picker-panel',
  template: `
    <h2 class="visually-hidden" dialogName>{{ label }}</h2>
    <div class="buttons">
      <button type="button" (click)="canceled.emit()">{{ cancelLabel }}</button>
      <button type="button" (click)="done.emit()">DONE</button>
    </div>
    <ng-content />
  `,
  styleUrl: './picker-panel.component.scss',
  imports: [DialogNameDirective],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class PickerPanelComponent {
  /** What a screen reader calls the panel. */
  @Input() label = '';
  @Input() cancelLabel = 'CANCEL';
  @Output() readonly canceled = new EventEmitter<void>();
  @Output() readonly done = new EventEmitter<void>();
}
