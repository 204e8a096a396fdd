import { ChangeDetectionStrategy, Component } from '@angular/core';
import { StepNoticeComponent } from './step-notice.component';

/** Has no button: the back end sends the next step. */
@Component({
  selector: 'h-driver-job-addons-rejected',
  template: '<step-notice>Customer rejected extra services.</step-notice>',
  styles: ':host { display: contents }',
  imports: [StepNoticeComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HDriverJobAddonsRejectedComponent {}
