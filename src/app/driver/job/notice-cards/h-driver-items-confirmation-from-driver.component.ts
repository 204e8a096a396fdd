import { ChangeDetectionStrategy, Component, OnChanges } from '@angular/core';
import { asksConsumer } from '@core/services/jobs/job-events';
import { LiveContent, type LiveLoad } from '@core/services/live/live-content';
import { StepCard } from '../step-card/step-card';
import { StepSheetComponent } from '../step-card/step-sheet.component';
import { StepNoticeComponent } from './step-notice.component';

/** The driver waits for the customer's answer to what was changed. Once nothing waits, the card moves on by itself. */
@Component({
  selector: 'h-driver-items-confirmation-from-driver',
  template: `
    <step-sheet [job]="jobData" />
    <step-notice [kitClass]="kind.kitClass">
      Please wait until Customer has Reviewed &amp; Approved the updated or changed items in the current job.
    </step-notice>
  `,
  imports: [StepNoticeComponent, StepSheetComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HDriverItemsConfirmationFromDriverComponent extends StepCard implements OnChanges {
  /** Nobody taps for the next step, so it is tried until it is taken. */
  private readonly live = new LiveContent({ load: (load) => this.goOn(load) });

  ngOnChanges(): void {
    void this.live.reload();
  }

  private async goOn({ call }: LiveLoad): Promise<void> {
    const isWaiting = await this.jobService.onPromiseItemsConfirmationFromDriver(this.jobData);
    // A job that is over waits for nothing either. After an accepted post each reload would set off the next one.
    if (isWaiting || !asksConsumer(this.jobData) || this.isAccepted) return;
    await this.send('driverItemsCollected', { collectionConfirmationMediaItemPaths: '' }, call);
    void this.reloadTimeline();
  }
}
