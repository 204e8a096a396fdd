import { ChangeDetectionStrategy, Component } from '@angular/core';
import { HMessageModalComponent } from '@shared/h-message-modal/h-message-modal.component';

/** The message layer with a fixed text: what the customer confirms by paying. Its host shows and hides it. */
@Component({
  selector: 'h-modal-terms-conditions',
  templateUrl: './h-modal-terms-conditions.component.html',
  styleUrl: './h-modal-terms-conditions.component.scss',
  imports: [HMessageModalComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HModalTermsConditionsComponent extends HMessageModalComponent {}
