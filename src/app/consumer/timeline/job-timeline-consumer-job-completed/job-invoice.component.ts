/*
 * Presents the invoice of the job that its parent passes in, with the type, the charged add-ons
 * and the delivery date worked out by getters. They compute on each read, so a replaced job or
 * event needs no further step.
 */
import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { EnvironmentManagerService } from '@core/environment/environment-manager.service';
import { formatUtc, type Job, type JobAddonLine, type JobEvent } from '@core/models';
import { chargedLines } from '@core/services/money/job-money';
import { DollarsPipe } from '@shared/job/dollars';
import { RemoteImageComponent } from '@shared/remote-image/remote-image.component';
import { HPointsRoutesMapComponent } from '../../../maps/h-points-routes-map/h-points-routes-map.component';
import { ItemsTableComponent } from '../../events/blocks/items-table.component';
import { JobEndsComponent } from '../../events/blocks/job-ends.component';

/** The final invoice of a job, dated by the event of its completion. */
@Component({
  selector: 'job-invoice',
  templateUrl: './job-invoice.component.html',
  styleUrl: './job-invoice.component.scss',
  host: { class: 'card rows' },
  imports: [DollarsPipe, HPointsRoutesMapComponent, ItemsTableComponent, JobEndsComponent, RemoteImageComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class JobInvoiceComponent {
  @Input({ required: true }) job!: Job;
  /**
   * Must be bound, but may be bound to undefined while the completion event isn't known.
   */
  @Input({ required: true }) event?: JobEvent;

  constructor(private readonly envService: EnvironmentManagerService) {}

  get infoPayJobType(): string {
    // An unknown subtype gives an empty text.
    return this.envService.jobTypes.find(({ value }) => value === this.job.subtype)?.name ?? '';
  }

  get jobAddons(): JobAddonLine[] {
    return chargedLines(this.job);
  }

  get deliverDate(): string {
    // A completion on 9 March 2024 gives 03/09/2024; without a date the dashes stand in its place.
    return formatUtc(this.event?.created_at, 'MM/dd/yyyy') ?? '--/--/----';
  }
}
