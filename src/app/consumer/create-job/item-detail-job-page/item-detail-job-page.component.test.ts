/*
 * Tests the item editor as a whole screen: it opens with a record placed in `ItemService`, and its
 * results are read from the events that service emits. Covered are the saved record for each kind
 * of item, the warnings that hold back an unfinished one, the question on leaving with changes,
 * stored photos and deletion.
 */
import { type ItemEditorKind, type ItemFormRecord, Job, type JobCreationData } from '@core/models';
import { ItemService, itemSlots } from '@core/services/jobs/item.service';
import { JobService } from '@core/services/jobs/job.service';
import { MediaService } from '@core/services/media/media.service';
import { SessionService } from '@core/services/session/session.service';
import { openScreen } from '@testing/open-screen';
import { ItemDetailJobPageComponent } from './item-detail-job-page.component';

const tote = { id: 2, name: 'TOTE BAG', weight: 15 };
const data = {
  packageTypes: [tote],
  materialTypes: [
    { id: 1, name: 'Wood' },
    { id: 2, name: 'Concrete' },
  ],
} as JobCreationData;
const sofa = { id: 7, name: 'Sofa', quantity: 1, weight: 140, length: 84, width: 38, height: 33, item_image: 'a.jpg' };
const unit = { length: 1, width: 1, height: 1 };
/**
 * A sofa record turned into a parcel: measures of 1 each, and the 15 of its package as weight
 * instead of 140.
 */
const parcel = { ...sofa, ...unit, item_image: '', weight: 15, packageType: tote, packageTypeId: 2, isParcel: true };

/**
 * Opens the editor for one kind of item and collects what it emits. New and edited records both
 * end up in `saved`, so a test needn't know which event was used.
 */
async function open(kind: ItemEditorKind, jobType: string, item: ItemFormRecord | null, editedJob?: Job) {
  const screen = await openScreen(ItemDetailJobPageComponent, {
    data: { type: kind },
    before: ({ get }) => {
      // All of this must be in the services before the screen is created. The record goes into the
      // slot that belongs to its kind, and 3 is the key that a deletion has to report.
      Object.assign(get(JobService), { jobCreationData: data, selectEditJob: editedJob ?? null });
      Object.assign(get(ItemService), { [itemSlots[kind]]: item, itemTypeSelect: jobType, itemKeySelect: 3 });
      vi.spyOn(get(MediaService), 'transportWeb').mockResolvedValue('data:stored');
    },
  });
  const items = screen.get(ItemService);
  const saved: ItemFormRecord[] = [];
  const deleted: number[] = [];
  items.envSaveItem.subscribe((record) => saved.push(record));
  items.envEditItem.subscribe((edit) => saved.push(edit.item));
  items.envDeleteItem.subscribe((key) => deleted.push(key));
  // Tooltips are searched in the whole document, not just in the screen's element, and the latest
  // one counts.
  const warning = () => [...document.querySelectorAll('.tooltip')].at(-1)?.textContent;
  return { ...screen, saved, deleted, warning };
}

describe('the item editor', () => {
  // Each row gives the editor's kind, the job's type, the record that is opened and the fields
  // expected after saving. In the first row the wrong weight of 99 is replaced by the package's
  // 15.
  it.each<[string, ItemEditorKind, string, ItemFormRecord, Partial<ItemFormRecord>]>([
    ['a small item weighs what its package does', 'used', 'used_small', { ...parcel, weight: 99 }, parcel],
    ['and 1 without one', 'used', 'used_small', sofa, { ...unit, weight: 1, isParcel: true }],
    [
      'a bare package id is looked up',
      'used',
      'used_small',
      { ...sofa, packageType: 2 as never },
      { packageType: tote, packageTypeId: 2, weight: 15 },
    ],
    [
      'a receipt item of a small job keeps its measures',
      'new',
      'new_small',
      { ...sofa, sku: '1', typeItem: 'auto' },
      { ...sofa, isParcel: false },
    ],
    ['a listed new item needs neither photo nor sku', 'new', 'new_big', { ...sofa, item_image: '' }, { weight: 140 }],
    [
      "a driver's entry becomes another item",
      'debris_other',
      'debris',
      { ...sofa, type: 'item' as never, typeMaterial: [1] },
      { ...sofa, type: 'other' },
    ],
  ])('saves once: %s', async (_, kind, jobType, item, expected) => {
    const screen = await open(kind, jobType, item);
    // Two calls without a pause stand for a double tap. The expected array has one entry, so a
    // second save would fail the test.
    screen.page.save();
    screen.page.save();
    await screen.settle();
    expect(screen.saved).toMatchObject([expected]);
    expect(screen.isOpen()).toBe(false);
  });

  // The expected text is the warning shown for the first thing missing. The record with `typeItem`
  // "auto" has no `sku`, and a quantity of 0 counts as not filled in.
  it.each<[ItemEditorKind, string, ItemFormRecord | null, string]>([
    ['new', 'new_big', null, 'Please add image'],
    ['new', 'new_big', { ...sofa, typeItem: 'auto' }, 'Fill in the input'],
    ['used', 'used_big', { ...sofa, quantity: 0 }, 'Fill in the input'],
    ['donation', 'donation', { ...sofa, item_image: '' }, 'Please add image'],
    ['debris', 'debris', sofa, 'Please check material types'],
  ])('keeps an unfinished %s item of a %s job', async (kind, jobType, item, warning) => {
    const screen = await open(kind, jobType, item);
    await screen.tap('SAVE');
    expect(screen.warning()).toBe(warning);
    expect(screen.saved).toEqual([]);
  });

  it('asks for a parcel of a big job as for a new item, and drops its package type', async () => {
    const screen = await open('new', 'new_big', { ...parcel, typeItem: 'auto' });
    // The parcel's weight of 15 and its measures of 1 say nothing about an item of a big job, so
    // they come up empty and must be entered again. The name stays.
    expect(screen.page.form.value).toMatchObject({
      name: 'Sofa',
      weight: null,
      length: null,
      width: null,
      height: null,
    });
    await screen.tap('SAVE');
    expect(screen.warning()).toBe('Please add image');
    // Patching fills in the photo and the measures together, after which the same SAVE goes
    // through without a package.
    screen.page.form.patchValue(sofa);
    await screen.tap('SAVE');
    expect(screen.saved).toMatchObject([{ ...sofa, packageType: null, packageTypeId: null, isParcel: false }]);
  });

  it('takes a warning away when its question opens', async () => {
    const screen = await open('used', 'used_big', null);
    // Only a changed form makes the back button ask first. The editor then stays open, and the
    // tooltip must not remain over the question.
    screen.page.form.markAsDirty();
    await screen.tap('SAVE');
    expect(screen.warning()).toBe('Please add image');
    await screen.pressBack();
    expect([screen.warning(), screen.isOpen()]).toEqual([undefined, true]);
  });

  it('lets one material be chosen', async () => {
    const screen = await open('debris', 'debris', { ...sofa, typeMaterial: [1] });
    const boxes = [...screen.element.querySelectorAll<HTMLElement>('[role=checkbox]')];
    // Material 1 is ticked at the start; ticking the second box has to clear the first.
    boxes[1].click();
    await screen.settle();
    await screen.settle();
    expect(boxes.map((box) => box.getAttribute('aria-checked'))).toEqual(['false', 'true']);
    await screen.tap('SAVE');
    expect(screen.saved[0].typeMaterial).toEqual([2]);
  });

  it("doesn't count a stored photo's arrival as a change", async () => {
    const screen = await open('used', 'used_big', sofa, new Job({ uuid: 'j1' }));
    await screen.settle();
    // The photo's file name has been replaced by the loaded data. That must leave the form
    // unchanged, so going back closes the editor without a question.
    expect(screen.element.querySelector('.photo')?.getAttribute('src')).toBe('data:stored');
    await screen.pressBack();
    expect(screen.isOpen()).toBe(false);
  });

  // Both labels lead to the same deletion under key 3; the entry's id decides only which one is
  // offered. An edited job is present, yet no photo may be fetched.
  it.each([
    [7, 'CANCEL'],
    [null, 'DELETE'],
  ])("fetches nothing for a driver's entry with the id %s, and offers %s", async (id, label) => {
    const screen = await open('used', 'used_big', { ...sofa, id, isDriver: true }, new Job({ uuid: 'stale' }));
    await screen.tap(label);
    expect(screen.deleted).toEqual([3]);
    expect(screen.get(MediaService).transportWeb).not.toHaveBeenCalled();
  });

  it('leaves no record behind when the session ends', async () => {
    const screen = await open('used', 'used_big', sofa);
    await screen.tap('SAVE');
    // Ending the session has to empty the slot that `open` filled, or the next customer would find
    // this record.
    screen.get(SessionService).envSessionWiped.emit();
    expect(screen.get(ItemService).itemUsedObj).toBeNull();
  });
});
