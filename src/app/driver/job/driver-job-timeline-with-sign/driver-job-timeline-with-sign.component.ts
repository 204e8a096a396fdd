/*
 * Collects a name and a drawn signature, uploads the drawing and emits the name with the path of
 * the image. The name starts from the consumer of the selected timeline job and can differ by the
 * time it is confirmed. Confirming checks both entries first, then uploads inside the `once`
 * guard, and goes back only after the result was emitted on DriverService.
 */
import { ChangeDetectionStrategy, Component, ElementRef, ViewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { DriverService } from '@core/services/drivers/driver.service';
import { JobService } from '@core/services/jobs/job.service';
import { MediaService } from '@core/services/media/media.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';
import { SignaturePadComponent } from '@platform/signature-pad.component';
import { checkForm } from '@shared/field-warning/field-warning';
import { HInputComponent } from '@shared/h-input/h-input.component';
import { PageFrame } from '@shared/page-frame';
import { signaturePath } from '@shared/signature-field/upload-signature';
import { closeWithJob } from '../close-with-job';

/** Takes the customer's name and signature. The end-point card beneath closes the job with them. */
@Component({
  selector: 'driver-job-timeline-with-sign',
  templateUrl: './driver-job-timeline-with-sign.component.html',
  styleUrl: './driver-job-timeline-with-sign.component.scss',
  imports: [PageFrame, FormsModule, HInputComponent, SignaturePadComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverJobTimelineWithSignComponent {
  /**
   * With `static: true` the pad is looked up before the first change detection, so it must not
   * stand inside a conditional block of the template.
   */
  @ViewChild(SignaturePadComponent, { static: true }) private pad!: SignaturePadComponent;

  customerName: string;

  /**
   * Reads the parameter property `loader`, so parameter properties have to be assigned before
   * field initializers run.
   */
  private readonly once = runOnce(this.loader);

  constructor(
    private readonly page: PageContext,
    protected readonly appService: AppService,
    private readonly mediaService: MediaService,
    jobService: JobService,
    private readonly driverService: DriverService,
    private readonly loader: LoadingIndicatorService,
    private readonly element: ElementRef<HTMLElement>,
  ) {
    const consumer = jobService.selectTimelineJob?.consumer;
    // Missing parts are dropped before joining: "Ann" without a last name gives "Ann" with no
    // trailing space, and no selected job gives an empty string.
    this.customerName = [consumer?.firstName, consumer?.lastName].filter(Boolean).join(' ');
    closeWithJob();
  }

  async onConfirm(): Promise<void> {
    // Taken once, so the name that was checked is the one emitted, even if the field changes
    // during the upload.
    const { customerName } = this;
    const isFilled = checkForm(this.element.nativeElement, [
      { at: 'name', fails: !customerName, text: 'Please enter customer name' },
      { at: 'signature', fails: this.pad.isEmpty, text: 'Please make customer signature' },
    ]);
    if (!isFilled) return;

    await this.once(async () => {
      const img = await signaturePath(this.mediaService.dataUploadImage(this.pad.picture()));
      // The upload takes time, and the page may be out of view when it ends. Going back then could
      // close a different page, so both the result and the navigation are dropped. Without a path
      // the page stays as it is, and confirming can be tried again.
      if (!img || !this.page.inView) return;
      this.driverService.envJobWithSigh.emit({ customerName, img });
      this.appService.goBack();
    });
  }
}
