import { ChangeDetectionStrategy, Component } from '@angular/core';
import { InfoFrameComponent } from '../info-frame/info-frame.component';

/** What a driver must do before the first job; leads to the list of consents. */
@Component({
  selector: 'driver-mandatory-compliance',
  templateUrl: './driver-mandatory-compliance.component.html',
  styleUrl: './driver-mandatory-compliance.component.scss',
  host: { class: 'scenery' },
  imports: [InfoFrameComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverMandatoryComplianceComponent {}
