/*
 * Offers directions to a stop, or closes it at once without asking for a name, a signature or a
 * note.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageFrame } from '@shared/page-frame';
import { RoutePlace } from '../route-place';
import { StopPage } from '../stop-page';
import { TargetMapComponent } from '../target-map/target-map.component';

/** A stop that is done with one tap. */
@Component({
  selector: 'driver-scheduled-wp-status',
  templateUrl: './driver-scheduled-wp-status.component.html',
  host: { class: 'scenery' },
  imports: [PageFrame, TargetMapComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverScheduledWpStatusComponent extends StopPage {
  protected readonly place = new RoutePlace();
  private readonly once = runOnce(this.loader);

  constructor(private readonly loader: LoadingIndicatorService) {
    super();
  }

  onDirections(): void {
    void this.place.open('pylo-directions-page');
  }

  onCompleted(): Promise<void> {
    // The order matters: the place hands back only after the stop is closed. If closing rejects,
    // handBack isn't reached and the page stays open, so the driver can tap again. Both steps
    // share one `once`, so they count as a single piece of work.
    return this.once(async () => {
      await this.place.closeStop({ completedNotes: '' });
      await this.place.handBack();
    });
  }
}
