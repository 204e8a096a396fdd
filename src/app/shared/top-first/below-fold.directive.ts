import { DestroyRef, Directive, NgZone, TemplateRef, ViewContainerRef } from '@angular/core';
import { afterPaint } from '@platform/time';

/** For the part of a long page that no phone shows before it is scrolled: it is built once the top is painted. */
@Directive({ selector: '[belowFold]' })
export class BelowFoldDirective {
  constructor(template: TemplateRef<unknown>, place: ViewContainerRef, zone: NgZone, owner: DestroyRef) {
    void zone.runOutsideAngular(async () => {
      await afterPaint();
      if (!owner.destroyed) zone.run(() => place.createEmbeddedView(template));
    });
  }
}
