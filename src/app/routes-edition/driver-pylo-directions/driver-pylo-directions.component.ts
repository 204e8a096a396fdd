/*
 * Keeps a map, a line and the direction steps in step with a driver on the way to one target. A
 * poll, started once the page has a place, reads the position in each round and asks for a new
 * route only when the position or the target has changed. `arrival` holds the last position used,
 * by which a round tells both whether there is anything new and whether its answer still counts.
 * The first round alone holds the loader.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, OnInit, ViewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { finalize, from, Observable } from 'rxjs';
import { TypePage_PyloDirectionsPage } from '@core/models/reference-tables';
import { GoogleGeocodeService } from '@core/services/places/google-geocode.service';
import { RouteFields } from '@core/services/jobs/route-fields';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { Links } from '@platform/links';
import { decodeLine } from '@platform/map-view/encoded-line';
import type { MapPoint } from '@platform/map-view/map-engine';
import { PageContext } from '@platform/page-stack';
import { handToWaze } from '@shared/hand-to-waze';
import { PageFrame } from '@shared/page-frame';
import { HDriverGoogleMapsDirectionStepsComponent } from '../../maps/h-driver-google-maps-direction-steps/h-driver-google-maps-direction-steps.component';
import { driveBearing } from '../../maps/h-points-routes-map-v2/bearing';
import { isSamePoint, latLng } from '../../maps/job-map/map-plan';
import { ArrivalWatch } from '../arrival-watch';
import { pagePoll, positionReader } from '../page-poll';
import { PyloBtnChatComponent } from '../pylo-btn-chat/pylo-btn-chat.component';
import { RoutePlace } from '../route-place';
import { StopPage } from '../stop-page';
import { TargetMapComponent } from '../target-map/target-map.component';

/** The way by car to a stop or to the stock, where the pick-up begins. */
@Component({
  selector: 'driver-pylo-directions',
  templateUrl: './driver-pylo-directions.component.html',
  styles: 'target-map { height: 400px; }',
  host: { class: 'scenery has-chat' },
  imports: [PageFrame, PyloBtnChatComponent, TargetMapComponent, HDriverGoogleMapsDirectionStepsComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverPyloDirectionsComponent extends StopPage implements OnInit {
  @ViewChild(TargetMapComponent, { static: true }) private map!: TargetMapComponent;

  /**
   * `titlePage` reads this while the fields are being set up, so it must stay above that one.
   */
  protected readonly place = new RoutePlace();
  protected readonly arrival = new ArrivalWatch(() => this.place.address);
  protected readonly isStock = this.page.data['type'] === TypePage_PyloDirectionsPage.stock;
  protected readonly titlePage = this.place.isReturn ? 'RETURN' : 'directions';
  protected line: MapPoint[] = [];
  private readonly readPosition = positionReader({ asksOnce: true });
  private readonly once = runOnce(this.loader);
  private isFirstCycle = true;
  /**
   * The target of the last round that went through. When it differs from the present one, the line
   * drawn leads to the wrong place.
   */
  private lastTarget?: MapPoint;

  constructor(
    private readonly geocode: GoogleGeocodeService,
    private readonly routeFields: RouteFields,
    private readonly loader: LoadingIndicatorService,
    private readonly links: Links,
    private readonly page: PageContext,
    private readonly destroyRef: DestroyRef,
  ) {
    super();
    routeFields.clear();
  }

  ngOnInit(): void {
    // Without a place no poll begins, so neither a position nor a route is asked for.
    if (!this.place.isFound) return;
    pagePoll(this.page, () => this.monLocation())
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe();
  }

  async onTapWaze(): Promise<void> {
    const { target } = this.arrival;
    if (target) await handToWaze(this.links, target);
  }

  goCheckInForPages(): void {
    void this.once(() => this.place.openScan());
  }

  tabMessageBox(): void {
    const { place } = this;
    if (place.isReturn) void this.app.goRoute(['pylo-chat'], null, false, { loadKey: place.loadKey, wpKey: 0 });
    else void place.openChat();
  }

  /**
   * A failed round is logged and still completes, so the poll is handed no error. The `finalize`
   * lets go of the loader on success, on failure and when the page unsubscribes in between.
   */
  private monLocation(): Observable<void> {
    const releaseLoader = this.isFirstCycle ? this.loader.hold() : undefined;
    this.isFirstCycle = false;
    const update = this.initDirections().catch((error) => console.info('No directions.', error));
    return from(update).pipe(finalize(() => releaseLoader?.()));
  }

  private async initDirections(): Promise<void> {
    const { arrival } = this;
    const position = await this.readPosition();
    // Read only after the position has come, since the address may have changed during the wait.
    const { target } = arrival;
    const isSameTarget = isSamePoint(target, this.lastTarget);
    if (!position || !this.page.inView || (isSameTarget && isSamePoint(position, arrival.position))) return;
    // Set before the route is asked for, as the mark of the newest request: once a later round has
    // put position B here, an answer for A is dropped. A round that ended above leaves no mark, so
    // one under a covered page doesn't count as done.
    arrival.position = position;
    this.lastTarget = target;
    this.map.view.moveTo({ centre: position });

    // The old line goes at once with a new target. For the same target it stays until the new one
    // is there, so it doesn't vanish with every move.
    if (!isSameTarget) this.line = [];
    if (!target) return;
    const writeFields = this.routeFields.headFor(target);
    const route = await this.geocode.hitDirectionsAPI(latLng(position), latLng(target));
    // An answer counts under another page, too: a driver who stands still would get no second one.
    if (!route || this.destroyRef.destroyed || position !== arrival.position) return;
    writeFields(route);
    // The target is added as the last point, so the line reaches it even if the road ends short of
    // it. Points P1 and P2 with target T give P1, P2, T, and the map turns along P1 to P2.
    this.line = [...decodeLine(route.encodedPolylinePoints ?? ''), target];
    const [first, second] = this.line;
    if (second) this.map.view.moveTo({ bearing: driveBearing(first, second) });
  }
}
