/*
 * Shows the band with a map, for a delivery also the drop-off address, and below it the PIN;
 * without an event nothing is drawn. The template only displays the PIN, while
 * `goJobCompletionPin` closes the job. It asks for the dialog through an output, gets the answer
 * back through the job service, and after a yes stores the event and tells the parent.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, EventEmitter, Output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { firstValueFrom } from 'rxjs';
import { JobService } from '@core/services/jobs/job.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { JobAddressComponent } from '@shared/job/job-address/job-address.component';
import { HPointsRoutesMapComponent } from '../../../maps/h-points-routes-map/h-points-routes-map.component';
import { EventBandComponent } from '../blocks/event-band.component';
import { EventCard, sentence } from './event-card';

/** The driver is at the end of his way and needs the PIN to close the job. */
@Component({
  selector: 'job-timeline-driver-arrived-at-endpoint',
  template: `
    @if (jobEvent) {
      <event-band [job]="jobData" [heading]="cardTitle">
        @if (kind.isDelivery) {
          <job-address [address]="jobData.endpointAddress" [job]="jobData" names="waystation" />
        }
        <h-points-routes-map class="flush" [jobData]="jobData" [jobEvent]="jobEvent" [isSetDriverMarker]="false"
      /></event-band>
      <div class="act">
        <section class="glass">
          <p>
            Please confirm the items with the driver. You can pass on the <b>verification PIN</b> below to the driver
            once the items are confirmed.
          </p>
          <div class="pin-code">{{ pin }}</div>
        </section>
      </div>
    }
  `,
  styles: `
    .act {
      margin-top: auto;
    }
    .glass {
      padding: 14px;
    }
    .pin-code {
      margin-top: 8px;
      border-radius: var(--radius-12);
      background: rgb(0 0 0 / 30%);
    }
    /* Between the band and a bar of buttons it would hide the map and its control. */
    @media (height < 740px) {
      :host(.over-bar) .act {
        position: static;
      }
    }
    /* A low window would be filled by it, with the address hidden behind. */
    @media (height < 700px) {
      .glass p {
        font-size: var(--text-14);
        line-height: 1.3;
      }
      .pin-code {
        font-size: min(2rem, 15vw);
      }
    }
  `,
  imports: [JobAddressComponent, HPointsRoutesMapComponent, EventBandComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class JobTimelineDriverArrivedAtEndpointComponent extends EventCard {
  @Output() readonly envUpdateJobData = new EventEmitter<void>();
  @Output() readonly envShowDriverCompletedJobModal = new EventEmitter<void>();

  /**
   * The initialiser reads a constructor parameter property, so those must be assigned before the
   * fields are, as they are with `useDefineForClassFields` off.
   */
  private readonly once = runOnce(this.loadingIndicatorService);

  constructor(
    private readonly jobService: JobService,
    private readonly loadingIndicatorService: LoadingIndicatorService,
    private readonly destroyRef: DestroyRef,
  ) {
    super();
  }

  /**
   * `sentence` closes the gap of a missing name: a delivery then reads `Your driver has arrived at
   * the drop-off location.`
   */
  get cardTitle(): string {
    const place = this.kind.isDelivery ? 'the drop-off location' : 'a Way Station';
    return sentence('Your driver', this.driver?.displayName, 'has arrived at', place);
  }

  /**
   * An absent or empty PIN shows as dashes. The text `0000` is not empty and stays as it is.
   */
  get pin(): string | number {
    return this.jobEvent?.payload['pin'] || '-----';
  }

  /** Closes the job from the consumer's side, once she has said yes in the page's dialog. */
  async goJobCompletionPin(pin: string | number): Promise<void> {
    // The `DestroyRef` is handed over because this runs outside an injection context. If the card
    // goes before an answer comes, the stream completes and the default below counts as a no;
    // without that default the promise would reject.
    const answers = this.jobService.envDriverCompletedJobModal.pipe(takeUntilDestroyed(this.destroyRef));
    const isConfirmed = firstValueFrom(answers, { defaultValue: false });
    // Emitted only after `firstValueFrom` has subscribed, since an answer given at once would
    // otherwise be missed.
    this.envShowDriverCompletedJobModal.emit();
    if (!(await isConfirmed)) return;
    await this.once(async () => {
      const jobUuid = this.jobData.uuid;
      await this.jobService.setJobEvent(jobUuid, { jobUuid, pin }, 'jobCompleted');
      // Reached only when the event has been stored: a rejected call leaves the parent untold.
      this.envUpdateJobData.emit();
    });
  }
}
