import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ItemEditorKind, ItemFormRecord, JobWasteBag } from '@core/models';
import { ItemService, itemSlots } from '@core/services/jobs/item.service';
import { AppService } from '@core/services/ui/app.service';
import { filter, Observable } from 'rxjs';

export interface ItemAnswers {
  added(item: ItemFormRecord): void;
  changed(item: ItemFormRecord, index: number): void;
  deleted(index: number): void;
}

/** Opens the item editor for a page, and takes the answers of that editor alone. Make it in a field of the page. */
export class ItemHandOver {
  private readonly app = inject(AppService);
  private readonly itemService = inject(ItemService);
  private readonly name = Symbol();

  constructor(answers: ItemAnswers) {
    const mine = <T>(event: Observable<T>) =>
      event.pipe(
        filter(() => this.itemService.opener === this.name),
        takeUntilDestroyed(),
      );
    mine(this.itemService.envSaveItem).subscribe((item) => answers.added(item));
    mine(this.itemService.envEditItem).subscribe(({ item, key }) => answers.changed(item, key));
    mine(this.itemService.envDeleteItem).subscribe((key) => answers.deleted(key));
  }

  /** `jobType` is the job type's `idValue`. */
  add(kind: ItemEditorKind, jobType: string | null, bag: JobWasteBag | null = null): Promise<void> {
    return this.open(kind, { [itemSlots[kind]]: null, itemTypeSelect: jobType, itemDebrisBagType: bag });
  }

  edit(kind: ItemEditorKind, jobType: string | null, item: ItemFormRecord, index: number): Promise<void> {
    return this.open(kind, {
      [itemSlots[kind]]: item,
      itemKeySelect: index,
      itemTypeSelect: jobType,
      itemDebrisBagType: null,
    });
  }

  private async open(kind: ItemEditorKind, left: Partial<ItemService>): Promise<void> {
    Object.assign(this.itemService, left, { opener: this.name });
    await this.app.goRoute([`item_detail_job_consumer_${kind}`]);
  }
}
