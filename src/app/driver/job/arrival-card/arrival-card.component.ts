/*
 * Serves both drives of a job with one card. The name of the job's event tells whether the driver
 * heads for the pick-up or the drop-off, and the destination, the step to post and the wording of
 * a refusal follow from it. Posting goes through `postStep`, and its answer decides whether a
 * dialog explains why the arrival doesn't count yet.
 */
import { ChangeDetectionStrategy, Component, inject, ViewContainerRef } from '@angular/core';
import { AppService } from '@core/services/ui/app.service';
import { ModalService } from '@core/services/ui/modal.service';
import { PageContext } from '@platform/page-stack';
import { HButtonComponent } from '@shared/h-button/h-button.component';
import { JobAddressComponent } from '@shared/job/job-address/job-address.component';
import { HDriverGoogleMapsDirectionStepsComponent } from '../../../maps/h-driver-google-maps-direction-steps/h-driver-google-maps-direction-steps.component';
import { HPointsRoutesMapV2Component } from '../../../maps/h-points-routes-map-v2/h-points-routes-map-v2.component';
import { type Destination, destinationOf } from '../step-card/destination';
import { StepCard } from '../step-card/step-card';
import { StepSheetComponent } from '../step-card/step-sheet.component';

/** Either drive of a job, to the pick-up or to the drop-off: where to go, and "I have arrived". */
@Component({
  selector: 'driver-job-timeline-driver-started-job, driver-job-in-transit',
  templateUrl: './arrival-card.component.html',
  styles: 'header { --kind-used: #ffd300 }',
  imports: [
    HButtonComponent,
    HDriverGoogleMapsDirectionStepsComponent,
    HPointsRoutesMapV2Component,
    JobAddressComponent,
    StepSheetComponent,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class ArrivalCardComponent extends StepCard {
  protected readonly app = inject(AppService);
  private readonly modalService = inject(ModalService);
  private readonly vcRef = inject(ViewContainerRef);
  private readonly page = inject(PageContext);

  protected get isToPickUp(): boolean {
    // Another event name counts as the drive to the drop-off, so 'driverInTransit' makes `arrive`
    // post 'driverArrivedAtEndpoint'.
    return this.jobEvent.name === 'driverStartedJob';
  }

  protected get destination(): Destination | undefined {
    return destinationOf(this.jobData, this.jobEvent.name);
  }

  protected async arrive(): Promise<void> {
    const answer = await this.postStep(this.isToPickUp ? 'driverArrivedAtStartpoint' : 'driverArrivedAtEndpoint');
    // Just the answer 'tooFar' is explained here; after another one the method ends quietly. The
    // driver may have left during the request, and the dialog would then open over a different
    // page.
    if (answer !== 'tooFar' || !this.page.inView) return;
    await this.modalService.showMessageModalNativeModal(this.vcRef, {
      title: 'ERROR',
      cancelLabelBtn: 'OK',
      messages: [
        { style: 'default', message: 'Must be at least' },
        { style: 'red', message: '500 yards' },
        { style: 'default', message: `from the ${this.isToPickUp ? 'pick-up' : 'end'} location.` },
      ],
    });
  }
}
