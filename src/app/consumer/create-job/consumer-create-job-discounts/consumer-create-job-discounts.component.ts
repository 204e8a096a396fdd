/*
 * Starts a job's form and settles its discount before the next step, 'create_job'. A coupon and
 * the promotion both end in apply, which has the code checked before anything is written to the
 * form; nextStep goes on without either. With a uuid in the page's params, the job to edit is
 * loaded first and its discount is offered in the matching dialog. If that job can't be had, the
 * page leaves the steps, at once or when it is next in view.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, ElementRef, OnDestroy, OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormsModule } from '@angular/forms';
import { take } from 'rxjs';
import { EnvironmentManagerService } from '@core/environment/environment-manager.service';
import { Job } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { PaymentService } from '@core/services/money/payment.service';
import { MediaService } from '@core/services/media/media.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';
import { DialogCardComponent } from '@shared/dialog-card/dialog-card.component';
import { checkForm } from '@shared/field-warning/field-warning';
import { HButtonComponent } from '@shared/h-button/h-button.component';
import { InlineDialogDirective } from '@shared/inline-dialog/inline-dialog.directive';
import { PhotoSlot } from '@shared/photo-slot/photo-slot';
import { PhotoSlotComponent } from '@shared/photo-slot/photo-slot.component';
import { stepPoints } from '../h-create-job-footer/h-create-job-footer.component';
import { leaveSteps, StepFrameComponent } from '../step-frame/step-frame.component';

/** The first step of making or editing a job: a coupon, the promotion, or neither. It starts the form anew. */
@Component({
  selector: 'consumer-create-job-discounts',
  templateUrl: './consumer-create-job-discounts.component.html',
  styleUrl: './consumer-create-job-discounts.component.scss',
  host: { class: 'scenery' },
  imports: [
    DialogCardComponent,
    FormsModule,
    HButtonComponent,
    InlineDialogDirective,
    PhotoSlotComponent,
    StepFrameComponent,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class ConsumerCreateJobDiscountsComponent implements OnInit, OnDestroy {
  readonly pointsPage = stepPoints(1, 6);
  readonly promotionReceipt = new PhotoSlot({ keepsFormer: true });
  readonly promotionBarcode = new PhotoSlot({ keepsFormer: true });
  couponCode = '';
  isCouponModal = false;
  isPromotionModal = false;
  /** Going on without the job to edit would post a second one. */
  isJobMissing = false;
  /**
   * Both ways of applying a discount go through this one runner.
   */
  private readonly once = runOnce(this.loader);

  constructor(
    private readonly page: PageContext,
    private readonly appService: AppService,
    private readonly jobService: JobService,
    private readonly mediaService: MediaService,
    private readonly loader: LoadingIndicatorService,
    private readonly paymentService: PaymentService,
    private readonly envService: EnvironmentManagerService,
    private readonly element: ElementRef<HTMLElement>,
    private readonly destroyRef: DestroyRef,
  ) {}

  ngOnInit(): void {
    // The form is set up before the job is asked for, so what the loading brings can't be wiped by
    // it.
    this.jobService.initSelectJobForm();
    this.jobService.initCreateJobReshim();
    const uuid = this.page.params['uuidJob'];
    // Not awaited, so the page shows while the job loads; isJobMissing is already true by then, as
    // loadJob sets it before its first wait.
    if (uuid) void this.loadJob(uuid);
  }

  ngOnDestroy(): void {
    this.promotionReceipt.clear();
    this.promotionBarcode.clear();
  }

  async goCoupon(): Promise<void> {
    // Trimmed first, so a code of blanks counts as empty and gets the warning.
    const code = this.couponCode.trim();
    if (!checkForm(this.element.nativeElement, [{ at: 'coupon', fails: !code, text: 'Fill in the input' }])) return;
    await this.apply(code, null, null, 'slide');
  }

  async goPromotion(): Promise<void> {
    const { promotionReceipt: receipt, promotionBarcode: barcode } = this;
    // A photo in progress has no final url yet, so the tap is dropped without a warning that one
    // is missing.
    if (receipt.isBusy || barcode.isBusy) return;
    const fails = !receipt.url || !barcode.url;
    if (!checkForm(this.element.nativeElement, [{ at: 'photos', fails, text: 'Please add image' }])) return;
    // The promotion is applied as a coupon whose code comes from the environment; what sets it
    // apart in the form are the two photo urls.
    await this.apply(this.envService.env.promotionCode, receipt.url, barcode.url, null);
  }

  nextStep(): void {
    this.jobService.selectJobForm.patchValue({ coupon: null, promotionReceiptUrl: null, promotionBarcodeUrl: null });
    void this.page.hold(() => this.appService.goRoute(['create_job'], 'slide'));
  }

  /**
   * Writes the code, the checked coupon and both photo urls in one patch, so they replace the
   * former discount together: a plain coupon passes null for the photos and thereby removes those
   * of a promotion.
   */
  private apply(
    coupon: string,
    promotionReceiptUrl: string | null,
    promotionBarcodeUrl: string | null,
    animation: string | null,
  ): Promise<void> {
    const form = this.jobService.selectJobForm;
    return this.once(async () => {
      // If this rejects, the lines below don't run: the form keeps what it had and the page stays.
      const couponObj = await this.paymentService.existCoupon(coupon);
      form.patchValue({ coupon, couponObj, promotionReceiptUrl, promotionBarcodeUrl });
      // Someone who has left during the check is not pulled on to the next step, though the form
      // has the discount by then.
      if (this.page.inView) await this.appService.goRoute(['create_job'], animation);
    });
  }

  private async loadJob(uuid: string): Promise<void> {
    this.isJobMissing = true;
    // A failed request becomes null and so takes the same path as an empty answer.
    const json = await this.loader.during(() => this.jobService.getJobDetail(uuid)).catch(() => null);
    // Leaving would close the dialog that tells why.
    if (!json && this.appService.isOpenWarning5xEerror) await this.appService.goWarning5xEerror().catch(() => {});
    // An ended session is on its own way to the sign-in page.
    if (this.destroyRef.destroyed || this.appService.isLoggingOut) return;
    if (json) {
      // The job is stored in the service as well as shown here, since later steps read
      // selectEditJob to start from its values.
      this.initValues((this.jobService.selectEditJob = new Job(json)));
      this.isJobMissing = false;
      return;
    }
    const leave = () => void leaveSteps(this.appService, uuid);
    // A covered page waits until it is entered again, then leaves once. If it is destroyed before
    // that, the subscription ends with it.
    if (this.page.inView) leave();
    else this.page.entered.pipe(take(1), takeUntilDestroyed(this.destroyRef)).subscribe(leave);
  }

  /** Offers the job's discount, which reaches the form only when it is applied again. */
  private initValues(job: Job): void {
    // The order matters: the receipt is first, the barcode second. With only one of them the job
    // is treated as having no promotion, and its coupon is looked for instead.
    const [receipt, barcode] = job.promotionReceiptAndBarcode ?? [];
    if (receipt && barcode) {
      // Neither photo is awaited, so the dialog opens without waiting for them.
      void this.promotionReceipt.setStored(receipt, this.mediaService.transportWeb(receipt, null, false));
      void this.promotionBarcode.setStored(barcode, this.mediaService.transportWeb(barcode, null, false));
      this.isPromotionModal = true;
    } else {
      this.couponCode = job.paymentDetails?.['coupon']?.code ?? '';
      // Without a code both dialogs stay closed, and the page looks as it does for a new job.
      this.isCouponModal = !!this.couponCode;
    }
  }
}
