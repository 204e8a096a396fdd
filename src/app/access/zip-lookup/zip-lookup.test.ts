/*
 * Settles the lookups by hand and out of order, to show that an overtaken answer is dropped and
 * that a failure leaves the stream running for later codes.
 */
import { Subject } from 'rxjs';
import type { GeocodeResult } from '@core/services/places/google-geocode.service';
import { wait } from '@platform/time';
import { zipLookup } from './zip-lookup';

it('only the answer for the zip code that stands in the field counts, and a failed one ends nothing', async () => {
  const zip = new Subject<string>();
  const found: string[] = [];
  const answers: Record<string, (place_id: string) => void> = {};
  const searchForAddress = (text: string) =>
    new Promise<GeocodeResult[]>((resolve, reject) => {
      // An empty place id rejects with a bare string, so the error has no message property.
      answers[text] = (place_id) => (place_id ? resolve([{ place_id, address_components: [] }]) : reject('offline'));
    });
  zipLookup(zip, { searchForAddress }).subscribe(([place]) => found.push(place.place_id!));

  for (const text of ['9', '9021', '90210']) zip.next(text);
  answers['90210']('Beverly Hills');
  await wait(0);
  // Both codes were overtaken by 90210, so neither this result nor the next failure may show.
  answers['9021']('elsewhere');
  answers['9']('');
  zip.next('1');
  answers['1']('');
  await wait(0);
  zip.next('85003');
  answers['85003']('Phoenix');
  await wait(0);
  expect(found).toEqual(['Beverly Hills', 'Phoenix']);
});
