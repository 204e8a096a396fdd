import { CdkTrapFocus } from '@angular/cdk/a11y';
import {
  afterEveryRender,
  booleanAttribute,
  DestroyRef,
  Directive,
  ElementRef,
  EventEmitter,
  Input,
  Optional,
  Output,
} from '@angular/core';
import { Layers } from '@platform/layers';
import { PageContext } from '@platform/page-stack';
import { endTooltip } from '@platform/tooltips';

/**
 * A layer that a page or a dialog draws over itself, open for as long as its element exists. It takes the focus of a
 * tap beside its buttons: the page below would else get it, and with it the keys.
 */
@Directive({
  selector: '[inlineDialog]',
  hostDirectives: [CdkTrapFocus],
  host: {
    role: 'dialog',
    'aria-modal': 'true',
    tabindex: '-1',
    style: 'outline: none',
    '(keydown.escape)': 'onEscape($event)',
  },
})
export class InlineDialogDirective {
  /** Only its own buttons close it: the back key and Escape do nothing, nor do they reach the page. */
  @Input({ transform: booleanAttribute }) fixed = false;
  /** The back key or Escape. */
  @Output() readonly dismissed = new EventEmitter<void>();

  constructor(
    trap: CdkTrapFocus,
    element: ElementRef<HTMLElement>,
    destroyRef: DestroyRef,
    @Optional() ofDialog: Layers | null,
    @Optional() page: PageContext | null,
  ) {
    trap.autoCapture = true;
    // A warning about a field below would stand over this layer's words.
    endTooltip();
    const layers = ofDialog ?? page?.layers;
    if (!layers) return;
    const opener = document.activeElement;
    const remove = layers.add(() => this.dismiss(), element.nativeElement);
    afterEveryRender(() => layers.shield());
    destroyRef.onDestroy(() => {
      remove();
      // The trap has tried it too early, while that was still inert.
      if (opener instanceof HTMLElement) opener.focus({ preventScroll: true });
    });
  }

  protected onEscape(event: Event): void {
    // A layer inside this one has taken the key.
    if (event.defaultPrevented) return;
    event.preventDefault();
    this.dismiss();
  }

  private dismiss(): void {
    if (!this.fixed) this.dismissed.emit();
  }
}
