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
  ViewChild,
} from '@angular/core';

export const WHEEL_ROW = 44;

/** What fits on one line of the narrowest phone. */
const LINE_LETTERS = 28;

let count = 0;

/**
 * A list that turns under a fixed window. `index` is the row in the window: it follows the finger at once, so that
 * whoever asks in the middle of a turn gets what is seen.
 */
@Component({
  selector: 'h-wheel',
  templateUrl: './wheel.component.html',
  styleUrl: './wheel.component.scss',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class WheelComponent implements AfterViewInit, OnChanges, OnDestroy {
  @Input() items: readonly string[] = [];
  @Input() index = 0;
  /** What a screen reader calls the wheel. */
  @Input() label = '';
  @Output() readonly indexChange = new EventEmitter<number>();

  @ViewChild('list') private readonly list!: ElementRef<HTMLElement>;
  protected readonly id = `h-wheel-${++count}`;
  private resizes?: ResizeObserver;
  private typed = '';
  private typedAt = 0;

  constructor(private readonly zone: NgZone) {}

  protected get isWordy(): boolean {
    return this.items.some(({ length }) => length > LINE_LETTERS);
  }

  ngAfterViewInit(): void {
    const list = this.list.nativeElement;
    queueMicrotask(() => this.turn());
    this.zone.runOutsideAngular(() => {
      list.addEventListener('scroll', () => this.onScroll(), { passive: true });
      // A hidden wheel can't scroll: it is set once it can be seen.
      this.resizes = globalThis.ResizeObserver && new ResizeObserver(() => this.turn());
      this.resizes?.observe(list);
    });
  }

  ngOnChanges(): void {
    if (this.list) queueMicrotask(() => this.turn());
  }

  ngOnDestroy(): void {
    this.resizes?.disconnect();
  }

  onTap(event: Event): void {
    const row = (event.target as Element).closest('.row');
    if (row) this.select([...this.list.nativeElement.children].indexOf(row));
  }

  onKey(event: KeyboardEvent): void {
    const steps: Record<string, number> = {
      ArrowUp: this.index - 1,
      ArrowDown: this.index + 1,
      PageUp: this.index - 5,
      PageDown: this.index + 5,
      Home: 0,
      End: this.items.length - 1,
    };
    const row = steps[event.key] ?? this.find(event);
    if (row === undefined) return;
    event.preventDefault();
    this.select(row);
  }

  /** Typed letters look for the first row that starts with them. */
  private find(event: KeyboardEvent): number | undefined {
    if (event.key.length !== 1 || event.ctrlKey || event.metaKey) return undefined;
    this.typed = event.timeStamp - this.typedAt < 1000 ? this.typed + event.key : event.key;
    this.typedAt = event.timeStamp;
    const row = this.items.findIndex((item) => item.toLowerCase().startsWith(this.typed.toLowerCase()));
    return row < 0 ? this.index : row;
  }

  private select(row: number): void {
    this.report(row);
    this.turn();
  }

  private onScroll(): void {
    const row = this.within(Math.round(this.list.nativeElement.scrollTop / WHEEL_ROW));
    if (row !== this.index) this.zone.run(() => this.report(row));
  }

  private report(row: number): void {
    row = this.within(row);
    if (row === this.index) return;
    this.index = row;
    this.indexChange.emit(row);
  }

  /** Shows the row asked for. A wheel that a finger is turning stands there already and is left alone. */
  private turn(): void {
    if (!this.items.length) return;
    this.report(this.index);
    const list = this.list.nativeElement;
    if (Math.round(list.scrollTop / WHEEL_ROW) !== this.index) list.scrollTop = this.index * WHEEL_ROW;
  }

  private within(row: number): number {
    return Math.max(0, Math.min(row, this.items.length - 1));
  }
}
