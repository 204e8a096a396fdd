/*
 * Decides whether a driver's profile holds enough for the background check: an SSN, a complete
 * current normal licence, and images of the military ID if there is one. `newestCurrent` picks the
 * licence of a type and `isComplete` judges it.
 */
import type { DriverProfile } from '../../models';
import { readDay, readUtc } from '../../models/dates';

interface Licence {
  type?: string;
  isCurrent?: unknown;
  updated_at?: string;
  number?: unknown;
  stateId?: unknown;
  class?: unknown;
  expiryDate?: string;
  licenseImages?: unknown[];
}

/** Whether a driver has given all that the background check needs. */
export function isReadyForBackgroundCheck(driver: DriverProfile | undefined): boolean {
  if (!driver?.ssn) return false;
  const licences = driver.licenses as Licence[];
  const normal = newestCurrent(licences, 'normal');
  if (!normal || !isComplete(normal)) return false;
  const commercial = newestCurrent(licences, 'commercial');
  // Having no commercial licence is fine, but an incomplete current one blocks.
  if (commercial && !isComplete(commercial)) return false;
  return !driver.hasMilitaryId || driver.hasMilitaryIdImages.length > 0;
}

export function newestCurrent<T extends Licence>(licences: readonly T[], type: string): T | undefined {
  // Where `readUtc` gives nothing the time is 0, which puts the licence behind those with a later
  // date.
  const changed = (licence: Licence) => readUtc(licence.updated_at)?.getTime() ?? 0;
  return licences
    .filter((licence) => licence.type === type && licence.isCurrent)
    .sort((a, b) => changed(b) - changed(a))[0];
}

function isComplete({ number, stateId, class: kind, expiryDate, licenseImages }: Licence): boolean {
  if (!number || !stateId || !kind || !expiryDate) return false;
  // The start of its last day counts: a licence that expires today is no longer good.
  return Number(readDay(expiryDate)) > Date.now() && (licenseImages?.length ?? 0) >= 2;
}
