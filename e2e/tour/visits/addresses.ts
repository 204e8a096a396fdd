/*
 * Describes visits to the lists of addresses and to their editors, for customers and drivers. An
 * editor opens empty, or on a stored address whose id is worked out from the person's name: if
 * `seedNumber` gave 7, the second address would be 7002. Most of the other states, such as
 * suggestions or the map, are reached by steps on the open editor.
 */
import { seedNumber } from '../../../backend/state.ts';
import { chooseAddress, searchField, suggestions } from '../../steps/addresses.ts';
import { nobody, type Visit } from '../visit.ts';

/**
 * `as const` keeps the role a literal; without it the type would widen to `string`.
 */
const mover = { name: 'mover', role: 'consumer' } as const;
const unsettled = { name: 'unsettled', role: 'driver' } as const;

/** A person's addresses are the first of the thousand ids that belong to the name. */
const editorOfSecond = (name: string) => `consumer_editor_address/${seedNumber('person', name) * 1000 + 2}`;

export const visits: Visit[] = [
  { who: mover, address: 'consumer_edit_address' },
  { who: { name: 'new', role: 'consumer' }, address: 'consumer_edit_address', name: 'empty' },
  { who: unsettled, address: 'consumer_edit_address_load' },
  { who: unsettled, address: 'consumer_edit_address_load', name: 'question', steps: (phone) => phone.tap('Close') },
  { who: mover, address: 'consumer_editor_address' },
  { who: mover, address: editorOfSecond('mover'), name: 'business' },
  { who: unsettled, address: editorOfSecond('unsettled'), name: 'driver' },
  {
    who: mover,
    address: 'consumer_editor_address',
    name: 'suggestions',
    steps: async (phone) => {
      // `fill` returns once the text is in the field, so the first suggestion has to be awaited
      // separately.
      await searchField(phone).fill('E McDowell');
      await suggestions(phone).first().waitFor();
    },
  },
  {
    who: mover,
    address: 'consumer_editor_address',
    name: 'state warning',
    // The helper gets the open editor and does the whole choice, so this row has nothing else to
    // tap.
    steps: (phone) => chooseAddress(phone, '94103'),
  },
  { who: mover, address: 'consumer_editor_address', name: 'elevator', steps: (phone) => phone.tap('Elevator') },
  {
    who: mover,
    address: 'consumer_editor_address',
    name: 'map',
    steps: async (phone) => {
      await phone.tap('Pick address from map');
      // `exact` matters: otherwise "Ad" would be found in any alternative text that contains it in
      // either case, such as "Loading".
      await phone.page.getByAltText('Ad', { exact: true }).waitFor();
    },
  },
  {
    who: { name: 'starter', role: 'driver' },
    address: 'driver_editor_address_shipping',
    timed: {
      name: 'pin',
      limit: 1.2,
      // The tour runs this step as well, after its checks of the editor, and then expects the page
      // to close with nothing left over, the map included.
      step: async (phone) => {
        await phone.tap('Pick address from map');
        await phone.page.locator('img[alt="Ad"]').waitFor();
      },
    },
  },
  { who: nobody, address: 'driver_editor_address_register' },
  { who: mover, address: 'accept-states' },
];
