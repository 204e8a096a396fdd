/*
 * Runs `stateNotices` over all of `stateRecords` and compares the non-empty results by postal
 * code, which also ties the numbers in `StateId` to the right states.
 */
import { stateRecords } from '@core/models/state-records';
import { stateNotices } from './state-notices';

it('shows each state its own notices, and all others none', () => {
  const shown = stateRecords
    .map(({ id, postalCode }) => [postalCode, stateNotices(id).map(({ box }) => box ?? 'no box')] as const)
    .filter(([, boxes]) => boxes.length);
  // New York has two notices, in the order of `NOTICES`.
  expect(Object.fromEntries(shown)).toEqual({
    CA: ['isCaliforniaDriver'],
    ME: ['isNewYorkAndMaineDriver'],
    MN: ['isMinnesotaOklahomaDriver'],
    NY: ['no box', 'isNewYorkAndMaineDriver'],
    OK: ['isMinnesotaOklahomaDriver'],
    WA: ['isWashingtonDriver'],
  });
  expect(stateNotices(undefined)).toEqual([]);
});
