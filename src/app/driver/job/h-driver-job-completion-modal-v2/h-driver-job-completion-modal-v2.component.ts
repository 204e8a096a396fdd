import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { DialogCardComponent } from '@shared/dialog-card/dialog-card.component';
import { InlineDialogDirective } from '@shared/inline-dialog/inline-dialog.directive';

/** The three ways of closing a delivery. A layer: it stands beside the page's `main`. */
@Component({
  selector: 'h-driver-job-completion-modal-v2',
  templateUrl: './h-driver-job-completion-modal-v2.component.html',
  styleUrl: './h-driver-job-completion-modal-v2.component.scss',
  imports: [DialogCardComponent, InlineDialogDirective],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HDriverJobCompletionModalV2Component {
  /** 1 while a contactless request waits for the customer. */
  @Input() contactlessCloseId = 0;
  @Output() readonly envClose = new EventEmitter<void>();
  @Output() readonly envContactless = new EventEmitter<void>();
  @Output() readonly envPin = new EventEmitter<void>();
  @Output() readonly envSign = new EventEmitter<void>();
}
