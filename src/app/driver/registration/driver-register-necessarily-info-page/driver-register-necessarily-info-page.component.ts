import { ChangeDetectionStrategy, Component } from '@angular/core';
import { InfoFrameComponent } from '../info-frame/info-frame.component';

/** What a driver must pass before the first job, in one sentence. */
@Component({
  selector: 'driver-register-necessarily-info-page',
  templateUrl: './driver-register-necessarily-info-page.component.html',
  host: { class: 'scenery' },
  imports: [InfoFrameComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverRegisterNecessarilyInfoPageComponent {}
