import { ChangeDetectionStrategy, Component, Input, OnChanges, SimpleChanges } from '@angular/core';
import type { RouteAddress } from '@core/models';
import { colouredPin } from '@platform/map-view/coloured-pin';
import type { MapPoint } from '@platform/map-view/map-engine';
import { MapViewComponent } from '@platform/map-view/map-view.component';
import { isSamePoint, pointOf, TOWN_ZOOM } from '../../maps/job-map/map-plan';
import { RouteMap } from '../route-map';

const LOOK = colouredPin('#e00000');

/** The map of one address, 200 high unless it is styled. */
@Component({
  selector: 'target-map',
  template: `
    <map-view
      [tiles]="tiles"
      [pins]="pins"
      [line]="line"
      [lineWidth]="lineWidth"
      [ownPosition]="ownPosition"
      [hasControls]="hasControls"
      (locationTapped)="onLocationTapped()"
    />
  `,
  styles: `
    :host {
      display: block;
      height: 200px;
    }
    map-view {
      height: 100%;
    }
  `,
  imports: [MapViewComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class TargetMapComponent extends RouteMap implements OnChanges {
  @Input({ required: true }) address?: RouteAddress | null;
  /** With it a tap on the pin opens a window. */
  @Input() pinTitle?: string;
  @Input() line?: readonly MapPoint[];
  @Input() ownPosition?: MapPoint;
  @Input() hasControls = false;

  private target?: MapPoint;

  ngOnChanges(changes: SimpleChanges): void {
    const { pinTitle: title, ownPosition } = this;
    const at = pointOf(this.address);
    const hasMoved = !isSamePoint(at, this.target);
    this.target = at;
    if (hasMoved || changes['pinTitle']) {
      this.pins = at
        ? [{ ...LOOK, id: 'target', at, title: title || 'Destination', info: title ? { title } : undefined }]
        : [];
    }
    // Without any centre the map would stay blank.
    const centre = at ? hasMoved && at : !this.view.camera && ownPosition;
    if (centre) this.view.moveTo({ centre, zoom: TOWN_ZOOM });
  }
}
