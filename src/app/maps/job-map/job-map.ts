import { DestroyRef, Directive, DoCheck, EventEmitter, inject, Input, Output, ViewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  catchError,
  concatMap,
  defer,
  EMPTY,
  filter,
  map,
  merge,
  Observable,
  of,
  repeat,
  retry,
  Subscription,
  switchMap,
  tap,
  timer,
} from 'rxjs';
import { EnvironmentManagerService } from '@core/environment/environment-manager.service';
import type { Job, JobEvent } from '@core/models';
import { GoogleGeocodeService, RouteSummary, TrafficModel } from '@core/services/places/google-geocode.service';
import { JobService } from '@core/services/jobs/job.service';
import { RouteFields } from '@core/services/jobs/route-fields';
import { HttpService } from '@core/services/session/http.service';
import { SessionService } from '@core/services/session/session.service';
import { AppService } from '@core/services/ui/app.service';
import { Device } from '@platform/device';
import { GeoLocation } from '@platform/location';
import { decodeLine } from '@platform/map-view/encoded-line';
import type { MapPin, MapPoint } from '@platform/map-view/map-engine';
import { MapViewComponent } from '@platform/map-view/map-view.component';
import { PageContext } from '@platform/page-stack';
import { FullScreenMapComponent } from '../full-screen-map/full-screen-map.component';
import { isSamePoint, latLng, MapMode, MapPlan, pin, planMap, pointOf, STREET_ZOOM, TOWN_ZOOM } from './map-plan';

const POLL_MS = 6000;
const ROUTE_RETRY_MS = 6000;
const DEMO_CENTRE = { latitude: 21.3097765, longitude: -157.8573749 };

/** What both job maps are. A map works only while it is seen, and catches up when it is seen again. */
@Directive({ host: { '[class.fills]': 'fills' } })
export abstract class JobMap implements DoCheck {
  @Input() jobData?: Job | null;
  @Input() jobEvent?: JobEvent | null;
  @Input() typeData: MapMode = 'consumer';
  @Input() isFullHeight = false;
  @Input() isDemo = false;
  @Input() isShowMyLocalBtn = false;
  @Output() readonly envTapMyLocalBtn = new EventEmitter<void>();
  /** Never raised: moves are told through `envMoveAddressMarker` of `AppService`. */
  @Output() readonly moveAddressMarker = new EventEmitter<MapPoint>();
  @ViewChild(MapViewComponent, { static: true }) protected view!: MapViewComponent;

  protected readonly app = inject(AppService);
  protected readonly session = inject(SessionService);
  protected readonly jobService = inject(JobService);
  protected readonly geocode = inject(GoogleGeocodeService);
  protected readonly device = inject(Device);
  protected readonly tiles = inject(EnvironmentManagerService).env;
  private readonly http = inject(HttpService);
  private readonly location = inject(GeoLocation);
  private readonly routeFields = inject(RouteFields);
  private readonly page = inject(PageContext);
  private readonly destroyRef = inject(DestroyRef);
  private readonly isFullCopy = !!inject(FullScreenMapComponent, { optional: true });

  protected pins: MapPin[] = [];
  protected line: MapPoint[] = [];
  protected plan?: MapPlan;
  /** The last centre that the map itself gave the camera. */
  protected mapViewCoordinates?: MapPoint;
  private driverPoint?: MapPoint;
  /** The point under the address pin, as the app knows it. */
  protected addressPoint?: MapPoint;
  private work?: Subscription;
  private memo?: { from: MapPoint; to: MapPoint; route: RouteSummary };
  private givenDriverMarker?: boolean;
  private hasAskedForLocation = false;

  protected abstract readonly trafficModel: TrafficModel;
  protected abstract readonly driverPicture: string;
  /** Emits when the phone's position is to be read again. */
  protected abstract readonly nextOwnPosition: Observable<unknown>;

  constructor() {
    // A covered page isn't checked any more.
    merge(this.page.left, this.page.entered)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.keepUp());
  }

  /** One setting for all maps. */
  @Input() set isSetDriverMarker(value: boolean) {
    this.jobService.isMapSetDriverMarker = this.givenDriverMarker = value;
  }

  get isSetDriverMarker(): boolean {
    return this.jobService.isMapSetDriverMarker;
  }

  @Input() set positionMap(position: MapPoint | null | undefined) {
    if (position) this.setAddressPoint(position);
  }

  get isFullScreen(): boolean {
    return this.app.isFullScreanMap;
  }

  /** A small map keeps its size under its full copy, so that the page doesn't scroll away. */
  protected get fills(): boolean {
    return this.isFullCopy || this.isFullHeight;
  }

  protected get isSeen(): boolean {
    return this.page.inView && (this.isFullCopy ? this.isFullScreen : this.isFullHeight || !this.isFullScreen);
  }

  /** Jobs are changed in place, so no input tells of a change. */
  ngDoCheck(): void {
    this.keepUp();
  }

  onCameraMove(): void {
    const centre = this.view.camera?.centre;
    if (!this.addressPoint || !centre || isSamePoint(centre, this.addressPoint)) return;
    this.addressPoint = centre;
    this.app.envMoveAddressMarker.emit(centre);
  }

  onTapMyLocalBtn(): void {
    this.envTapMyLocalBtn.emit();
    this.app.envTapMyLocalBtnMap.emit();
  }

  protected abstract ownPosition(): Promise<MapPoint>;
  protected abstract getBearing(from: MapPoint, to: MapPoint): number;
  /** Whether the camera stays where it is when the truck moves. */
  protected abstract holdsCamera(): boolean;
  protected abstract isMove(from: MapPoint, to: MapPoint): boolean;

  protected makePlan(): MapPlan {
    return planMap(this.typeData, this.jobData, this.jobEvent);
  }

  protected setUp(plan: MapPlan): void {
    this.plan = plan;
    this.driverPoint = undefined;
    this.line = [];
    this.drawPins();
    if (this.addressPoint) return;
    this.view.moveTo({ bearing: 0 });
    if (plan.centre) this.centreOn(plan.centre, plan.zoom);
    else if (this.isDemo) this.centreOn(DEMO_CENTRE, TOWN_ZOOM);
  }

  protected centreOn(centre: MapPoint, zoom?: number): void {
    this.mapViewCoordinates = centre;
    this.view.moveTo({ centre, zoom });
  }

  /** Turns the way ahead upwards. */
  protected initBearing(): void {
    const [first, second] = this.line;
    if (second && this.plan?.destination) this.view.moveTo({ bearing: this.getBearing(first, second) });
  }

  /** What of a route this map tells the app. */
  protected toldOf(route: RouteSummary): RouteSummary {
    return route;
  }

  private keepUp(): void {
    if (!this.isSeen) return this.rest();
    // The map of a page above may have left its own setting.
    if (!this.work && this.givenDriverMarker !== undefined) this.isSetDriverMarker = this.givenDriverMarker;
    const plan = this.makePlan();
    if (JSON.stringify(plan) !== JSON.stringify(this.plan)) {
      this.rest();
      this.setUp(plan);
    }
    // A moment later: the route fields must not change while the page that shows them is being drawn.
    this.work ??= defer(() => Promise.resolve())
      .pipe(
        switchMap(() => this.follow(plan)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe();
  }

  /** Answers that are still under way count no more. */
  private rest(): void {
    this.work?.unsubscribe();
    this.work = undefined;
  }

  private follow({ jobUuid, followsDriver, way, destination }: MapPlan): Observable<unknown> {
    const initDirections = this.typeData === 'driver' ? this.routeFields.headFor(destination, jobUuid) : undefined;
    const moves = followsDriver ? this.driverMoves() : EMPTY;
    if (!destination) return merge(moves, way ? this.getDistance(...way) : EMPTY);
    return moves.pipe(
      // On the road each route would be old before it comes, so it is waited for. Then the newest position is next.
      concatMap((from) => {
        const isNewest = () => from === this.driverPoint;
        return isNewest() ? this.getDistance(from, destination, isNewest) : EMPTY;
      }),
      tap((route) => {
        this.initBearing();
        if (route) initDirections?.(this.toldOf(route));
      }),
    );
  }

  /** One reading at a time, and the next one whatever came of the last. */
  private driverMoves(): Observable<MapPoint> {
    const isDriver = this.typeData === 'driver';
    let last: MapPoint | undefined;
    return (isDriver ? this.readPhone() : this.askBackEnd()).pipe(
      catchError(() => EMPTY),
      repeat({ delay: () => (isDriver ? this.nextOwnPosition : timer(POLL_MS)) }),
      map(pointOf),
      filter(Boolean),
      filter((point) => {
        const hasMoved = !last || this.isMove(last, point);
        if (hasMoved) last = point;
        this.setDriverMarker(last!);
        return hasMoved;
      }),
    );
  }

  private askBackEnd(): Observable<MapPoint> {
    return defer(() => this.http.quietly(() => this.jobService.getDriverLiveLocation(this.jobData!.uuid))).pipe(
      map((answer) => {
        const [latitude, longitude] = (answer?.driverLiveLocationLatlng ?? '').split(',').map(Number);
        return { latitude, longitude };
      }),
    );
  }

  private readPhone(): Observable<MapPoint> {
    return defer(() => {
      if (this.session.isEnabledGeolocation || this.hasAskedForLocation) return this.location.isEnabled();
      this.hasAskedForLocation = true;
      return this.session.runEnableEnabledGeolocation();
    }).pipe(
      filter(Boolean),
      switchMap(() => this.ownPosition()),
    );
  }

  private setDriverMarker(point: MapPoint): void {
    const before = this.driverPoint;
    this.driverPoint = point;
    if (point !== before) this.drawPins();
    if (point !== this.mapViewCoordinates && !(before && this.holdsCamera())) this.centreOn(point);
  }

  private setAddressPoint(point: MapPoint): void {
    this.addressPoint = point;
    this.drawPins();
    this.centreOn(point, STREET_ZOOM);
  }

  private drawPins(): void {
    const { driverPoint, addressPoint } = this;
    this.pins = [...(this.plan?.pins ?? [])];
    if (driverPoint) this.pins.push({ ...pin('D', this.driverPicture, driverPoint), width: 48, anchor: 'middle' });
    if (addressPoint) this.pins.push(pin('Ad', 'addressPoint', 'centre'));
  }

  /** Draws the route as soon as it can be had, as long as it is wanted. */
  private getDistance(from: MapPoint, to: MapPoint, isWanted = () => true): Observable<RouteSummary | null> {
    return this.hitDirectionsAPI(from, to).pipe(
      retry({ delay: () => timer(isWanted() ? ROUTE_RETRY_MS : 0).pipe(filter(isWanted)) }),
      tap((route) => (this.line = route ? [...decodeLine(route.encodedPolylinePoints ?? ''), to] : [])),
    );
  }

  private hitDirectionsAPI(from: MapPoint, to: MapPoint): Observable<RouteSummary | null> {
    const { memo } = this;
    if (memo && isSamePoint(memo.from, from) && isSamePoint(memo.to, to)) return of(memo.route);
    return defer(() => this.geocode.hitDirectionsAPI(latLng(from), latLng(to), this.trafficModel)).pipe(
      tap((route) => route && (this.memo = { from, to, route })),
    );
  }
}
