/*
 * Passes on the app's state records and looks up a state's id by postal code; an unknown code
 * throws.
 */
import { stateRecords as states } from '../../src/app/core/models/state-records.ts';

export { states };

export const stateId = (code: string): number => states.find(({ postalCode }) => postalCode === code)!.id;
