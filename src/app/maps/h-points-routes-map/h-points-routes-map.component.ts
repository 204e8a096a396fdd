/*
 * Fits the shared job map for watching a job. Positions come from the session, each report counts
 * as a move, and full screen holds the camera. Enlarging is asked for through an event of the app
 * service, which both the button and a tap on the small map send.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import type { RouteSummary } from '@core/services/places/google-geocode.service';
import type { MapPoint } from '@platform/map-view/map-engine';
import { MapViewComponent } from '@platform/map-view/map-view.component';
import { JobMap } from '../job-map/job-map';
import { latLng, MapPlan } from '../job-map/map-plan';
import { SizeButtonComponent } from '../job-map/size-button.component';

/** A job on the map: its two ends, the route and the driver. */
@Component({
  selector: 'h-points-routes-map',
  templateUrl: './h-points-routes-map.component.html',
  styleUrl: '../job-map/job-map.scss',
  imports: [MapViewComponent, SizeButtonComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HPointsRoutesMapComponent extends JobMap {
  protected readonly trafficModel = 'pessimistic';
  protected readonly driverPicture = this.device.isIos ? 'driverPointIos' : 'driverPoint';
  protected readonly nextOwnPosition = this.session.envWatchLocation;

  onTapFullScreanBtn(): void {
    this.app.envFullScreanMap.emit();
  }

  protected onTapMap(): void {
    // A map that already fills its page ignores plain taps; its button still enlarges it.
    if (!this.fills && !this.isFullScreen) this.onTapFullScreanBtn();
  }

  protected override makePlan(): MapPlan {
    const plan = super.makePlan();
    // Both must agree: without isSetDriverMarker the driver isn't followed, whatever the base plan
    // says.
    return { ...plan, followsDriver: plan.followsDriver && this.isSetDriverMarker };
  }

  protected async ownPosition(): Promise<MapPoint> {
    // A position that the session already holds is taken as it is; getCurrentLocation() is called
    // only when there is none.
    return this.session.curentDriverLocation ?? this.session.getCurrentLocation();
  }

  protected isMove(): boolean {
    return true;
  }

  protected holdsCamera(): boolean {
    return this.isFullScreen;
  }

  protected getBearing(from: MapPoint, to: MapPoint): number {
    return this.geocode.getBearingV2([latLng(from), latLng(to)]);
  }

  /** The arrival time is never the pessimistic one. */
  protected override toldOf(route: RouteSummary): RouteSummary {
    return { ...route, durationInTraffic: undefined };
  }
}
