/*
 * Gathers a reason and a photo and answers through DriverService. Confirming and cancelling both
 * emit on `envRejectItemModalHide` first and on `envHide` second. The photo lives in a `PhotoSlot`
 * that belongs to this component and is cleared with it.
 */
import { ChangeDetectionStrategy, Component, EventEmitter, OnDestroy, Output, ViewContainerRef } from '@angular/core';
import { DriverService } from '@core/services/drivers/driver.service';
import { AppService } from '@core/services/ui/app.service';
import { DialogCardComponent } from '@shared/dialog-card/dialog-card.component';
import { HButtonComponent } from '@shared/h-button/h-button.component';
import { InlineDialogDirective } from '@shared/inline-dialog/inline-dialog.directive';
import { PhotoAreaComponent } from '@shared/photo-slot/photo-area.component';
import { PhotoSlot } from '@shared/photo-slot/photo-slot';

/** Asks why an item stays behind, and for a photo of it. */
@Component({
  selector: 'h-reject-item-modal',
  templateUrl: './h-reject-item-modal.component.html',
  styleUrl: './h-reject-item-modal.component.scss',
  imports: [DialogCardComponent, HButtonComponent, InlineDialogDirective, PhotoAreaComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HRejectItemModalComponent implements OnDestroy {
  @Output() readonly envHide = new EventEmitter<void>();

  reasonValue = '';
  readonly imgObj = new PhotoSlot();

  constructor(
    private readonly driverService: DriverService,
    private readonly vcRef: ViewContainerRef,
    private readonly appService: AppService,
  ) {}

  get isReasonEenableBtn(): boolean {
    // A reason of spaces alone does not count, and neither does a photo in any state but "ready".
    return !!this.reasonValue.trim() && this.imgObj.state === 'ready';
  }

  ngOnDestroy(): void {
    this.imgObj.clear();
  }

  async onTapUploadImg(): Promise<void> {
    this.appService.hideKeyboard();
    await this.imgObj.take(this.vcRef);
  }

  onConfirm(): void {
    // Hands over a plain object with the two values, not the slot itself, which `ngOnDestroy`
    // clears. The reason goes out as typed, without trimming.
    const { url, base64 } = this.imgObj;
    this.driverService.envRejectItemModalHide.emit({ reasonValue: this.reasonValue, imgObj: { url, base64 } });
    this.envHide.emit();
  }

  onCancel(): void {
    // Null marks a cancelled dialog. The same emitter carries both outcomes, so a listener has to
    // tell them apart before reading a reason.
    this.driverService.envRejectItemModalHide.emit(null);
    this.envHide.emit();
  }
}
