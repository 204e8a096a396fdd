import { booleanAttribute, ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { JobService } from '@core/services/jobs/job.service';
import { AppService } from '@core/services/ui/app.service';
import { PageContext } from '@platform/page-stack';
import { PageFrame } from '@shared/page-frame';
import { HCreateJobFooterComponent } from '../h-create-job-footer/h-create-job-footer.component';

/** Leaves the steps: for review and pay of the job that was being edited, else for the home tab. */
export function leaveSteps(app: AppService, editedUuid?: string | null): Promise<unknown> {
  return editedUuid
    ? app.goRoute(['job_payment_review_consumer_page', editedUuid], 'slide', true)
    : app.goRoute(['tab_home'], null, true);
}

/** What all steps of job creation stand in. Their content becomes the scrolling column. */
@Component({
  selector: 'step-frame',
  templateUrl: './step-frame.component.html',
  styles: ':host { display: contents }',
  imports: [PageFrame, HCreateJobFooterComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class StepFrameComponent {
  @Input({ required: true }) points!: readonly boolean[];
  @Input() label = 'POST A JOB';
  @Input() nextLabel = 'NEXT';
  @Input() nextColor = 'grean';
  /** No step lies before this one: going back leaves, as the cross does. */
  @Input({ transform: booleanAttribute }) isFirst = false;
  /** The cross leads home even while a job is edited. */
  @Input({ transform: booleanAttribute }) closesHome = false;
  @Output() readonly next = new EventEmitter<void>();

  constructor(
    private readonly appService: AppService,
    private readonly jobService: JobService,
    page: PageContext,
  ) {
    page.holdsWork = () => true;
  }

  actionBarPrev(): void {
    if (this.isFirst) this.actionBarClose();
    else this.appService.goBack();
  }

  actionBarClose(): void {
    void leaveSteps(this.appService, this.closesHome ? null : this.jobService.selectEditJob?.uuid);
  }
}
