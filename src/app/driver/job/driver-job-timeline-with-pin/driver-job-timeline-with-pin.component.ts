/*
 * Accepts a typed PIN and passes it on through DriverService. `pinValue` is the only state:
 * confirming checks it, emits it on `envJobCompletionModalHide` and then goes back, so nothing is
 * posted from this page itself.
 */
import { ChangeDetectionStrategy, Component, ElementRef } from '@angular/core';
import { DriverService } from '@core/services/drivers/driver.service';
import { AppService } from '@core/services/ui/app.service';
import { checkForm } from '@shared/field-warning/field-warning';
import { PageFrame } from '@shared/page-frame';
import { closeWithJob } from '../close-with-job';

/** Takes the PIN that the customer reads out. The end-point card beneath closes the job with it. */
@Component({
  selector: 'driver-job-timeline-with-pin',
  templateUrl: './driver-job-timeline-with-pin.component.html',
  styleUrl: './driver-job-timeline-with-pin.component.scss',
  imports: [PageFrame],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverJobTimelineWithPinComponent {
  pinValue = '';

  constructor(
    protected readonly appService: AppService,
    private readonly driverService: DriverService,
    private readonly element: ElementRef<HTMLElement>,
  ) {
    closeWithJob();
  }

  onConfirm(): void {
    // The whole value must be exactly five digits: "01234" passes, while "1234", "123456" and "12
    // 345" do not. An empty field fails as well, and then nothing is emitted and the page stays.
    const check = { at: 'pin', fails: !/^\d{5}$/.test(this.pinValue), text: 'Please enter pin' };
    if (!checkForm(this.element.nativeElement, [check])) return;
    this.driverService.envJobCompletionModalHide.emit(this.pinValue);
    this.appService.goBack();
  }
}
