/*
 * Wraps an item list in the step's frame and guards the way to the summary. NEXT first submits the
 * list, then asks `PaymentService` for an estimate, and navigates only if that names a way
 * station; otherwise a notice appears and is scrolled into view.
 */
import { ChangeDetectionStrategy, Component, ElementRef, Input, ViewChild } from '@angular/core';
import { PaymentService } from '@core/services/money/payment.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';
import { scrollToField } from '@shared/field-warning/field-warning';
import type { ItemList } from '@shared/job/item-list/item-list';
import { StepFrameComponent } from '../step-frame/step-frame.component';

/** The frame of the debris and donation steps: the summary follows only an estimate that names a way station. */
@Component({
  selector: 'disposal-step',
  templateUrl: './disposal-step.component.html',
  styles: ':host { display: contents }',
  imports: [StepFrameComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DisposalStepComponent {
  @Input({ required: true }) list!: ItemList;
  @Input({ required: true }) points!: readonly boolean[];

  isInvalidWaystation = false;
  private readonly once = runOnce(this.loader);

  constructor(
    private readonly appService: AppService,
    private readonly paymentService: PaymentService,
    private readonly loader: LoadingIndicatorService,
    private readonly page: PageContext,
    private readonly element: ElementRef<HTMLElement>,
  ) {}

  /** Under a long list it would stand out of sight, and NEXT would seem dead. */
  @ViewChild('warning')
  protected set warning(notice: ElementRef<HTMLElement> | undefined) {
    // The setter also runs with undefined when the notice disappears.
    if (notice) scrollToField(notice.nativeElement);
  }

  async nextStep(): Promise<void> {
    // An incomplete list stops here, before any request is made.
    if (!this.list.submit(this.element.nativeElement)) return;
    await this.once(async () => {
      // Cleared before the request, so that an old notice doesn't outlast a new try, even one that
      // fails.
      this.isInvalidWaystation = false;
      const estimate = await this.paymentService.goPay();
      // The customer may have opened another page during the request; the summary must not cover
      // it.
      if (!estimate?.waystation?.uuid) this.isInvalidWaystation = true;
      else if (this.page.inView) await this.appService.goRoute(['summary_consumer_create_job'], 'slide');
    });
  }
}
