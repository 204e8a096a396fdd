/*
 * Has the driver pick one reason and sends it with the missed status. onConfirm first makes sure
 * that a reason is picked and then asks; only a yes reaches onOkMOdal, which reports and hands
 * back. The stop itself is held by RoutePlace, while the page keeps just the picked id.
 */
import { ChangeDetectionStrategy, Component, ElementRef, ViewContainerRef } from '@angular/core';
import { stopStatus } from '@core/models/route-status';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { AcceptRowComponent } from '@shared/accept-row/accept-row.component';
import { checkForm } from '@shared/field-warning/field-warning';
import { PageFrame } from '@shared/page-frame';
import { confirmReport } from '../confirm-report';
import { PyloBtnChatComponent } from '../pylo-btn-chat/pylo-btn-chat.component';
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
  readonly title = 'Missed Reasons';
  readonly textinfo = 'Please specify reason of failed delivery.';
  missedReasonId: number | null = null;

  /**
   * The ids are what the report carries, and the order is only that of the list. No id may be 0,
   * since onConfirm would take it for no choice.
   */
  protected readonly reasons = [
    { id: 2, label: 'No Adult Present' },
    { id: 3, label: 'No Such Person' },
    { id: 4, label: 'Refused' },
    { id: 1, label: 'Non Deliver' },
  ];
  protected readonly place = new RoutePlace();
  private readonly once = runOnce(this.loader);

  constructor(
    private readonly appService: AppService,
    private readonly loader: LoadingIndicatorService,
    private readonly element: ElementRef<HTMLElement>,
    private readonly vcRef: ViewContainerRef,
  ) {}

  async onConfirm(): Promise<void> {
    const check = { at: 'reason', fails: !this.missedReasonId, text: 'Please check reason.' };
    // Comes before the question, so that nobody confirms a report that has no reason yet.
    if (!checkForm(this.element.nativeElement, [check], 60)) return;
    const question = 'Please confirm that you want to mark this delivery as missed.';
    if (await confirmReport(this.vcRef, question)) await this.onOkMOdal();
  }

  tabMessageBox(): void {
    void this.place.openChat();
  }

  goPrev(): void {
    this.appService.goBack();
  }

  private onOkMOdal(): Promise<void> {
    return this.once(async () => {
      // A stop that is done must not be opened again as a missed one.
      if (!(await this.place.checkReported()))
        await this.place.closeStop({ statusId: stopStatus.missed, missedReasonId: this.missedReasonId });
      // Runs also when the stop was reported already, as nothing is left to do here then. If
      // closeStop throws, this line is skipped.
      await this.place.handBack();
    });
  }
}
