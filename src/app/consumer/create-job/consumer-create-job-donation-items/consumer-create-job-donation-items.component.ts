/*
 * Shows the item list of a donation inside the shared disposal step. One `ItemList` goes to both
 * children: `step-items` displays it and asks for more through `add`, while `disposal-step`
 * submits that same list before it requests an estimate.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { ItemList } from '@shared/job/item-list/item-list';
import { DisposalStepComponent } from '../disposal-step/disposal-step.component';
import { stepPoints } from '../h-create-job-footer/h-create-job-footer.component';
import { StepItemsComponent } from '../step-items/step-items.component';

/** The things of a donation. Only a job that is being edited has this type. */
@Component({
  selector: 'consumer-create-job-donation-items',
  template: `
    <disposal-step [list]="list" [points]="pointsPage">
      <h2 class="step-title">How Many Donation Items do you have?</h2>
      <step-items [list]="list" (add)="list.addItem()" />
    </disposal-step>
  `,
  host: { class: 'scenery' },
  imports: [DisposalStepComponent, StepItemsComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class ConsumerCreateJobDonationItemsComponent {
  readonly list = new ItemList('donation');
  /**
   * Five of the six dots are lit: `stepPoints` flags the indexes 0 to 4.
   */
  readonly pointsPage = stepPoints(5, 6);
}
