import { ChangeDetectionStrategy, Component, Input } from '@angular/core';

/** A step at which the driver has nothing to do but read and wait. */
@Component({
  selector: 'step-notice',
  template: `
    <div class="notice" role="status" [class]="kitClass">
      <span class="fas" aria-hidden="true">&#xf06a;</span>
      <p><ng-content /></p>
    </div>
    <div class="empty"><img src="assets/img/driver/parked.png" width="200" alt="" /></div>
  `,
  styles: ':host { display: contents }',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class StepNoticeComponent {
  /** The marker is yellow without one. */
  @Input() kitClass = '';
}
