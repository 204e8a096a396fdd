/*
 * Runs the step in which a customer adds the receipt, store, items and value of newly bought
 * goods. It starts either from an edited job or from what the shared job form already holds. A new
 * receipt photo first clears the former receipt, then its path and reading go into the form, and a
 * reading from a listed store chooses that store and offers its items. NEXT checks receipt, store
 * and items in that order and turns the typed value into a number before moving on.
 */
import { ChangeDetectionStrategy, Component, ElementRef, OnInit, ViewContainerRef } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import type { AppliedReceiptItem, ItemFormRecord, Job, ParsedReceipt, StoreManagement } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { MediaService } from '@core/services/media/media.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { checkForm } from '@shared/field-warning/field-warning';
import { HButtonComponent } from '@shared/h-button/h-button.component';
import { HInputComponent } from '@shared/h-input/h-input.component';
import { ItemList } from '@shared/job/item-list/item-list';
import { PhotoSlot } from '@shared/photo-slot/photo-slot';
import { stepPoints } from '../h-create-job-footer/h-create-job-footer.component';
import { StepFrameComponent } from '../step-frame/step-frame.component';
import { StepItemsComponent } from '../step-items/step-items.component';
import { StoreListComponent } from './store-list.component';

/**
 * Compared by identity in isOtherStore, so this one object has to be the entry in the list.
 */
const otherStore: StoreManagement = {
  uuid: 'other',
  name: 'Other',
  logoBase64: 'assets/img/create_job/over-store.png',
};

/** A delivery of newly bought goods: receipt, store, items and their value. All of it lives in the job's form. */
@Component({
  selector: 'items-list-consumer-new',
  templateUrl: './items-list-consumer-new.component.html',
  styleUrl: './items-list-consumer-new.component.scss',
  host: { class: 'scenery' },
  imports: [
    ReactiveFormsModule,
    StepFrameComponent,
    StepItemsComponent,
    StoreListComponent,
    HButtonComponent,
    HInputComponent,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class ItemsListConsumerNewComponent implements OnInit {
  readonly form = this.jobService.selectJobForm;
  readonly list = new ItemList('new');
  readonly pointsPage = stepPoints(4, 7);
  readonly imgData = new PhotoSlot({
    ocr: true,
    run: (upload) => {
      // Done before the upload is waited for, so the form holds no path or reading of the former
      // photo while it runs.
      this.dropReceipt();
      return this.loader.during(upload);
    },
  });

  /** The reading that is on offer: of a listed store, and neither taken over nor turned down. */
  parsedReceipt: ParsedReceipt | null = null;
  /** The picture of an edited job's receipt is on its way. */
  isOldLoadIamge = false;
  istabSelectWhicStoreReceipt = false;

  constructor(
    private readonly appService: AppService,
    private readonly jobService: JobService,
    private readonly media: MediaService,
    private readonly loader: LoadingIndicatorService,
    private readonly vcRef: ViewContainerRef,
    private readonly element: ElementRef<HTMLElement>,
  ) {}

  get storeManagements(): StoreManagement[] {
    // Still offers the entry 'Other' when the creation data isn't loaded.
    return [...(this.jobService.jobCreationData?.storeManagements ?? []), otherStore];
  }

  /**
   * Undefined also when the form names a store that isn't in the loaded list, which nextStep
   * treats as no choice.
   */
  get selectedStoreManagement(): StoreManagement | undefined {
    return this.findStore(this.form.value.storeManagementUuid);
  }

  get isOtherStore(): boolean {
    return this.selectedStoreManagement === otherStore;
  }

  ngOnInit(): void {
    const job = this.jobService.selectEditJob;
    // An edited job takes precedence over whatever the form still holds.
    if (job) this.startFromJob(job);
    else this.startFromForm();
  }

  async onTapUploadReceipt(): Promise<void> {
    const answer = await this.imgData.take(this.vcRef);
    if (!answer) return;
    const { url, base64 } = this.imgData;
    // Has to come before initOCRResults, which reads the text from the form. An answer without a
    // reading stores null, and nothing is offered then.
    this.form.patchValue({ receiptImagePath: url, receiptImageBase64: base64, OCRResults: answer.OCRResults ?? null });
    this.initOCRResults();
  }

  onApplyOCRList(): void {
    // An offer exists only after parseOCRResults has run, which applyOCRList relies on, as it gets
    // no text of its own.
    if (!this.parsedReceipt) return;
    this.list.append(this.media.applyOCRList().map(receiptRecord));
    // Ends the offer, so the same items can't be appended twice.
    this.discardOCRList();
  }

  discardOCRList(): void {
    this.parsedReceipt = null;
    // The text has to go as well, or coming back to this step would offer the reading again.
    this.form.patchValue({ OCRResults: null });
  }

  tabSelectWhicStoreReceipt(): void {
    this.istabSelectWhicStoreReceipt = true;
    // The list opens at once, and the getter picks up the stores when they arrive.
    void this.jobService.ensureCreationData('storeManagements');
  }

  tabSelectWhicStoreReceiptClose(): void {
    this.istabSelectWhicStoreReceipt = false;
  }

  goSelectWhicStoreReceipt({ uuid }: StoreManagement): void {
    this.tabSelectWhicStoreReceiptClose();
    this.form.patchValue({ storeManagementUuid: uuid });
  }

  nextStep(): void {
    // During an upload the form has no receipt path, so the checks would ask for a photo that is
    // already on its way.
    if (this.imgData.isBusy) return;
    const page = this.element.nativeElement;
    const { storeManagementCustom, estimatedJobValue } = this.form.getRawValue();
    const hasReceiptAndStore = checkForm(page, [
      { at: 'receipt', fails: !this.imgData.url, text: 'Upload the photo of the receipt' },
      { at: 'store', fails: !this.selectedStoreManagement, text: 'Please select a store' },
      { at: 'storeName', fails: this.isOtherStore && !storeManagementCustom?.trim(), text: 'Fill in the store name' },
    ]);
    // The items are checked only after receipt and store have passed, so one problem is pointed at
    // a time.
    if (!hasReceiptAndStore || !this.list.submit(page)) return;

    // The field may hold a typed string such as "1,200"; the form goes on with 1200.
    this.form.patchValue({ estimatedJobValue: typedAmount(estimatedJobValue) });
    void this.appService.goRoute(['adr_from_consumer_create_job'], 'slide');
  }

  private startFromForm(): void {
    // Read before initOCRResults, which may overwrite the store with the one named on the receipt;
    // the patch below puts the earlier choice back.
    const { receiptImagePath, receiptImageBase64, storeManagementUuid, estimatedJobValue } = this.form.getRawValue();
    if (receiptImagePath) this.imgData.set({ url: receiptImagePath, base64: receiptImageBase64 });
    this.initOCRResults();
    this.form.patchValue({
      estimatedJobValue: estimatedJobValue || null,
      // It may have been chosen by hand since the reading.
      ...(storeManagementUuid && { storeManagementUuid }),
    });
  }

  private startFromJob(job: Job): void {
    const { receiptImagePath, storeManagementUuid = null, storeManagementCustom = null } = job;
    // A listed store wins over a custom name; the name counts as 'Other' only if the id matches no
    // store.
    const isOther = !!storeManagementCustom && !this.findStore(storeManagementUuid);
    // Empties the receipt fields, so it must precede the patch that fills in the job's own path.
    this.dropReceipt();
    this.form.patchValue({
      receiptImagePath: receiptImagePath ?? '',
      storeManagementUuid: isOther ? otherStore.uuid : storeManagementUuid,
      storeManagementCustom,
      estimatedJobValue: job.estimatedJobValue ?? null,
      description: job.description,
    });
    // Without a receipt the photo slot stays empty, and nextStep will ask for one.
    if (!receiptImagePath) return;
    this.isOldLoadIamge = true;
    const picture = this.media.transportWebV2(`${job.uuid}_receiptImagePath`, receiptImagePath, 'thumbnail300');
    // The picture is not waited for; the flag tells that it is still loading.
    void this.imgData.setStored(receiptImagePath, picture).then(() => (this.isOldLoadIamge = false));
  }

  /** Chooses the store that the form's reading names, and offers its items. */
  private initOCRResults(): void {
    const text = this.form.value.OCRResults;
    if (!text) return;
    const { storeManagementUuid, parsedReceipt } = this.media.parseOCRResults(text);
    // A reading of an unlisted store is not offered, and the chosen store stays as it is. The text
    // itself remains in the form.
    if (!this.findStore(storeManagementUuid)) return;
    this.form.patchValue({ storeManagementUuid });
    this.parsedReceipt = parsedReceipt;
  }

  /** Neither the path nor the reading of a former photo may pass for the next one's. */
  private dropReceipt(): void {
    // The stored picture no longer matters once its receipt is dropped.
    this.isOldLoadIamge = false;
    this.discardOCRList();
    this.form.patchValue({ receiptImagePath: '', receiptImageBase64: '' });
  }

  private findStore(uuid: string | null | undefined): StoreManagement | undefined {
    return this.storeManagements.find((store) => store.uuid === uuid);
  }
}

/** A value that was erased is 0; one that was never entered, or is no amount, is none. */
function typedAmount(typed: string | number | null): number | null {
  // An erased field gives an empty string instead, which Number turns into 0.
  if (typed === null) return null;
  // Some number pads have a comma for the decimal point; any other comma parts the thousands.
  const digits = String(typed)
    .replace(/[$\s]/g, '')
    .replace(/,(\d{1,2})$/, '.$1')
    .replaceAll(',', '');
  // "249,5" has become "249.5" here and "$ 1,200.50" has become "1200.50". "1.200,50" ends as
  // "1.200.50", which is no number and so gives null.
  const amount = Number(digits);
  return Number.isFinite(amount) && amount >= 0 ? amount : null;
}

/** A receipt tells neither weight nor sizes. */
function receiptRecord({ name, sku, quantity }: AppliedReceiptItem): ItemFormRecord {
  // Ones pass the editor's minimum of 1, and typeItem 'auto' gives a complete item the layout that
  // shows the sku.
  const measures = { weight: 1, length: 1, width: 1, height: 1 };
  return { id: null, item_image: '', item_image_base64: '', name, sku, quantity, ...measures, typeItem: 'auto' };
}
