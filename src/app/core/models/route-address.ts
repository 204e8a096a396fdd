/*
 * Holds one address of a route and writes it out in several layouts. The getters work from the
 * current fields at each call and store nothing. Those built with `join` answer "-" when they have
 * nothing to show, the others an empty text or null, so a caller has to know which kind it uses.
 */
import { unset } from './json';
import { MappedModel } from './mapped-model';
import { builtInStates, findState } from './states';

export class RouteAddress extends MappedModel {
  id: number = unset;
  name: string | null = null;
  lineOne: string | null = null;
  lineTwo: string | null = null;
  city: string | null = null;
  stateId: number | null = null;
  countryId: number | null = null;
  zipcode: string | null = null;
  zip4: string | null = null;
  latitude: number | null = null;
  longitude: number | null = null;
  googlePlaceId: string | null = null;
  created_at: string | null = null;
  updated_at: string | null = null;

  get stateShort(): string {
    return findState(builtInStates, this.stateId)?.postalCode ?? '';
  }

  /** Holds no markup and is shown as text. */
  get asInlineHtml(): string {
    return join(this.name, this.lineOne, this.lineTwo, this.city);
  }

  get asInline(): string {
    return join(this.lineOne, this.lineTwo, this.city, this.stateAndZip);
  }

  get asInline1(): string {
    return join(this.lineOne, this.lineTwo);
  }

  get asInline1_0_v2(): string {
    return join(this.lineOne);
  }

  get asInline1_1_v2(): string {
    return this.lineTwo ?? '';
  }

  get asInline2(): string {
    return (this.city ?? '') + (this.stateAndZip && `, ${this.stateAndZip}`);
  }

  get getAsForDriverLine2(): string | null {
    return this.lineOne || null;
  }

  /**
   * `+` binds before `||`, so null means neither city nor zip code. "Mesa" with "85" gives "Mesa,
   * 85 ", with two spaces inside.
   */
  get getAsForDriverLine4(): string | null {
    return (this.city ? `${this.city}, ` : '') + (this.zipcode ? ` ${this.zipcode} ` : '') || null;
  }

  /**
   * The state shows only next to a zip code. Without a known state, `trim` drops the leading
   * space: " 85" becomes "85".
   */
  private get stateAndZip(): string {
    return this.zipcode ? `${this.stateShort} ${this.zipcode}`.trim() : '';
  }
}

function join(...parts: (string | null)[]): string {
  return parts.filter(Boolean).join(', ') || '-';
}
