/*
 * Adds to the shared step card the job's requirements as one line of text, a flag for development
 * mode, and an action that asks the server to move a demo job's date. The job data, the job
 * service, the guard around the action and the reload of the timeline are inherited from StepCard,
 * so this class keeps no job state of its own.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { EnvironmentManagerService } from '@core/environment/environment-manager.service';
import type { Json } from '@core/models';
import { HButtonComponent } from '@shared/h-button/h-button.component';
import { ExtraServicesComponent } from '@shared/job/extra-services/extra-services.component';
import { JobAddressComponent } from '@shared/job/job-address/job-address.component';
import { HPointsRoutesMapV2Component } from '../../../maps/h-points-routes-map-v2/h-points-routes-map-v2.component';
import { StepCard } from '../step-card/step-card';
import { StepSheetComponent } from '../step-card/step-sheet.component';

/** What the driver has to know before setting out, and the button that tells the customer so. */
@Component({
  selector: 'driver-job-timeline-driver-assigned',
  templateUrl: './driver-job-timeline-driver-assigned.component.html',
  styleUrl: './driver-job-timeline-driver-assigned.component.scss',
  imports: [
    ExtraServicesComponent,
    HButtonComponent,
    HPointsRoutesMapV2Component,
    JobAddressComponent,
    StepSheetComponent,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverJobTimelineDriverAssignedComponent extends StepCard {
  protected readonly isDev = inject(EnvironmentManagerService).env.mode === 'development';

  /**
   * Worked out anew at each read, so it follows the job data: requirements named A and B give "A,
   * B". A job without a waystation or without requirements gives an empty text.
   */
  protected get textRequirement(): string {
    const requirements: Json[] = this.jobData.waystation?.['requirements'] ?? [];
    return requirements.map(({ name }) => name).join(', ');
  }

  protected upgradeDate(): Promise<unknown> {
    // The reload waits for the accepted post, so the timeline is read with the new date; a failed
    // post skips it.
    return this.once(async () => {
      await this.jobService.demoJobUpgradeDate(this.jobData.uuid);
      await this.reloadTimeline();
    });
  }
}
