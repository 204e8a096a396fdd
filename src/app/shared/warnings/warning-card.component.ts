/*
 * Draws a message over a button and passes the button's tap on as `confirmed`. It closes nothing
 * itself: what a tap leads to is up to the component that holds the card.
 */
import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { DialogNameDirective } from '../dialog-card/dialog-name.directive';
import { HButtonComponent } from '../h-button/h-button.component';

/** One sentence and one button. */
@Component({
  selector: 'warning-card',
  template: `
    <p dialogName>{{ message }}</p>
    <h-button pill width="80%" [label]="label" (envOnTap)="confirmed.emit()" />
  `,
  styleUrl: './warning-card.component.scss',
  imports: [DialogNameDirective, HButtonComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class WarningCardComponent {
  @Input() message = '';
  @Input() label = '';
  @Output() readonly confirmed = new EventEmitter<void>();
}
