import { ChangeDetectionStrategy, Component } from '@angular/core';
import { InfoFrameComponent } from '../info-frame/info-frame.component';

/** What a new driver should have at hand, before the phone number is asked for. */
@Component({
  selector: 'driver-register-welcome-page',
  templateUrl: './driver-register-welcome-page.component.html',
  styleUrl: './driver-register-welcome-page.component.scss',
  host: { class: 'scenery' },
  imports: [InfoFrameComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverRegisterWelcomePageComponent {}
