/*
 * Turns an address record into an object whose getters word it for the different screens, and back
 * into a request body. The constructor normalises the JSON through `read`; the getters then build
 * on a few private helpers for markup, the state text and comma-joined lines. The state has two
 * sources: the record that came with the address, used in the driver's lines, and a lookup by
 * `stateId`, used in the texts "with state".
 */
import { type Json, numberOrNull } from './json';
import type { Job } from './job';
import { State } from './state';
import { findState, knownStates } from './states';

export interface ElevatorOption {
  value: number;
  text: string;
}

/**
 * The value 0 means "Yes", so a choice must be compared with null and not tested for truth.
 */
export const elevatorOptions: readonly ElevatorOption[] = [
  { value: 0, text: 'Yes' },
  { value: 1, text: 'No' },
  { value: 2, text: 'Other' },
];

function escapeHtml(text: unknown): string {
  // One pass over the text, so the `&` of an inserted reference isn't escaped again: `<` becomes
  // `&#60;`.
  return String(text).replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);
}

/** An address made from nothing has no fields yet; whoever makes it fills them one by one. */
export class Address {
  id?: number | null;
  name?: string;
  lineOne?: string;
  lineTwo?: string;
  businessName?: string;
  additionalInfoByVendaro?: string;
  city?: string;
  stateId?: number | null;
  /** The state as the back end sent it; `state` looks it up by its id. */
  stateData?: State | null;
  netspendAddress?: unknown;
  apartment?: string | null;
  suite?: string | null;
  flightOfStairs?: string | number | null;
  gateCode?: string | null;
  buildingBlock?: string | null;
  floor?: string | number | null;
  /** A value of `elevatorOptions`. */
  elevator?: number | null;
  managementName?: string | null;
  /** Ten digits. */
  managementPhone?: string | null;
  billingAddress?: boolean;
  mailingAddress?: boolean;
  countryId?: number | null;
  zipcode?: string;
  zip4?: string;
  longitude?: number | null;
  latitude?: number | null;
  googlePlaceId?: string;
  created_at?: string;
  updated_at?: string;

  /**
   * An empty object is not nothing: it runs through `read` and gets empty strings, so its inline
   * text is empty, where an address made from nothing shows a dash.
   */
  constructor(json?: Json | Address | null) {
    if (json) {
      this.read(json);
    }
  }

  private read(json: Json): void {
    const id = Number(json['id']);
    // A missing id gives NaN and so null, while an id of null gives 0; `toRequestData` leaves both
    // out.
    this.id = Number.isNaN(id) ? null : id;
    this.name = json['name'] || '';
    this.lineOne = json['lineOne'] || '';
    this.lineTwo = json['lineTwo'] || '';
    this.businessName = json['businessName'] || '';
    this.additionalInfoByVendaro = json['additionalInfoByVendaro'] || '';
    this.city = json['city'] || '';
    this.stateId = numberOrNull(json['stateId']);
    // A stored address carries the record under its own name, and `state` of an Address is a getter.
    this.stateData = (Object.hasOwn(json, 'state') && json['state']) || json['stateData'] || null;
    this.netspendAddress = json['netspendAddress'];
    this.apartment = json['apartment'] || null;
    this.suite = json['suite'] || null;
    // `||` also turns the number 0 into null, here and for the floor.
    this.flightOfStairs = json['flightOfStairs'] || null;
    this.gateCode = json['gateCode'] || null;
    this.buildingBlock = json['buildingBlock'] || null;
    this.floor = json['floor'] || null;
    // `??` keeps 0, which is the choice "Yes".
    this.elevator = json['elevator'] ?? null;
    this.managementName = json['managementName'] || null;
    this.managementPhone = json['managementPhone'] || null;
    this.billingAddress = Boolean(json['billingAddress']);
    this.mailingAddress = Boolean(json['mailingAddress']);
    this.countryId = numberOrNull(json['countryId']);
    this.zipcode = json['zipcode'] || '';
    this.zip4 = json['zip4'] || '';
    this.longitude = numberOrNull(json['longitude']);
    this.latitude = numberOrNull(json['latitude']);
    this.googlePlaceId = json['googlePlaceId'] || '';
    this.created_at = json['created_at'] || '';
    this.updated_at = json['updated_at'] || '';
  }

  get latLng(): { lat?: number | null; lng?: number | null } {
    return { lat: this.latitude, lng: this.longitude };
  }

  get states(): readonly State[] {
    return knownStates();
  }

  get state(): State {
    // An unknown id yields a blank `State`, so callers can read its fields without a null check.
    return findState(this.states, this.stateId) ?? new State();
  }

  get asHtml(): string {
    // `htmlLines` leaves the paragraph open so that the state can still be added before it is
    // closed.
    return `${this.htmlLines}</p>`;
  }

  get asHtmlWithState(): string {
    const state = this.stateText;
    // An empty state text adds nothing, not even its comma.
    return `${this.htmlLines}${state && `, <br />${escapeHtml(state)}`}</p>`;
  }

  /** Holds no markup and is shown as text. */
  get asInlineHtml(): string {
    // Without a name, `first` may stay undefined, which lets `joinInline` show its dash. With a
    // name alone the text keeps its comma: "Rose House, ".
    const first = this.name ? `${this.name}, ${this.lineOne ?? ''}` : this.lineOne;
    return this.joinInline(first, this.lineTwo, this.city);
  }

  get asInlineHtmlWithState(): string {
    return this.asInlineHtml + this.inlineState;
  }

  get asInline(): string {
    return this.joinInline(this.lineOne, this.lineTwo, this.city);
  }

  get asInlineWithState(): string {
    return this.asInline + this.inlineState;
  }

  get asInlineWithoutName(): string {
    // The empty string in place of undefined suppresses the dash, so an address made from nothing
    // gives an empty text.
    return this.joinInline(this.lineOne ?? '', this.lineTwo, this.city);
  }

  get asInlineForDriver(): string {
    const apartment = this.apartment && `Apt. ${this.apartment}`;
    // The zip code hangs on the state record: without `stateData` neither is shown. With both, the
    // text is "AZ  85001 -1234 ", with the blanks that `zipCode` brings along.
    const state = this.stateData && `${this.stateData.postalCode ?? ''} ${this.zipCode ? ` ${this.zipCode}` : ''}`;
    return this.joinInline(this.lineOne, apartment, this.city, state);
  }

  get nameBusiness(): string | null {
    return this.businessName || this.buildingBlock || null;
  }

  namePerson(job?: Job | null): string | null {
    return job?.consumer?.name ?? null;
  }

  getStoreLine1(job?: Job | null): string | null {
    // The first name that isn't empty wins: the job's store names, then the address's business
    // name, then the consumer.
    const store = job?.storeManagementName || job?.storeManagementCustom || job?.storeManagement?.name;
    return store || this.businessName || job?.consumer?.name || null;
  }

  getAsForDriverLine1(job?: Job | null): string | null {
    return this.businessName || job?.consumer?.name || null;
  }

  getAsForUserLine1(name?: string | null): string | null {
    return this.businessName || name || null;
  }

  get getAsForDriverLine2(): string | null {
    return this.lineOne || null;
  }

  get getAsForDriverLine3(): string | null {
    // An apartment hides the suite when both are given.
    return this.apartment ? `Apt. ${this.apartment}` : this.suite ? `Suite. ${this.suite}` : null;
  }

  get getAsForDriverLine4(): string | null {
    const state = this.stateData ? `${this.city ? ', ' : ''}${this.stateData.postalCode ?? ''} ` : '';
    // `+` binds before `||`, so null comes out only when city and state are both empty. Phoenix
    // with AZ gives "Phoenix, AZ ", and the comma is left out when there is no city.
    return (this.city ?? '') + state || null;
  }

  get zipCode(): string | null {
    // Ends in a blank either way: "85001 " or "85001 -1234 ".
    return this.zipcode ? `${this.zipcode} ${this.zip4 ? `-${this.zip4} ` : ''}` : null;
  }

  get getAdditionalInfoByVendaro(): string | null {
    return this.additionalInfoByVendaro ? String(this.additionalInfoByVendaro) : null;
  }

  get getBlock(): string | null {
    return this.buildingBlock ? String(this.buildingBlock) : null;
  }

  get getGateCode(): string | null {
    return this.gateCode ? `Gate code: ${this.gateCode}` : null;
  }

  get getFloor(): string | null {
    return this.floor ? `Floor: ${this.floor}` : null;
  }

  get getApartmentSuite(): string | null {
    return this.apartment ? `Apartment/Suite ${this.apartment}` : null;
  }

  get elevatorString(): string | null {
    if (this.elevator === null || this.elevator === undefined) {
      return null;
    }
    // Only 1 means no, so 2, "Other", reads as yes. `Number` lets a choice stored as text count
    // too.
    return Number(this.elevator) === 1 ? 'Elevator: no' : 'Elevator: yes';
  }

  get getBuildingName(): string | null {
    return this.name ? String(this.name) : null;
  }

  get getManagementName(): string | null {
    return this.managementName ? String(this.managementName) : null;
  }

  get flightOfStairsSgtring(): string | null {
    // Only null and undefined are left out, so a 0 set on the field later is shown, though `read`
    // would have dropped it.
    return (this.flightOfStairs ?? null) === null ? null : `Flight of stairs: ${this.flightOfStairs}`;
  }

  get getManagementPhone(): string | null {
    return this.managementPhone ? this.transformPhoneMask(this.managementPhone) : null;
  }

  transformPhoneMask(digits: string): string {
    if (!digits) {
      return digits;
    }
    // A number has no `slice`, hence the conversion.
    const text = String(digits);
    const [area, exchange, line] = [text.slice(0, 3), text.slice(3, 6), text.slice(6, 10)];
    // Brackets and dash come only with their digits: "1234" gives "(123) 4". Digits after the
    // tenth are cut off.
    return `(${area})${exchange && ` ${exchange}`}${line && `-${line}`}`;
  }

  /** To edit without touching the record that others show. */
  copy(): Address {
    // Only the top level is copied. `stateData` is still the same object, so replace it in the
    // copy rather than change it.
    return Object.assign(new Address(), this);
  }

  /** A plain copy of the address's own fields; a "new" one goes without its id. */
  toObject(mode?: 'new' | 'edit' | string): Json {
    // The spread takes own fields and leaves the getters on the class; the clone then detaches the
    // nested state record as well.
    const copy: Json = structuredClone({ ...this });
    if (mode === 'new') {
      delete copy['id'];
    }
    return copy;
  }

  /**
   * Lists what is sent field by field, so a new field goes out only once it is added here. The
   * state travels as `stateId` alone, without its record.
   */
  toRequestData(): Json {
    const body: Json = {
      city: this.city,
      countryId: this.countryId,
      created_at: this.created_at,
      googlePlaceId: this.googlePlaceId,
      latitude: this.latitude,
      lineOne: this.lineOne,
      lineTwo: this.lineTwo,
      longitude: this.longitude,
      name: this.name,
      zip4: this.zip4,
      stateId: this.stateId,
      updated_at: this.updated_at,
      zipcode: this.zipcode,
      buildingBlock: this.buildingBlock,
      billingAddress: this.billingAddress,
      gateCode: this.gateCode,
      floor: this.floor,
      apartment: this.apartment,
      suite: this.suite,
      elevator: this.elevator,
      flightOfStairs: this.flightOfStairs,
      managementName: this.managementName,
      managementPhone: this.managementPhone,
    };
    return this.id ? { ...body, id: this.id } : body;
  }

  private get htmlLines(): string {
    // Each part is escaped before the tags go round it. Undefined must become an empty string
    // first, or it would be printed as a word.
    const [name, lineOne, lineTwo, city] = [this.name, this.lineOne, this.lineTwo, this.city].map((text) =>
      escapeHtml(text ?? ''),
    );
    // Without a name, line one takes its place in bold.
    const first = name ? `<p><strong>${name}</strong>,<br>${lineOne}` : `<p><strong>${lineOne}</strong>`;
    return `${first}${lineTwo && `,<br />${lineTwo}`}${city && `, <br />${city}`}`;
  }

  private get stateText(): string {
    // A zip code calls for the short form, "AZ 85001"; without one the state's full name is used,
    // "Arizona". An unknown state leaves the blank before the zip code.
    if (this.zipcode) {
      return `${this.state.postalCode ?? ''} ${this.zipcode}`;
    }
    return this.stateId ? (this.state.name ?? '') : '';
  }

  private get inlineState(): string {
    return this.stateText && `, ${this.stateText}`;
  }

  /** A dash stands for an address of which nothing is known. */
  private joinInline(first: string | undefined, ...parts: (string | null | undefined)[]): string {
    const rest = parts.map((part) => (part ? `, ${part}` : '')).join('');
    // Undefined means never filled, and an empty string means known to be blank, so only the first
    // can lead to the dash, and only when no other part has text.
    return first === undefined && !rest ? '-' : (first ?? '') + rest;
  }
}
