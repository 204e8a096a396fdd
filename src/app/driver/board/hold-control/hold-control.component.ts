import { ChangeDetectionStrategy, Component, DestroyRef, EventEmitter, Input, Output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { interval, merge, type Subscription, take } from 'rxjs';
import { AppService } from '@core/services/ui/app.service';
import { PageContext } from '@platform/page-stack';

const STEP_MS = 1000;
const LAST_COUNT = 5;

/** A button for what must never happen by a slip: it fires once it has been held for four seconds. */
@Component({
  selector: 'hold-control',
  templateUrl: './hold-control.component.html',
  styleUrl: './hold-control.component.scss',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HoldControlComponent {
  @Input({ required: true }) label = '';
  @Input({ required: true }) icon = '';
  @Input() color: 'red' | 'green' = 'red';
  @Output() readonly fired = new EventEmitter<void>();

  /** 0 at rest, 1 with the touch, and one more with each second. */
  protected count = 0;
  /** The pointer's id or the key: only the one that began a hold ends it. */
  private holder?: number | string;
  private steps?: Subscription;

  constructor(
    app: AppService,
    page: PageContext,
    private readonly destroyRef: DestroyRef,
  ) {
    merge(page.left, app.envApplicationSuspendEvent)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.end());
  }

  protected get countdown(): number {
    return LAST_COUNT + 1 - this.count;
  }

  protected get stripWidth(): string | null {
    return this.count ? `${20 + 16 * this.count}%` : null;
  }

  protected onPointerDown(event: PointerEvent, button: HTMLElement): void {
    if (event.button !== 0) return;
    // So that the finger may slide off, and its lifting is still heard.
    button.setPointerCapture(event.pointerId);
    this.begin(event.pointerId);
  }

  protected onKeyDown({ key, repeat }: KeyboardEvent): void {
    if (!repeat && [' ', 'Enter'].includes(key)) this.begin(key);
  }

  protected release(holder: number | string): void {
    if (holder === this.holder) this.end();
  }

  /** A key that goes up elsewhere is never heard. A finger needs no focus: the other control may take it. */
  protected onBlur(): void {
    if (typeof this.holder === 'string') this.end();
  }

  private begin(holder: number | string): void {
    if (this.count) return;
    this.holder = holder;
    this.count = 1;
    this.steps = interval(STEP_MS)
      .pipe(take(LAST_COUNT - 1), takeUntilDestroyed(this.destroyRef))
      .subscribe(() => {
        if (++this.count === LAST_COUNT) this.fired.emit();
      });
  }

  private end(): void {
    this.steps?.unsubscribe();
    this.holder = undefined;
    this.count = 0;
  }
}
