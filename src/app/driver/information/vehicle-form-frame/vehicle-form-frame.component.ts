/*
 * Takes the whole form page as its one input, so the template can read state and call handlers on
 * it directly.
 */
import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { PageFrame } from '@shared/page-frame';
import type { VehicleFormPage } from './vehicle-form-page';

/** Bar and foot around the cards of a vehicle form. */
@Component({
  selector: 'vehicle-form-frame',
  templateUrl: './vehicle-form-frame.component.html',
  styles: ':host { display: contents; }',
  imports: [PageFrame],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class VehicleFormFrameComponent {
  /**
   * Angular sets it after construction, so the constructor can't use it.
   */
  @Input({ required: true }) page!: VehicleFormPage;
}
