import { AfterViewInit, Directive, ElementRef } from '@angular/core';

let count = 0;

/** The words that name the dialog around them. They take the focus, so that a screen reader starts there. */
@Directive({
  selector: '[dialogName]',
  host: { '[id]': 'id', tabindex: '-1', autofocus: '', cdkFocusInitial: '', style: 'outline: none' },
})
export class DialogNameDirective implements AfterViewInit {
  readonly id = `dialog-name-${++count}`;

  constructor(private readonly element: ElementRef<HTMLElement>) {}

  ngAfterViewInit(): void {
    const name = this.element.nativeElement;
    name.closest('dialog, [role=dialog]')?.setAttribute('aria-labelledby', this.id);
    // `autofocus` serves the moment when a dialog opens, this the card that comes later.
    name.focus({ preventScroll: true });
  }
}
