import { ChangeDetectionStrategy, Component, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AppService } from '@core/services/ui/app.service';
import { InlineDialogDirective } from '@shared/inline-dialog/inline-dialog.directive';

/** The layer around a page's full map. The page draws it, beside `main`, while `isFullScreanMap` is set. */
@Component({
  selector: 'full-screen-map',
  template: '<ng-content />',
  styleUrl: './full-screen-map.component.scss',
  // It lays out what the page puts into it.
  encapsulation: ViewEncapsulation.None,
  hostDirectives: [InlineDialogDirective],
  host: { 'aria-label': 'Map' },
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class FullScreenMapComponent {
  constructor(layer: InlineDialogDirective, app: AppService) {
    layer.dismissed.pipe(takeUntilDestroyed()).subscribe(() => app.leaveFullScreanMap());
  }
}
