/*
 * Asks the driver why the route ends early and passes her words to the place, which ends it. The
 * form check stands between the button and the request, so without a reason nothing is sent.
 */
import { ChangeDetectionStrategy, Component, ElementRef } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { checkForm } from '@shared/field-warning/field-warning';
import { PageFrame } from '@shared/page-frame';
import { RoutePlace } from '../route-place';

/** Closes a load before all its stops are done, with the driver's reason. */
@Component({
  selector: 'driver-stop-route-custom',
  templateUrl: './driver-stop-route-custom.component.html',
  styles: '.notes { min-height: 160px; }',
  host: { class: 'scenery' },
  imports: [PageFrame, FormsModule],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverStopRouteCustomComponent {
  readonly titlePage = 'Stop Route';
  completedNotes = '';

  private readonly place = new RoutePlace();
  private readonly once = runOnce(this.loadingIndicatorService);

  constructor(
    private readonly appService: AppService,
    private readonly loadingIndicatorService: LoadingIndicatorService,
    private readonly element: ElementRef<HTMLElement>,
  ) {}

  onConfirm(): void {
    // Spaces alone count as no reason. Trimming serves this check only: " flat tyre " passes and
    // is handed on with its spaces.
    const reason = { at: 'reason', fails: !this.completedNotes.trim(), text: 'Please select comment.' };
    // The page's own element is passed along with the rule for the field named `reason`; the
    // request starts only if the check returns true.
    if (checkForm(this.element.nativeElement, [reason], 60))
      void this.once(() => this.place.endRoute(this.completedNotes));
  }

  goPrev(): void {
    this.appService.goBack();
  }
}
