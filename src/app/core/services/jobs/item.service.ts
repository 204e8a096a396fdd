import { EventEmitter, Injectable } from '@angular/core';
import type { ItemEditorKind, ItemFormRecord, JobWasteBag } from '../../models';
import { SessionService } from '../session/session.service';

/** Where the record of each kind waits for the editor. */
export const itemSlots = {
  new: 'itemNewObj',
  used: 'itemUsedObj',
  debris: 'itemDebrisBagObj',
  debris_other: 'itemDebrisOtherObj',
  donation: 'itemDonationObj',
} as const satisfies Record<ItemEditorKind, keyof ItemService>;

/** What an item list leaves for the item editor, and the editor's answers. Null in an item field means a new item. */
@Injectable({ providedIn: 'root' })
export class ItemService {
  readonly envSaveItem = new EventEmitter<ItemFormRecord>();
  readonly envEditItem = new EventEmitter<{ item: ItemFormRecord; key: number }>();
  readonly envDeleteItem = new EventEmitter<number>();

  /** Whom the answers are meant for: covered lists hear them too. */
  opener: symbol | null = null;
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

  constructor(sessionService: SessionService) {
    sessionService.envSessionWiped.subscribe(() => this.forgetItems());
  }

  private forgetItems(): void {
    for (const slot of Object.values(itemSlots)) this[slot] = null;
    this.opener = this.itemTypeSelect = this.itemKeySelect = this.itemDebrisBagType = null;
  }
}
