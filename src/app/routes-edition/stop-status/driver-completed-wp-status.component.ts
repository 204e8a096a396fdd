import { ChangeDetectionStrategy, Component } from '@angular/core';
import { PageFrame } from '@shared/page-frame';
import { StopViewPage } from '../stop-page';

@Component({
  selector: 'driver-completed-wp-status',
  templateUrl: './stop-status.html',
  host: { class: 'scenery' },
  imports: [PageFrame],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverCompletedWpStatusComponent extends StopViewPage {}
