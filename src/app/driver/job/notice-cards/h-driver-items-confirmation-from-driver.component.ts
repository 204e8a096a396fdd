import { ChangeDetectionStrategy, Component, OnChanges } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { PageContext } from '@platform/page-stack';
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
  constructor(private readonly page: PageContext) {
    super();
    page.entered.pipe(takeUntilDestroyed()).subscribe(() => void this.check());
  }

  ngOnChanges(): void {
    void this.check();
  }

  private async check(): Promise<void> {
    const isWaiting = await this.jobService.onPromiseItemsConfirmationFromDriver(this.jobData);
    // After an accepted post each reload would set off the next one.
    if (isWaiting || !this.page.inView || this.lastAnswer === 'accepted') return;
    await this.postStep('driverItemsCollected', { collectionConfirmationMediaItemPaths: '' });
  }
}
