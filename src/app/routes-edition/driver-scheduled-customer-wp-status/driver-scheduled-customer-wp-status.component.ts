/*
 * Runs the page of a single stop, where the driver's position decides what the main button does.
 * The opener hands over its position in the query, a poll keeps replacing it, and the arrival
 * watch works from the latest one. A signature already held for the stop counts as much as having
 * arrived. From this follow directions, the scan for a return trip, or the delivery pages.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter } from 'rxjs';
import { readDay } from '@core/models/dates';
import { JobService } from '@core/services/jobs/job.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';
import { PageFrame } from '@shared/page-frame';
import { pointOf } from '../../maps/job-map/map-plan';
import { ArrivalWatch } from '../arrival-watch';
import { pagePoll, positionReader } from '../page-poll';
import { PyloBtnChatComponent } from '../pylo-btn-chat/pylo-btn-chat.component';
import { RoutePlace } from '../route-place';
import { StopPage } from '../stop-page';
import { TargetMapComponent } from '../target-map/target-map.component';

/** The opener has just read the position. */
const FIRST_POLL_MS = 1000;

/** One stop of a route, or the return trip to the stock. */
@Component({
  selector: 'driver-scheduled-customer-wp-status',
  templateUrl: './driver-scheduled-customer-wp-status.component.html',
  styleUrl: './driver-scheduled-customer-wp-status.component.scss',
  host: { class: 'scenery has-chat' },
  imports: [PageFrame, PyloBtnChatComponent, TargetMapComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverScheduledCustomerWpStatusComponent extends StopPage {
  readonly titlePage = 'delivery';
  protected readonly place = new RoutePlace();
  /**
   * The address is passed as a function, so it is read from the place when the watch asks, not
   * once at construction.
   */
  protected readonly arrival = new ArrivalWatch(() => this.place.address);
  private readonly once = runOnce(this.loader);

  constructor(
    private readonly jobService: JobService,
    private readonly loader: LoadingIndicatorService,
    private readonly page: PageContext,
  ) {
    super();
    const { latitude, longitude } = page.query;
    this.arrival.position = pointOf({ latitude: Number(latitude), longitude: Number(longitude) });
    if (!this.place.isFound || !this.arrival.position) return;
    // Empty readings are dropped, so the last good position stays in force. takeUntilDestroyed
    // gets no argument and therefore has to be called in the constructor.
    pagePoll(page, positionReader(), FIRST_POLL_MS)
      .pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe((position) => (this.arrival.position = position));
  }

  get labelBtnCompleted(): string {
    return this.canDeliver ? 'MAKE DELIVERY' : 'DIRECTIONS';
  }

  onCompleted(): void {
    const { place } = this;
    if (!this.canDeliver) void place.open('pylo-directions-page');
    else if (place.isReturn) void this.once(() => place.openScan());
    else void this.openDelivery();
  }

  /**
   * The report goes first: if it rejects, the stop isn't marked as skipped here and the driver
   * stays on the page.
   */
  skipped(): Promise<void> {
    return this.once(async () => {
      const { jobService, place } = this;
      if (!place.load || !place.stop) return;
      await place.send(jobService.setPyloDriverWayPointStaus(place.load.id, place.stop.id, { skipped: true }));
      // The flag alone moves the stop in the list, as its statusId stays the same: skipped ranks
      // 2, behind missed with 1, and both together make 3.
      place.stop.skipped = true;
      place.stop.status = jobService.getPyloWpNameStatus(place.stop.statusId);
      jobService.envPyloDriverWayPoint.emit();
      if (this.page.inView) await place.openStops(false);
    });
  }

  onMissed(): void {
    void this.place.open('driver-pylo-skipped-scheduled-customer-modal');
  }

  tabMessageBox(): void {
    void this.place.openChat();
  }

  /** What the recipient has signed can be sent from anywhere: there may be no line at the door. */
  private get canDeliver(): boolean {
    return this.arrival.hasArrived || !!this.place.signed;
  }

  /** A recipient who has signed isn't asked again. */
  private openDelivery(): Promise<unknown> {
    const { idCheck } = this.place.signed ?? {};
    if (!idCheck) return this.place.open('pylo-success-wp-step1-page');
    const verificationDocExpiry = readDay(idCheck.verificationDocExpiry)!;
    // Must be set before the signing page opens, which asks for no confirmation without an ID
    // check. The stored day is turned back into a Date, the form the ID page hands on.
    this.jobService.pyloTmpConfirmDelivery = { ...idCheck, verificationDocExpiry };
    return this.place.open('driver-pylo-sigh-comfirm-scheduled-customer-modal', undefined, { isSigned: true });
  }
}
