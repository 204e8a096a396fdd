import { booleanAttribute, ChangeDetectionStrategy, Component, Input } from '@angular/core';
import type { Job } from '@core/models';
import { JobAddressComponent } from '@shared/job/job-address/job-address.component';

/** Both addresses of a job under their headings. The host gives the ground: `glass`, or `flush` inside a card's rows. */
@Component({
  selector: 'job-ends',
  template: `
    <div>
      <h3 class="block-title from">PICKUP</h3>
      <job-address [address]="job.startpointAddress" [job]="job" [keepsEmptyColumn]="keepsEmptyColumn" />
    </div>
    <div>
      <h3 class="block-title to">DROPOFF</h3>
      <job-address
        [address]="job.endpointAddress"
        [job]="job"
        [keepsEmptyColumn]="keepsEmptyColumn"
        names="waystation"
      />
    </div>
  `,
  styles: ':host { display: block }',
  host: { class: 'rows' },
  imports: [JobAddressComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class JobEndsComponent {
  @Input({ required: true }) job!: Job;
  @Input({ transform: booleanAttribute }) keepsEmptyColumn = false;
}
