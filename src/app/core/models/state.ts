import { copyFields, type Json } from './json';

/** Without a record it has no fields: what a look-up answers that finds nothing. */
export class State {
  id?: number;
  /** Two letters, or a full name where there is no code. */
  postalCode?: string;
  name?: string;
  countryId?: number;
  isActive?: boolean;
  capital?: string;
  defaultCity?: string;
  defaultLat?: number | null;
  defaultLng?: number | null;

  constructor(json?: Json) {
    if (json) {
      copyFields(this, json, 'id', 'postalCode', 'name', 'countryId', 'isActive', 'capital', 'defaultCity');
      copyFields(this, json, 'defaultLat', 'defaultLng');
    }
  }

  get latLng(): { lat?: number | null; lng?: number | null } {
    return { lat: this.defaultLat, lng: this.defaultLng };
  }
}
