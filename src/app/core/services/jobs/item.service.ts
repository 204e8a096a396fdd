import { EventEmitter, Injectable } from '@angular/core';
import type { ItemFormRecord, JobWasteBag } from '../../models';

/** What an item list leaves for the item editor, and the editor's answers. Null in an item field means a new item. */
@Injectable({ providedIn: 'root' })
export class ItemService {
  readonly envSaveItem = new EventEmitter<ItemFormRecord>();
  readonly envEditItem = new EventEmitter<{ item: ItemFormRecord; key: number }>();
  readonly envDeleteItem = new EventEmitter<number>();

  /** The job type's `idValue`. */
  itemTypeSelect: string | null = null;
  /** The item's place in the list. */
  itemKeySelect: number | null = null;
  itemNewObj: ItemFormRecord | null = null;
  itemUsedObj: ItemFormRecord | null = null;
  itemDebrisBagObj: ItemFormRecord | null = null;
  itemDebrisOtherObj: ItemFormRecord | null = null;
  itemDonationObj: ItemFormRecord | null = null;
  itemDebrisBagType: JobWasteBag | null = null;
}
