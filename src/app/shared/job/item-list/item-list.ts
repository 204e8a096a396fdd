import { inject } from '@angular/core';
import type { ItemEditorKind, ItemFormRecord, JobWasteBag } from '@core/models';
import type { GoodsKind } from '@core/models/job-goods';
import { JobService } from '@core/services/jobs/job.service';
import { MediaService } from '@core/services/media/media.service';
import { checkForm } from '../../field-warning/field-warning';
import { ItemHandOver } from './item-hand-over';
import { isIncomplete, storedPreview, storedRecord } from './item-records';

const sharedLists = {
  new: 'selectItemsFormNew',
  used: 'selectItemsFormUsed',
  debris: 'selectItemsFormDebris',
  donation: 'selectItemsFormDonation',
} as const;

/** The items of one step of job creation. Make it in a field of the step: it is filled at once. */
export class ItemList {
  items: ItemFormRecord[];

  private readonly jobService = inject(JobService);
  private readonly media = inject(MediaService);
  private readonly editor = new ItemHandOver({
    added: (item) => this.append([item]),
    changed: (item, index) => {
      this.keep(this.items.map((other, at) => (at === index ? item : other)));
      // It may have been saved before its picture had come.
      void this.loadPreview(item);
    },
    deleted: (index) => this.keep(this.items.filter((_, at) => at !== index)),
  });

  constructor(private readonly kind: GoodsKind) {
    const job = this.jobService.selectEditJob;
    this.items = job
      ? (job.jobContentItems ?? []).map((item) => storedRecord(kind, job, item))
      : this.jobService[sharedLists[kind]];
    for (const item of this.items) void this.loadPreview(item);
  }

  get labelBtnAddItem(): string {
    return this.items.length ? 'ADD EXTRA ITEM' : 'ADD ITEM';
  }

  private get jobType(): string | null {
    return this.jobService.selectJobForm.controls.type.value;
  }

  /** The debris list adds a bag of the given type, and without one another item. */
  addItem(bag?: JobWasteBag | null): void {
    void this.editor.add(this.editorKind(!!bag), this.jobType, bag);
  }

  goDetail(item: ItemFormRecord, index: number): void {
    void this.editor.edit(this.editorKind(item.type === 'bag'), this.jobType, item, index);
  }

  append(items: readonly ItemFormRecord[]): void {
    this.keep([...this.items, ...items]);
  }

  /**
   * For NEXT: hands the list to the job, or points at what is missing and answers false. The page marks its add button
   * with `data-field="addItem"`, and its rows are `button[item-row]`.
   */
  submit(page: HTMLElement): boolean {
    const incomplete = this.items.findIndex((item) => isIncomplete(item, this.jobType));
    const rows = page.querySelectorAll<HTMLElement>('button[item-row]');
    const isComplete = checkForm(page, [
      { at: 'addItem', fails: !this.items.length, text: 'Please add item' },
      { at: rows[incomplete], fails: incomplete >= 0, text: 'Fill in the input' },
    ]);
    if (isComplete) this.keep(this.items);
    return isComplete;
  }

  private editorKind(isBag: boolean): ItemEditorKind {
    return this.kind === 'debris' && !isBag ? 'debris_other' : this.kind;
  }

  private keep(items: ItemFormRecord[]): void {
    this.items = this.jobService[sharedLists[this.kind]] = items;
  }

  private async loadPreview(item: ItemFormRecord): Promise<void> {
    const job = this.jobService.selectEditJob;
    if (!job || !item.item_image || item.item_image_base64) return;
    item.item_image_base64 = await (this.kind === 'debris'
      ? this.media.transportWeb(item.item_image).catch(() => '')
      : storedPreview(this.media, job, item));
  }
}
