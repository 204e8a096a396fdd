/*
 * Shows the summary page and ends the route on confirmation, through the same call as the page
 * that stops a route early.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageFrame } from '@shared/page-frame';
import { RoutePlace } from '../route-place';

/** The end of a route, with fixed figures. Its one way on closes the load. */
@Component({
  selector: 'driver-summary_route',
  templateUrl: './driver-summary-route.component.html',
  host: { class: 'scenery' },
  imports: [PageFrame],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverSummaryRouteComponent {
  readonly titlePage = 'SUMMARY';

  private readonly place = new RoutePlace();
  private readonly once = runOnce(this.loadingIndicatorService);

  constructor(private readonly loadingIndicatorService: LoadingIndicatorService) {}

  onConfirm(): void {
    // No reason is asked for here, so the text handed over is empty, whereas stopping early
    // insists on one.
    void this.once(() => this.place.endRoute(''));
  }
}
