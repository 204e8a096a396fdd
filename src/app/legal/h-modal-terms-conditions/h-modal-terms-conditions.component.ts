import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { HMessageModalComponent } from '@shared/h-message-modal/h-message-modal.component';

/** The message layer with a fixed text: what the customer confirms by paying. Its host shows and hides it. */
@Component({
  selector: 'h-modal-terms-conditions',
  templateUrl: './h-modal-terms-conditions.component.html',
  styleUrl: './h-modal-terms-conditions.component.scss',
  imports: [HMessageModalComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HModalTermsConditionsComponent extends HMessageModalComponent {
  /** "warning" only sets that class, which has no look here. */
  @Input() styleModal = 'default';
  /** Accepted, like `messages`, and not used. */
  @Input() secureFieldBlockButton = false;
}
