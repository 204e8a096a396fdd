import { catchError, EMPTY, filter, from, Observable, switchMap } from 'rxjs';
import type { GeocodeResult, GoogleGeocodeService } from '@core/services/places/google-geocode.service';

/** The places of a zip code while it is being typed. An answer that comes after the next key is dropped. */
export function zipLookup(
  zipCode: Observable<string>,
  geocode: Pick<GoogleGeocodeService, 'searchForAddress'>,
): Observable<GeocodeResult[]> {
  return zipCode.pipe(
    switchMap((zip) =>
      from(geocode.searchForAddress(zip)).pipe(
        catchError((error) => {
          console.warn(`Error: ${error?.message ?? error}`);
          return EMPTY;
        }),
      ),
    ),
    filter((results) => !!results?.length),
  ) as Observable<GeocodeResult[]>;
}
