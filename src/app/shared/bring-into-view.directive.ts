import { afterNextRender, Directive, ElementRef, Injector, Input, OnChanges } from '@angular/core';

/** Scrolls to its element each time it gets another value, unless that is falsy: for what was added below the fold. */
@Directive({ selector: '[bringIntoView]' })
export class BringIntoViewDirective implements OnChanges {
  @Input({ required: true }) bringIntoView: unknown;

  constructor(
    private readonly element: ElementRef<HTMLElement>,
    private readonly injector: Injector,
  ) {}

  ngOnChanges(): void {
    if (!this.bringIntoView) return;
    const scroll = () => this.element.nativeElement.scrollIntoView({ block: 'nearest' });
    afterNextRender(scroll, { injector: this.injector });
  }
}
