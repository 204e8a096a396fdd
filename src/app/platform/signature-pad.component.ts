import {
  AfterViewInit,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  EventEmitter,
  NgZone,
  OnDestroy,
  Output,
  ViewChild,
} from '@angular/core';
import SignaturePad, { type PointGroup } from 'signature_pad';
import { inMemory, onWhite, Picture } from './images';

/** The points of each stroke, in whole pixels: the smallest form in which a drawing can be kept. */
export type Strokes = [x: number, y: number][][];

/** The pad takes up a point this often, and draws a fast line thinner. */
const PACE_MS = 16;

/** Black ink on white, 280 high unless its host says otherwise. */
@Component({
  selector: 'signature-pad',
  template: '<canvas #canvas role="img" aria-label="Signature"></canvas>',
  styles: `
    :host {
      position: relative;
      display: block;
      height: 280px;
      background: var(--paper);
    }
    canvas {
      position: absolute;
      inset: 0;
      width: 100%;
      height: 100%;
      touch-action: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class SignaturePadComponent implements AfterViewInit, OnDestroy {
  /** A stroke has ended. */
  @Output() readonly drawn = new EventEmitter<void>();
  @ViewChild('canvas', { static: true }) private canvas!: ElementRef<HTMLCanvasElement>;

  private pad?: SignaturePad;
  private observer?: ResizeObserver;
  private size = { width: 0, height: 0 };
  /** What the drawing is shrunk by, while the pad is too small for it. */
  private scale = 1;

  constructor(private readonly zone: NgZone) {}

  get isEmpty(): boolean {
    return this.pad?.isEmpty() ?? true;
  }

  /** The side of the smallest square that holds the drawing; 0 without one. */
  get extent(): number {
    const points = this.pad?.toData().flatMap((stroke) => stroke.points) ?? [];
    const span = (values: number[]) => Math.max(...values) - Math.min(...values);
    const side = points.length ? Math.max(span(points.map(({ x }) => x)), span(points.map(({ y }) => y))) : 0;
    return side / this.scale;
  }

  get strokes(): Strokes {
    const whole = (value: number) => Math.round(value / this.scale);
    return (this.pad?.toData() ?? []).map(({ points }) => points.map(({ x, y }) => [whole(x), whole(y)]));
  }

  /** Draws what an earlier pad had. Comes before this one has its size, into which it is then fitted. */
  restore(strokes: Strokes): void {
    this.size = { width: Infinity, height: Infinity };
    this.pad = this.zone.runOutsideAngular(() => this.createPad(this.canvas.nativeElement));
    const pointsOf = (stroke: Strokes[0]) =>
      stroke.map(([x, y], index) => ({ x, y, pressure: 0, time: index * PACE_MS }));
    // What else belongs to a stroke is the pad's own pen.
    this.pad.fromData(strokes.map((stroke) => ({ points: pointsOf(stroke) }) as PointGroup));
  }

  clear(): void {
    this.pad?.clear();
    this.scale = 1;
  }

  /** A copy of the drawing on white, for an upload or `jpegDataUrl`. An empty pad gives a white picture. */
  picture(): Picture {
    return onWhite(this.canvas.nativeElement);
  }

  ngAfterViewInit(): void {
    this.observer =
      globalThis.ResizeObserver &&
      new ResizeObserver(([{ contentRect }]) => this.zone.runOutsideAngular(() => this.resize(contentRect)));
    const canvas = this.canvas.nativeElement;
    this.observer?.observe(canvas);
    // A canvas that can be drawn on costs as much as the page around it, so it waits for the finger.
    const begin = () => (this.pad ??= this.createPad(canvas));
    this.zone.runOutsideAngular(() => canvas.parentElement!.addEventListener('pointerdown', begin, { capture: true }));
  }

  ngOnDestroy(): void {
    this.observer?.disconnect();
    this.pad?.off();
  }

  private resize({ width, height }: DOMRectReadOnly): void {
    // A covered page has no size; its drawing stays as it is.
    if (!width || !height || (width === this.size.width && height === this.size.height)) return;
    const canvas = this.canvas.nativeElement;
    const strokes = this.pad?.toData() ?? [];
    const points = strokes.flatMap((stroke) => stroke.points);
    // A smaller pad must not cut the signature, and a larger one gives it back its size.
    const right = Math.min(this.size.width, Math.max(1, ...points.map(({ x }) => x)));
    const bottom = Math.min(this.size.height, Math.max(1, ...points.map(({ y }) => y)));
    const zoom = Math.min(1 / this.scale, width / right, height / bottom);
    this.scale *= zoom;
    this.size = { width, height };
    canvas.width = Math.round(width * devicePixelRatio);
    canvas.height = Math.round(height * devicePixelRatio);
    if (!this.pad) return;
    sharpen(canvas);
    const zoomed = points.map((point) => ({ ...point, x: point.x * zoom, y: point.y * zoom }));
    this.pad.fromData(strokes.map((stroke) => ({ ...stroke, points: zoomed.splice(0, stroke.points.length) })));
  }

  private createPad(canvas: HTMLCanvasElement): SignaturePad {
    sharpen(canvas);
    const pad = new SignaturePad(canvas, { minWidth: 1, minDistance: 2 });
    pad.addEventListener('endStroke', () => this.zone.run(() => this.drawn.emit()));
    return pad;
  }
}

function sharpen(canvas: HTMLCanvasElement): void {
  inMemory(canvas).scale(devicePixelRatio, devicePixelRatio);
}
