import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  EventEmitter,
  Input,
  OnChanges,
  OnInit,
  Output,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, from, Subscription } from 'rxjs';
import type { RouteAddress, RouteStock, RouteWayPoint } from '@core/models';
import { GoogleGeocodeService } from '@core/services/places/google-geocode.service';
import { colouredPin } from '@platform/map-view/coloured-pin';
import type { MapPin, MapPoint } from '@platform/map-view/map-engine';
import { MapViewComponent } from '@platform/map-view/map-view.component';
import { PageContext } from '@platform/page-stack';
import { latLng, pointOf, TOWN_ZOOM } from '../../maps/job-map/map-plan';
import { pagePoll, positionReader } from '../page-poll';
import { RouteMap } from '../route-map';

const LOOK = colouredPin('#003bf8');
const STOCK = -1;
const MARGIN = 100;

type StopPin = MapPin & { at: MapPoint };

/** The stops that have a card, the stock when something goes back, and the way through them. */
@Component({
  selector: 'stops-map',
  template: `
    <map-view
      [tiles]="tiles"
      [pins]="pins"
      [line]="line"
      [lineWidth]="lineWidth"
      [ownPosition]="ownPosition"
      [hasControls]="true"
      (infoTapped)="onMarkerSelect($event)"
      (locationTapped)="onLocationTapped()"
    />
  `,
  styles: `
    :host {
      position: relative;
      display: block;
    }
    map-view {
      position: absolute;
      inset: 0;
      height: auto;
    }
  `,
  imports: [MapViewComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class StopsMapComponent extends RouteMap implements OnChanges, OnInit {
  /** A new list redraws the map. */
  @Input({ required: true }) entries!: readonly { wp?: RouteWayPoint; isView: boolean }[];
  @Input() stock?: RouteStock | null;
  @Input() availableReturnWp = false;
  /** With the place in `entries`. */
  @Output() readonly entryTapped = new EventEmitter<number>();
  @Output() readonly returnTapped = new EventEmitter<void>();

  ownPosition?: MapPoint;
  protected line: string | null = null;
  private readonly readPosition = positionReader();
  private routeRequest?: Subscription;

  constructor(
    private readonly geocode: GoogleGeocodeService,
    private readonly page: PageContext,
    private readonly host: ElementRef<HTMLElement>,
    private readonly destroyRef: DestroyRef,
  ) {
    super();
  }

  ngOnChanges(): void {
    const centre = pointOf(this.stock?.address);
    if (centre && !this.view.camera) this.view.moveTo({ centre, zoom: TOWN_ZOOM });
    this.initPointsOnMap();
  }

  ngOnInit(): void {
    // The dot is worth no reading while the list hides the map.
    pagePoll(this.page, async () => (this.host.nativeElement.offsetParent ? this.readPosition() : undefined))
      .pipe(filter(Boolean), takeUntilDestroyed(this.destroyRef))
      .subscribe((position) => (this.ownPosition = position));
  }

  protected onMarkerSelect({ id }: MapPin): void {
    if (id === STOCK) this.returnTapped.emit();
    else this.entryTapped.emit(Number(id));
  }

  private initPointsOnMap(): void {
    const pins = this.entries.flatMap(({ wp, isView }, index) =>
      wp && isView ? pinsAt(wp.address, index, wp.orderId ? `#${wp.orderId}` : undefined) : [],
    );
    if (this.availableReturnWp) pins.push(...pinsAt(this.stock?.address, STOCK));
    this.pins = pins;
    this.line = null;
    this.routeRequest?.unsubscribe();
    if (!pins.length) return;

    const points = pins.map(({ at }) => at);
    this.view.fit(points, MARGIN);
    const way = points.map(latLng);
    this.routeRequest = from(this.geocode.hitDirectionsAPIV2(way[0], way[way.length - 1], way))
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: (route) => (this.line = route.encodedPolylinePoints),
        error: (error) => console.info('No route through the stops.', error),
      });
  }
}

function pinsAt(address: RouteAddress | null | undefined, id: number, title?: string): StopPin[] {
  const at = pointOf(address);
  if (!at || !address) return [];
  const snippet = address.asInline;
  return [{ ...LOOK, id, at, title: title ?? snippet, info: { title, snippet } }];
}
