import { ChangeDetectionStrategy, Component, ElementRef, ViewContainerRef } from '@angular/core';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { AcceptRowComponent } from '@shared/accept-row/accept-row.component';
import { checkForm } from '@shared/field-warning/field-warning';
import { PageFrame } from '@shared/page-frame';
import { PyloBtnChatComponent } from '@shared/pylo-btn-chat/pylo-btn-chat.component';
import { confirmReport } from '../confirm-report';
import { RoutePlace } from '../route-place';

/** Reports why a parcel was not delivered. The stop stays open for another try. */
@Component({
  selector: 'pylo-skipped-scheduled-customer-modal',
  templateUrl: './pylo-skipped-scheduled-customer-modal.component.html',
  styleUrl: './pylo-skipped-scheduled-customer-modal.component.scss',
  host: { class: 'scenery has-chat' },
  imports: [PageFrame, AcceptRowComponent, PyloBtnChatComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class PyloSkippedScheduledCustomerModalComponent {
  missedReasonId: number | null = null;

  protected readonly reasons = [
    { id: 2, label: 'No Adult Present' },
    { id: 3, label: 'No Such Person' },
    { id: 4, label: 'Refused' },
    { id: 1, label: 'Non Deliver' },
  ];
  protected readonly place = new RoutePlace();
  private readonly once = runOnce(this.loader);

  constructor(
    protected readonly appService: AppService,
    private readonly loader: LoadingIndicatorService,
    private readonly element: ElementRef<HTMLElement>,
    private readonly vcRef: ViewContainerRef,
  ) {}

  async onConfirm(): Promise<void> {
    const { missedReasonId } = this;
    const check = { at: 'reason', fails: !missedReasonId, text: 'Please check reason.' };
    if (!checkForm(this.element.nativeElement, [check], 60)) return;
    if (!(await confirmReport(this.vcRef, 'Please confirm that you want to mark this delivery as missed.'))) return;

    await this.once(async () => {
      await this.place.closeStop({ statusId: 9, missedReasonId });
      await this.place.handBack();
    });
  }
}
