/*
 * Visits to the list of used items and to the item editors of job creation. Both builders put
 * state straight into the app's services before the page opens: usedList sets the rows of the
 * list, and editor sets what the editor is to start from. Extra settings are spread last, so they
 * can replace the person or add steps or a timed action.
 */
import type { ItemEditorKind, ItemFormRecord } from '../../../src/app/core/models/job-creation.ts';
import { fillJobForm } from '../../steps/creation.ts';
import type { Phone } from '../../phone.ts';
import { customer, driver, type Visit } from '../visit.ts';

/**
 * An inline picture needs no file or request. It goes into a data URL, where encodeURIComponent
 * escapes the quotes, spaces and angle brackets.
 */
const drawing =
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 4 3"><path d="M0 0h4v3H0z" fill="wheat"/><path d="M.5 1h3v1.3h-3z" fill="steelblue"/></svg>';
const sofa: ItemFormRecord = {
  ...{ id: null, name: 'Three-seat sofa', quantity: 1, weight: 140, length: 84, width: 38, height: 33 },
  item_image: 'sofa.jpeg',
  item_image_base64: `data:image/svg+xml,${encodeURIComponent(drawing)}`,
};

function usedList(name: string, items: ItemFormRecord[], more: Partial<Visit> = {}): Visit {
  // The form is filled first, and the rows are then replaced as a whole, so the list holds exactly
  // the given items, or none for an empty array.
  const before = async (phone: Phone) => {
    await fillJobForm(phone, 'used_big');
    // With void the callback returns nothing instead of the assigned array.
    await phone.inApp((app, items) => void (app.get('JobService').selectItemsFormUsed = items), items);
  };
  return { who: customer, address: 'items_list_consumer_create_job', name, before, ...more };
}

/**
 * The kind completes the address: "used" opens item_detail_job_consumer_used.
 */
function editor(kind: ItemEditorKind, name: string, left: object, more: Partial<Visit> = {}): Visit {
  const before = (phone: Phone) =>
    phone.inApp(async (app, left) => {
      // Only the given keys of ItemService change, so an empty object leaves it as it was. This
      // precedes the loading of creation data, which the page then finds ready.
      Object.assign(app.get('ItemService'), left);
      await app.get('JobService').getJobCreationData();
    }, left);
  return { who: customer, address: `item_detail_job_consumer_${kind}`, name, before, ...more };
}

export const visits: Visit[] = [
  usedList('empty', []),
  usedList('filled', [
    sofa,
    { ...sofa, name: 'Floor lamp with a shade of coloured glass', quantity: 12, weight: 1200 },
  ]),
  usedList(
    'twenty',
    Array<ItemFormRecord>(19)
      .fill(sofa)
      .concat({ ...sofa, name: 'Last' }),
    {
      timed: {
        name: 'save',
        limit: 0.3,
        // "Last" is the twentieth row, after nineteen sofas. The index counts from zero, so
        // nth(19) waits until the whole list is back after saving, not just its first rows.
        step: async (phone) => {
          await phone.tap('Last');
          await phone.tap('SAVE');
          await phone.page.locator('[item-row]').nth(19).waitFor();
        },
      },
    },
  ),
  editor('new', 'big', { itemTypeSelect: 'new_big' }),
  editor('new', 'from a receipt', {
    itemTypeSelect: 'new_big',
    itemNewObj: { ...sofa, typeItem: 'auto', sku: '204815' },
  }),
  editor('used', 'big', { itemTypeSelect: 'used_big', itemUsedObj: sofa }),
  editor('used', 'package types', { itemTypeSelect: 'used_small' }),
  editor('used', 'small', { itemTypeSelect: 'used_small' }, { steps: (phone) => phone.tap('TOTE BAG') }),
  editor(
    'used',
    'question',
    { itemTypeSelect: 'used_big' },
    {
      // Going back with a description typed but not saved brings up the question.
      steps: async (phone) => {
        await phone.page.getByLabel('Description').fill('Sofa');
        await phone.back();
      },
    },
  ),
  editor(
    'used',
    'driver',
    { itemTypeSelect: 'used_big', itemUsedObj: { ...sofa, id: 1, isDriver: true } },
    { who: driver },
  ),
  editor('debris', 'bag', {}),
  editor('debris_other', 'other', { itemDebrisOtherObj: { ...sofa, typeMaterial: [1] } }),
  editor('donation', 'donation', {}),
];
