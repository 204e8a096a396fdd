/*
 * Runs the editor page for a single item of a job. The kind, the selected item and its key are
 * read once from the page data and ItemService, and itemForm turns them into a form and a layout.
 * What the user changes marks the form dirty, while stored previews and package details are
 * patched in silently, so that leaving asks only after real edits. Saving and deleting first go
 * back and then emit an event of ItemService, and a flag set on leaving keeps either from running
 * twice.
 */
import { ChangeDetectionStrategy, Component, ElementRef, OnDestroy, OnInit, ViewContainerRef } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormsModule, ReactiveFormsModule } from '@angular/forms';
import type { ItemEditorKind, ItemFormRecord, MaterialType, PackageType } from '@core/models';
import { ItemService, itemSlots } from '@core/services/jobs/item.service';
import { JobService } from '@core/services/jobs/job.service';
import { MediaService } from '@core/services/media/media.service';
import { AppService } from '@core/services/ui/app.service';
import { ModalService } from '@core/services/ui/modal.service';
import { PageContext } from '@platform/page-stack';
import { confirm } from '@shared/confirm/confirm';
import { warnField } from '@shared/field-warning/field-warning';
import { HCheckBoxComponent } from '@shared/h-check-box/h-check-box.component';
import { HInputComponent } from '@shared/h-input/h-input.component';
import { storedPreview } from '@shared/job/item-list/item-records';
import { PageFrame } from '@shared/page-frame';
import { PhotoSlot } from '@shared/photo-slot/photo-slot';
import { exhaustMap, takeWhile } from 'rxjs';
import { HInputFeetInchComponent } from '../h-input-feet-inch/h-input-feet-inch.component';
import { HModalItemTypesComponent } from '../h-modal-item-types/h-modal-item-types.component';
import { ItemForm, itemForm, Layout, layouts } from './item-form';

/**
 * A control without an entry here is reported with the general text in viewWarnings.
 */
const warnings: Partial<Record<string, string>> = {
  item_image: 'Please add image',
  typeMaterial: 'Please check material types',
};

/** Adds, changes or deletes one item. It never touches a list: the result goes out as an event of `ItemService`. */
@Component({
  selector: 'item-detail-job-page',
  templateUrl: './item-detail-job-page.component.html',
  styleUrl: './item-detail-job-page.component.scss',
  imports: [PageFrame, FormsModule, ReactiveFormsModule, HCheckBoxComponent, HInputComponent, HInputFeetInchComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class ItemDetailJobPageComponent implements OnInit, OnDestroy {
  readonly typeItem = this.page.data['type'] as ItemEditorKind;
  // Read once: a page that a notification opens over this one may start an editor of its own.
  readonly jobType = this.itemService.itemTypeSelect;
  private readonly item = this.itemService[itemSlots[this.typeItem]] ?? null;
  /**
   * -1 means that no key was selected; the edit and delete events pass it on as it is.
   */
  private readonly key = this.itemService.itemKeySelect ?? -1;
  /**
   * Kept so that leave can put it back, whatever an editor opened over this page has set
   * meanwhile.
   */
  private readonly opener = this.itemService.opener;

  readonly isTypeNew = !this.item;
  readonly titlePage = this.isTypeNew ? 'ADD ITEM' : 'EDIT ITEM';
  private readonly isDriver = !!this.item?.isDriver;
  private readonly isItemHasID = !!this.item?.id;
  /** A driver can't take an item out of the job. */
  readonly labelBtnDelete = this.isDriver && this.isItemHasID ? 'CANCEL' : 'DELETE';
  readonly form: ItemForm['form'];
  readonly layout: Layout;
  readonly blocks: readonly string[];
  readonly photo = new PhotoSlot({ keepsFormer: true });
  /**
   * True while loadImage fetches the stored preview. Taps for a new photo are ignored until then,
   * or the late preview would replace that photo.
   */
  busyOldLoadImg = false;
  isChoosingPackage: boolean;
  protected readonly sizeLabels: Record<string, string> = { length: 'Length', width: 'Width', height: 'Height' };
  protected readonly labelWidth = 106;
  /**
   * Set by leave and not reset, so a second tap on save, delete or back does nothing while the
   * page is going away.
   */
  private isRunEnv = false;

  constructor(
    private readonly page: PageContext,
    private readonly appService: AppService,
    private readonly itemService: ItemService,
    private readonly media: MediaService,
    private readonly jobService: JobService,
    private readonly vcRef: ViewContainerRef,
    private readonly modalService: ModalService,
    private readonly element: ElementRef<HTMLElement>,
  ) {
    const { form, layout } = itemForm(this.typeItem, this.jobType, this.item, itemService.itemDebrisBagType);
    this.form = form;
    this.layout = layout;
    this.blocks = layouts[layout];
    // Evaluated whenever it is asked, so a photo still in work counts even when the form is
    // untouched.
    page.holdsWork = () => form.dirty || this.photo.isBusy;
    this.isChoosingPackage = this.isTypeNew && layout === 'formNewSmallItem';
    // For a new small item, entering the page opens the package choice until one is made.
    // exhaustMap ignores entries while a choice is still open, and takeWhile ends the stream at
    // the first entry that finds nothing left to choose.
    page.entered
      .pipe(
        takeWhile(() => this.isChoosingPackage),
        exhaustMap(() => this.choosePackage()),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  get materialTypes(): readonly MaterialType[] {
    return this.jobService.jobCreationData?.materialTypes ?? [];
  }

  get textJobType(): string {
    return this.record.packageType?.name ?? '';
  }

  /**
   * form.value leaves out disabled controls, so a control that gets disabled would vanish from the
   * saved record.
   */
  private get record(): ItemFormRecord {
    return this.form.value as unknown as ItemFormRecord;
  }

  ngOnInit(): void {
    if (!this.item) return;
    if (this.blocks.includes('item_image')) void this.loadImage(this.item);
    const { packageType, packageTypeId } = this.record;
    // The stored package type is handed along, so a lookup is needed only where just an id was
    // stored.
    if (this.layout === 'formNewSmallItem' && packageTypeId) void this.setPackage(packageTypeId, packageType);
  }

  ngOnDestroy(): void {
    this.photo.clear();
  }

  async onTapUploadImg(): Promise<void> {
    if (this.busyOldLoadImg || !(await this.photo.take(this.vcRef))) return;
    this.change({ item_image: this.photo.url, item_image_base64: this.photo.base64 });
  }

  isTicked(material: MaterialType): boolean {
    return !!this.record.typeMaterial?.includes(material.id);
  }

  onOnTapcheckBox(material: MaterialType): void {
    // At most one material is ticked: tapping 3 gives [3], tapping 5 then gives [5], and tapping 5
    // again gives null, which the validator refuses.
    this.change({ typeMaterial: this.isTicked(material) ? null : [material.id] });
  }

  save(): void {
    // viewWarnings comes last because it moves the focus and shows a message, which must not
    // happen while a photo or the package choice is pending.
    if (this.isRunEnv || this.photo.isBusy || this.isChoosingPackage || this.viewWarnings()) return;
    const item = (this.itemService[itemSlots[this.typeItem]] = this.record);
    // By the time listeners hear of the item, its slot holds the new record and the opener is
    // restored.
    this.leave();
    if (this.isTypeNew) this.itemService.envSaveItem.emit(item);
    else this.itemService.envEditItem.emit({ item, key: this.key });
  }

  delete(): void {
    if (this.isRunEnv) return;
    this.leave();
    // A new item is in no list yet, so leaving is all there is to do.
    if (!this.isTypeNew) this.itemService.envDeleteItem.emit(this.key);
  }

  async actionBarPrev(): Promise<void> {
    if (this.isRunEnv) return;
    if (!this.form.dirty || (await this.confirmDiscard())) this.leave();
  }

  private confirmDiscard(): Promise<boolean> {
    return confirm(this.vcRef, {
      title: 'Cancel submission',
      type: 'ok&cancel',
      typeColor: 'okWar',
      messages: [{ style: 'default', message: 'Are you sure you want to cancel? Unsaved progress will be lost.' }],
    });
  }

  private leave(): void {
    this.isRunEnv = true;
    this.itemService.opener = this.opener;
    this.appService.goBack();
  }

  /** What the user did, unlike what has merely arrived, makes leaving ask. */
  private change(values: Record<string, unknown>): void {
    // patchValue leaves the dirty state alone and skips names that have no control, hence the
    // explicit mark below.
    this.form.patchValue(values);
    this.form.markAsDirty();
  }

  private async loadImage(item: ItemFormRecord): Promise<void> {
    const job = this.jobService.selectEditJob;
    const url = item.item_image || null;
    let base64 = item.item_image_base64 || null;
    // A preview is fetched only for a stored picture that came without one, and not for a driver's
    // item. In the other cases the slot takes what the item has, be it nothing.
    if (url && !base64 && job && !this.isDriver) {
      this.busyOldLoadImg = true;
      base64 = await storedPreview(this.media, job, item);
      this.busyOldLoadImg = false;
      this.form.patchValue({ item_image_base64: base64 });
    }
    this.photo.set({ url, base64 });
  }

  private async choosePackage(): Promise<void> {
    const id = await this.modalService
      .showModal<number>(this.vcRef, { type: this.jobType }, HModalItemTypesComponent)
      .catch(() => undefined);
    if (id) {
      await this.setPackage(id);
      this.form.markAsDirty();
      // Cleared only after the package details are in, because save refuses until then.
      this.isChoosingPackage = false;
    } else if (this.page.inView) {
      // A covered editor asks again when it is back.
      this.leave();
    }
  }

  private async setPackage(id: number, known?: PackageType | null): Promise<void> {
    // An id that isn't found leaves packageType undefined, and spreading that adds nothing to the
    // patch. A type that has no weight sets 1.
    const packageType =
      known ?? (await this.jobService.ensureCreationData('packageTypes'))?.packageTypes.find((type) => type.id === id);
    // Its id is enough for the job, though its details can't be had.
    this.form.patchValue({ packageTypeId: id, ...(packageType && { packageType, weight: packageType.weight ?? 1 }) });
  }

  /** Points at the topmost block that isn't filled, and tells whether there is one. */
  private viewWarnings(): boolean {
    // Only controls of the layout are looked at, in its order. With both name and weight empty,
    // name is reported first and weight at the next attempt; an invalid control that isn't shown
    // doesn't block saving.
    const name = this.blocks.find((block) => this.form.controls[block].invalid);
    if (!name) return false;
    const block = this.element.nativeElement.querySelector<HTMLElement>(`[data-field="${name}"]`);
    block?.querySelector('input')?.focus({ preventScroll: true });
    void warnField(block, warnings[name] ?? 'Fill in the input');
    return true;
  }
}
