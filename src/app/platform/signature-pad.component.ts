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
import SignaturePad from 'signature_pad';
import { inMemory, onWhite, Picture } from './images';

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

  constructor(private readonly zone: NgZone) {}

  get isEmpty(): boolean {
    return this.pad?.isEmpty() ?? true;
  }

  /** The side of the smallest square that holds the drawing; 0 without one. */
  get extent(): number {
    const points = this.pad?.toData().flatMap((stroke) => stroke.points) ?? [];
    const span = (values: number[]) => Math.max(...values) - Math.min(...values);
    return points.length ? Math.max(span(points.map(({ x }) => x)), span(points.map(({ y }) => y))) : 0;
  }

  clear(): void {
    this.pad?.clear();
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
    // A pad that has become smaller must not cut the signature.
    const scale = Math.min(1, width / this.size.width, height / this.size.height);
    const strokes = this.pad?.toData().map((stroke) => ({
      ...stroke,
      points: stroke.points.map((point) => ({ ...point, x: point.x * scale, y: point.y * scale })),
    }));
    this.size = { width, height };
    canvas.width = Math.round(width * devicePixelRatio);
    canvas.height = Math.round(height * devicePixelRatio);
    if (!strokes) return;
    sharpen(canvas);
    this.pad!.fromData(strokes);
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
