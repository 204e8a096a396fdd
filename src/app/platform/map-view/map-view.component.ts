import {
  AfterViewInit,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  EventEmitter,
  Input,
  NgZone,
  OnChanges,
  OnDestroy,
  Output,
  SimpleChanges,
  ViewChild,
} from '@angular/core';
import { Device } from '../device';
import { decodeLine } from './encoded-line';
import { MapCamera, MapEngine, MapPin, MapPoint, MapSurface, MapTiles } from './map-engine';

/** A map as large as its host makes it. It can be told everything at once; what it is told early, it shows when it is there. */
@Component({
  selector: 'map-view',
  template: `
    <div #ground class="ground" [class.still]="!gestures"></div>
    @if (tiles.tilesUrl && tiles.tilesCredit) {
      <small>{{ tiles.tilesCredit }}</small>
    }
    @if (hasControls) {
      @if (device.isAndroid) {
        <div class="zoom">
          <button type="button" aria-label="Zoom in" (click)="zoomBy(1)">
            <span class="fas" aria-hidden="true">&#xf067;</span>
          </button>
          <button type="button" aria-label="Zoom out" (click)="zoomBy(-1)">
            <span class="fas" aria-hidden="true">&#xf068;</span>
          </button>
        </div>
      }
      <button type="button" class="here" aria-label="My location" (click)="locationTapped.emit()">
        <span class="fas" aria-hidden="true">&#xf05b;</span>
      </button>
    }
  `,
  styleUrl: './map-view.component.scss',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class MapViewComponent implements AfterViewInit, OnChanges, OnDestroy {
  @Input({ required: true }) tiles!: MapTiles;
  /** Later ones lie on top. Give a new list for a change. */
  @Input() pins: readonly MapPin[] = [];
  /** Points, or their encoded form. */
  @Input() line?: readonly MapPoint[] | string | null;
  @Input() lineWidth = 7;
  /** Where the phone is. */
  @Input() ownPosition?: MapPoint;
  /** The button for the own position, and on Android those for the zoom. */
  @Input() hasControls = false;
  /** Without them a finger on the map scrolls the page. */
  @Input() gestures = true;
  /** The camera has come to rest somewhere else, whoever moved it. Opening the map is no move. */
  @Output() readonly cameraMoved = new EventEmitter<MapCamera>();
  /** The user's finger has begun to move the map. */
  @Output() readonly dragged = new EventEmitter<void>();
  @Output() readonly pinTapped = new EventEmitter<MapPin>();
  @Output() readonly infoTapped = new EventEmitter<MapPin>();
  @Output() readonly locationTapped = new EventEmitter<void>();
  @ViewChild('ground') private ground!: ElementRef<HTMLElement>;

  private surface?: MapSurface;
  private readonly early: ((surface: MapSurface) => void)[] = [];
  private isDestroyed = false;

  constructor(
    private readonly engine: MapEngine,
    private readonly zone: NgZone,
    protected readonly device: Device,
  ) {}

  /** Where the camera is right now, also while the map still glides; nothing until the map is there and has a centre. */
  get camera(): MapCamera | undefined {
    return this.surface?.camera;
  }

  /** What isn't named stays as it is. */
  moveTo(camera: Partial<MapCamera>): void {
    this.tell((surface) => surface.moveTo(camera));
  }

  /** Shows all points, with a margin of at most a quarter of the side. A hidden map does it once it is shown. */
  fit(points: readonly MapPoint[], margin = 75): void {
    if (points.length) this.tell((surface) => surface.fit(points, margin));
  }

  ngOnChanges(changes: SimpleChanges): void {
    const { pins, line, lineWidth, ownPosition } = this;
    if (changes['ownPosition']) this.tell((surface) => surface.setOwnPosition(ownPosition));
    if (changes['pins']) this.tell((surface) => surface.setPins(pins));
    if (changes['line'])
      this.tell((surface) => surface.setLine(typeof line === 'string' ? decodeLine(line) : (line ?? []), lineWidth));
  }

  ngAfterViewInit(): void {
    // Inside the zone each frame of a drag would refresh the whole app.
    void this.zone.runOutsideAngular(() => this.open());
  }

  ngOnDestroy(): void {
    this.isDestroyed = true;
    this.zone.runOutsideAngular(() => this.surface?.destroy());
    this.surface = undefined;
  }

  protected zoomBy(levels: number): void {
    if (this.camera) this.moveTo({ zoom: this.camera.zoom + levels });
  }

  private async open(): Promise<void> {
    const openMap = await this.engine.load();
    if (this.isDestroyed) return;
    const surface = openMap(this.ground.nativeElement, this.tiles.tilesUrl, {
      cameraMoved: (camera) => this.emit(this.cameraMoved, camera),
      dragged: () => this.emit(this.dragged, undefined),
      pinTapped: (pin) => this.emit(this.pinTapped, pin),
      infoTapped: (pin) => this.emit(this.infoTapped, pin),
    });
    this.surface = surface;
    for (const order of this.early.splice(0)) order(surface);
  }

  private tell(order: (surface: MapSurface) => void): void {
    const { surface } = this;
    if (surface) this.zone.runOutsideAngular(() => order(surface));
    else this.early.push(order);
  }

  private emit<T>(output: EventEmitter<T>, value: T): void {
    if (output.observed) this.zone.run(() => output.emit(value));
  }
}
