import { TestBed } from '@angular/core/testing';
import { Job, type Json } from '@core/models';
import type { GoodsKind } from '@core/models/job-goods';
import { ItemService } from '@core/services/jobs/item.service';
import { JobService } from '@core/services/jobs/job.service';
import { fakeCore } from '@testing/fakes';
import { ItemList } from './item-list';

const listOf = (kind: GoodsKind) => TestBed.runInInjectionContext(() => new ItemList(kind));
const unit = { id: 1, quantity: 1, weight: 1, length: 1, width: 1, height: 1 };

describe('an item list', () => {
  it('takes only the answers of the editor that it has opened', () => {
    const { get, visited } = fakeCore();
    const [covered, debris] = [listOf('used'), listOf('debris')];
    covered.addItem();
    debris.addItem();
    get(ItemService).envSaveItem.emit(unit);
    expect(visited.at(-1)).toBe('item_detail_job_consumer_debris_other');
    expect(covered.items).toEqual([]);
    expect(get(JobService).selectItemsFormDebris).toEqual([unit]);
  });

  it.each<[GoodsKind, string, Json, Json]>([
    ['used', 'used_small', { packageType: 2, isFragile: true }, { packageTypeId: 2, isFragile: true, isParcel: true }],
    ['used', 'used_small', { length: 84 }, { packageTypeId: null, isParcel: false }],
    ['used', 'as_is', { packageType: { id: 2 } }, { packageTypeId: 2, isParcel: false }],
    ['new', 'retail_small', { sku: '42' }, { sku: '42', typeItem: 'auto', isParcel: false }],
    [
      'debris',
      'waste',
      { wasteBag: { id: 3 }, wasteMaterials: [{ id: 4 }, 5] },
      { type: 'bag', typeBag: 3, typeMaterial: [4, 5] },
    ],
    ['debris', 'waste', { name: 'Door', type: 'bag' }, { type: 'other', name: 'Door' }],
  ])('fills a %s list from a stored %s job: %j', (kind, subtype, stored, record) => {
    const job = new Job({
      uuid: 'j1',
      type: { value: 'delivery' },
      subtype: { name: subtype },
      jobContentItems: [{ ...unit, ...stored }],
    });
    fakeCore().get(JobService).selectEditJob = job;
    expect(listOf(kind).items).toMatchObject([{ id: 1, ...record }]);
  });
});
