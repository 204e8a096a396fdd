/*
 * A page for looking at one stop, whose logic comes wholly from its base class: keys that name
 * nothing leave it open under a fallback title instead of leading home.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { PageFrame } from '@shared/page-frame';
import { StopViewPage } from '../stop-page';
import { TargetMapComponent } from '../target-map/target-map.component';

@Component({
  selector: 'pylo-wait-point-detail-page',
  templateUrl: './pylo-wait-point-detail-page.component.html',
  host: { class: 'scenery' },
  imports: [PageFrame, TargetMapComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class PyloWaitPointDetailPageComponent extends StopViewPage {}
