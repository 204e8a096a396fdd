/*
 * Adds to the shared job map what driving and picking an address need. A drag sets a flag that
 * holds the camera in full screen until a new plan is set up or the user taps the way back. Pin
 * moves, saving and closing go out as events of the app service, while requests for Waze come in
 * from the job service.
 */
import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { timer } from 'rxjs';
import { Links } from '@platform/links';
import type { MapPoint } from '@platform/map-view/map-engine';
import { MapViewComponent } from '@platform/map-view/map-view.component';
import { HButtonComponent } from '@shared/h-button/h-button.component';
import { handToWaze } from '@shared/hand-to-waze';
import { JobMap } from '../job-map/job-map';
import { latLng, MapPlan } from '../job-map/map-plan';
import { SizeButtonComponent } from '../job-map/size-button.component';
import { driveBearing } from './bearing';

const READING_MS = 3000;
const FULL_SCREEN_ZOOMS: Partial<Record<string, number>> = { driverStartedJob: 18, driverInTransit: 16 };

/** The job map that a driver drives by, and on which an address is picked. */
@Component({
  selector: 'h-points-routes-map-v2',
  templateUrl: './h-points-routes-map-v2.component.html',
  styleUrls: ['../job-map/job-map.scss', './h-points-routes-map-v2.component.scss'],
  imports: [HButtonComponent, MapViewComponent, SizeButtonComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HPointsRoutesMapV2Component extends JobMap {
  @Input() isShowEditBtns = true;
  /** "closeImg" or "fullScreen"; anything else shows no control. */
  @Input() typeTapFullScreanBtn = 'closeImg';
  /** Changes nothing: the hand-off follows `envGoWaze` alone. */
  @Input() isBtnWazeSupport = false;
  /** The user's finger has moved the map. */
  isCameraMove = false;

  protected readonly trafficModel = 'optimistic';
  protected readonly driverPicture = this.device.isIos ? 'driverPointV2ios' : 'driverPointV2';
  /**
   * Emits once, 3000 ms after it is subscribed to, and completes, so each further wait takes a new
   * subscription.
   */
  protected readonly nextOwnPosition = timer(READING_MS);

  constructor(private readonly links: Links) {
    super();
    this.jobService.envGoWaze.pipe(takeUntilDestroyed()).subscribe(() => void this.onTapWazeBtn());
  }

  onDragged(): void {
    this.isCameraMove = true;
    // Where it goes is told once the map rests, and until then nobody may move the pin.
    if (this.addressPoint) this.app.envMoveAddressMarker.emit(this.addressPoint);
  }

  onTapFullScreanBtn(): void {
    this.app.envFullScreanMap.emit(false);
  }

  onCancelAddress(): void {
    this.app.leaveFullScreanMap();
  }

  onSaveSelectedAddress(): void {
    if (!this.isFullScreen) return;
    // The map may still be gliding.
    this.onCameraMove();
    // Must come after the position has been told: the address form takes the last point it heard
    // as soon as true arrives.
    this.app.envFullScreanMap.emit(true);
  }

  onTapReversPointBtn(): void {
    // Goes first, because initBearing() does nothing while holdsCamera() is true.
    this.isCameraMove = false;
    if (this.mapViewCoordinates) this.centreOn(this.mapViewCoordinates);
    this.initBearing();
    this.onCameraMove();
  }

  async onTapWazeBtn(): Promise<void> {
    // The small map and its full copy both hear the request; just the one in view may answer, or
    // Waze would be called twice.
    const wazePoint = this.isSeen && this.plan?.destination;
    if (wazePoint) await handToWaze(this.links, wazePoint);
  }

  protected override makePlan(): MapPlan {
    const plan = super.makePlan();
    const isDriving = this.typeData === 'driver' && this.isFullScreen;
    // A driver's full map gets 18 for driverStartedJob. An event without an entry, or no event,
    // falls back to the zoom of the base plan.
    return { ...plan, zoom: (isDriving && FULL_SCREEN_ZOOMS[this.jobEvent?.name ?? '']) || plan.zoom };
  }

  protected override setUp(plan: MapPlan): void {
    // A drag made under the former plan must not hold the camera for the new one.
    this.isCameraMove = false;
    super.setUp(plan);
  }

  protected override initBearing(): void {
    if (!this.holdsCamera()) super.initBearing();
  }

  protected ownPosition(): Promise<MapPoint> {
    return this.app.getLocation();
  }

  protected isMove(from: MapPoint, to: MapPoint): boolean {
    return this.geocode.isLimitDistanse([latLng(from), latLng(to)]);
  }

  protected getBearing(from: MapPoint, to: MapPoint): number {
    return driveBearing(from, to);
  }

  protected holdsCamera(): boolean {
    return this.isFullScreen && this.isCameraMove;
  }
}
