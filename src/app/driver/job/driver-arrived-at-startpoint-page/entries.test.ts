/*
 * Follows single entries from the job's data through editing, collecting and rejecting to the row
 * that is sent. Items are built through `JobItem` and `jobEntries` as in the app, and the expected
 * rows show which differences count as the driver's corrections and which photo and reason go
 * along.
 */
import { type ItemFormRecord, JobItem, type Json } from '@core/models';
import {
  addedEntry,
  applyEdit,
  collect,
  editorRecord,
  type Entry,
  jobEntries,
  needsApproval,
  reject,
  resultRow,
  undo,
} from './entries';

const sizes = { quantity: 1, weight: 140, length: 80, width: 36, height: 30 };
const taken = { isCollected: true, isRejected: false, isRejectedReason: '' };
const photo = (name: string) => ({ url: name, base64: `data:${name}` });
/**
 * `json` comes last and overrides the defaults, so a test names only what matters to it. The id 7
 * makes it an item of the job, not an added one.
 */
const entryOf = (json: Json) => jobEntries([new JobItem('delivery', { id: 7, ...sizes, ...json })])[0];
/**
 * Like the editor, hands back the whole record with a few values changed.
 */
const edit = (entry: Entry, values: Partial<ItemFormRecord>) => applyEdit(entry, { ...editorRecord(entry), ...values });

describe('the entries of the pick-up', () => {
  it("show the driver's values before the customer's, but not a 0", () => {
    // The text '90' becomes the number 90. The 0 is no finding, so the customer's quantity of 1
    // stays and no correction is recorded.
    const entry = entryOf({ name: 'Sofa', nameFromDriver: 'Couch', weightFromDriver: '90', quantityFromDriver: 0 });
    expect(entry).toMatchObject({ name: 'Couch', weight: 90, quantity: 1 });
    expect(entry.corrections).toEqual({ nameFromDriver: 'Couch', weightFromDriver: 90 });
  });

  // Each row holds the item, the edit and the corrections expected. '140.00' equals 140 as a
  // number and yields none. The 1s for length or weight stand for values that the editor fills in
  // without showing them, so they must not be sent.
  it.each<[string, Json, Partial<ItemFormRecord>, Json]>([
    ['nothing for numbers that came as text', { weight: '140.00' }, { weight: 140 }, {}],
    ['name and sizes', { name: 'Sofa' }, { name: 'Bed', width: 60 }, { nameFromDriver: 'Bed', widthFromDriver: 60 }],
    [
      'one material for another',
      { wasteBag: { id: 2 }, wasteMaterials: [{ id: 1 }] },
      { typeMaterial: [3] },
      { wasteMaterialsFromDriver: [3] },
    ],
    ['no sizes of a bag', { wasteBag: { id: 2 }, length: null }, { length: 1, weight: 50 }, { weightFromDriver: 50 }],
    [
      'only the number of a parcel',
      {},
      { isParcel: true, length: 1, weight: 1, quantity: 2 },
      { quantityFromDriver: 2 },
    ],
  ])('record %s, and are undecided after the edit', (_, json, values, corrections) => {
    const entry = entryOf(json);
    collect(entry, photo('first'));
    edit(entry, values);
    expect(entry.isCollected).toBe(false);
    // The edit has cleared the decision, so the item is collected again, and the second photo
    // replaces the first.
    collect(entry, photo('second'));
    expect(resultRow(entry)).toEqual({ itemId: 7, ...taken, itemImageFromDriver: 'second', ...corrections });
  });

  it('send the photo that was taken last, and the reason of a rejection that was undone', () => {
    const entry = entryOf({ itemImageFromDriver: 'stored' });
    edit(entry, { item_image: 'edited', item_image_base64: 'data:edited' });
    expect(entry.item_image_base64).toBe('data:edited');
    reject(entry, 'Torn', photo('rejected'));
    undo(entry);
    collect(entry, photo('approved'));
    // 'Torn' is still sent because neither `undo` nor `collect` touches the reason; only an edit
    // would clear it.
    expect(resultRow(entry)).toEqual({
      itemId: 7,
      ...taken,
      isRejectedReason: 'Torn',
      itemImageFromDriver: 'approved',
    });
  });

  it('still ask the customer about an item that an earlier visit has added', () => {
    // The first item has the customer's quantity of 1 besides the driver's 2. The second has the
    // driver's alone, so it counts as added and needs approval despite its id.
    const entries = [{ quantityFromDriver: 2 }, { quantity: null, quantityFromDriver: 2 }].map(entryOf);
    for (const entry of entries) collect(entry, photo('approved'));
    expect(entries.map(needsApproval)).toEqual([false, true]);
  });

  it('keep the package type of an added item and the type of an added bag through an edit', () => {
    const parcel = addedEntry({ id: null, ...sizes, name: 'Box', item_image: 'box', packageTypeId: 4 });
    const bag = addedEntry({ id: null, ...sizes, type: 'bag', typeBag: 2, typeMaterial: [1] });
    edit(parcel, { name: 'Crate' });
    edit(bag, { typeMaterial: [3], quantity: 5 });
    expect(resultRow(parcel)).toMatchObject({
      nameFromDriver: 'Crate',
      packageTypeIdFromDriver: 4,
      itemImageFromDriver: 'box',
      wasteMaterialsFromDriver: [],
    });
    // The edit changes only materials and quantity, yet the length of 80 is sent too: without an
    // id the row carries every measure, not just corrections.
    expect(resultRow(bag)).toMatchObject({
      wasteBagFromDriver: 2,
      wasteMaterialsFromDriver: [3],
      quantityFromDriver: 5,
      lengthFromDriver: 80,
    });
  });
});
