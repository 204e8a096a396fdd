/*
 * Declares the two address pages, which share one template, one style sheet and all of their logic
 * in AddressStep. Neither class says which end of the job it is: AddressStep reads that from the
 * type in the page's data, so each route has to pass the one that belongs to its page.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { HSelectedModalComponent } from '@shared/h-selected-modal/h-selected-modal.component';
import { JobAddressComponent } from '@shared/job/job-address/job-address.component';
import { FullScreenMapComponent } from '../../../maps/full-screen-map/full-screen-map.component';
import { HGetAddressMapV3Component } from '../../../maps/h-get-address-map-v3/h-get-address-map-v3.component';
import { HPointsRoutesMapV2Component } from '../../../maps/h-points-routes-map-v2/h-points-routes-map-v2.component';
import { StepFrameComponent } from '../step-frame/step-frame.component';
import { AddressStep } from './address-step';

/**
 * Both pages render the same template, so a component that is added to address-step.html has to be
 * imported here to work in either.
 */
const parts = [
  FormsModule,
  FullScreenMapComponent,
  HGetAddressMapV3Component,
  HPointsRoutesMapV2Component,
  HSelectedModalComponent,
  JobAddressComponent,
  StepFrameComponent,
];

/** The pick-up step. */
@Component({
  selector: 'adr-consumer-create-job-page',
  templateUrl: './address-step.html',
  styleUrl: './address-step.scss',
  host: { class: 'scenery' },
  imports: [parts],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class AdrConsumerCreateJobPageComponent extends AddressStep {}

/** The drop-off step. */
@Component({
  selector: 'adr-to-consumer-create-job-page',
  templateUrl: './address-step.html',
  styleUrl: './address-step.scss',
  host: { class: 'scenery' },
  imports: [parts],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class AdrToConsumerCreateJobPageComponent extends AddressStep {}
