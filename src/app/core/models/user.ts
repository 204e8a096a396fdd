/*
 * Builds a user from back-end or stored JSON and answers questions about names, gender, age,
 * addresses and the driver profile. The constructor settles the identity and the name first and
 * then lets `read` fill in the rest, ending with the default address moved to the front. The
 * getters compute from the fields and are not written by `JSON.stringify`, so a stored user holds
 * plain fields from which the constructor can rebuild it.
 */
import { Address } from './address';
import { formatLong, fromNow, readUtc } from './dates';
import { DriverProfile, type ProfileCompletionCode } from './driver-profile';
import { copyFields, type Json, listOf, numberOrNull, valueOrDefault } from './json';
import { State } from './state';

export interface UserRole {
  name: string;
}

export interface UserSettings {
  newsletters?: boolean;
  jobStatusUpdatesViaSMS?: boolean;
  jobStatusUpdatesViaEmail?: boolean;
  onlyShowNameToAssignedDrivers?: boolean;
  onlyShowImageToAssignedDrivers?: boolean;
  disclosePhoneNumber?: boolean;
}

/** The signed-in user, and also the consumer and the driver of a job or of one of its events. */
export class User {
  uuid: string;
  /** The user's channel on the socket. */
  channelId: string | null;
  firstName: string | null;
  middleName: string | null;
  lastName: string | null;
  name: string;
  email = '';
  emailVerified = false;
  gender = '';
  dob = '';
  created_at = '';
  driver?: DriverProfile;
  profileImage = '';
  profileImagePath = '';
  profileImageMediaItemId: string | number = '';
  roleIds?: number[];
  roles: UserRole[] = [];
  phone = '';
  landline = '';
  defaultAddressId: number | null = null;
  shippingAddressId: number | null = null;
  /** As the back end sends it, not an `Address`. */
  shippingAddress: Json | null = null;
  /** The default address comes first. */
  addresses: Address[] = [];
  settings: UserSettings | null = null;
  timezone: string | null = null;
  isEmailVerified = false;
  isAccerpNewTermsDriver = false;

  /**
   * Also works without JSON: the fields then keep their starting values and the user gets the
   * fixed fallback name.
   */
  constructor(json?: Json | null) {
    this.uuid = valueOrDefault(json, 'uuid');
    this.channelId = valueOrDefault(json, 'channelId');
    this.firstName = valueOrDefault(json, 'firstName');
    this.middleName = valueOrDefault(json, 'middleName');
    this.lastName = valueOrDefault(json, 'lastName', '');
    const name: unknown = json?.['name'];
    // `displayName` reads the first and last name, so both have to be set before this line. A last
    // name alone is not enough: without a usable `name` and a first name, the fixed text is used.
    this.name = name && typeof name === 'string' ? name : this.firstName ? this.displayName : 'Vendaro User';
    if (json) {
      this.read(json);
    }
  }

  private read(json: Json): void {
    copyFields(this, json, 'email', 'gender', 'dob', 'created_at', 'phone', 'landline');
    // Never null, because `hasRole` searches the list without a check.
    this.roles = json['roles'] || [];
    copyFields(this, json, 'profileImage', 'profileImagePath', 'profileImageMediaItemId');
    copyFields(this, json, 'shippingAddress', 'settings', 'timezone');
    this.emailVerified = Boolean(json['emailVerified']);
    this.isEmailVerified = Boolean(json['isEmailVerified']);
    this.isAccerpNewTermsDriver = Boolean(json['isAccerpNewTermsDriver']);
    this.driver = json['driver'] ? new DriverProfile(json['driver']) : undefined;
    this.roleIds = json['roleIds'] || undefined;
    // Made a number here because the addresses are compared with it by `===`, where "7" would not
    // match 7. It also has to be set before `reorderAddresses` runs.
    this.defaultAddressId = numberOrNull(json['defaultAddressId']);
    this.shippingAddressId = numberOrNull(json['shippingAddressId']);
    this.addresses = listOf(json['addresses'], (address) => new Address(address));
    // The single default address is used only when the list is empty. No id is taken from it, so
    // `defaultAddressId` may stay null and `defaultAddress` then answers the first entry.
    if (!this.addresses.length && json['defaultAddress']) {
      this.addresses = [new Address(json['defaultAddress'])];
    }
    this.reorderAddresses();
  }

  /** Every user is a consumer. */
  hasRole(name: string): boolean {
    return name === 'consumer' || this.roles.some((role) => role.name === name);
  }

  /**
   * With default id 7, the ids 5, 7 become 7, 5; an id that fits no address, or none at all,
   * leaves the list alone. A new array is assigned instead of sorting in place. Further entries
   * with the id of the default address are dropped. Call it again after changing the id or the
   * list if the order matters.
   */
  reorderAddresses(): void {
    const first = this.defaultAddressId && this.addresses.find((address) => address.id === this.defaultAddressId);
    if (first) {
      this.addresses = [first, ...this.addresses.filter((address) => address.id !== first.id)];
    }
  }

  get honorific(): 'Mr.' | 'Ms.' | null {
    return this.byGender('Mr.', 'Ms.', null);
  }

  get pronoun(): string {
    return this.byGender('he', 'she', 'they');
  }

  get pronounPossessiveCase(): string {
    return this.byGender('his', 'her', 'their');
  }

  get pronounObjectiveCase(): string {
    return this.byGender('him', 'her', 'them');
  }

  /**
   * The space stays even when a part is missing, so "Bo" without a last name gives "Bo ".
   */
  get displayName(): string {
    return `${this.firstName ?? ''} ${this.lastName ?? ''}`;
  }

  /** Whole years; null when the day of birth is not known. */
  get age(): number | null {
    // The time lived is read as a date counted from 1970, whose year less 1970 is the age. From
    // 2000-06-15 to 2020-06-14 are 7304 days, which lands on 1989-12-31 and gives 19; one day
    // later gives 20. `Math.abs` prevents negative results for a birth in the future.
    const born = readUtc(this.dob);
    return born && Math.abs(new Date(Date.now() - born.getTime()).getUTCFullYear() - 1970);
  }

  get createdAtMoment(): Date | null {
    return readUtc(this.created_at);
  }

  get createdAtFromNow(): string | null {
    return fromNow(this.created_at);
  }

  get createdAtFormatted(): string | null {
    return formatLong(this.created_at);
  }

  /** Nothing when the id of the default address fits none of the user's addresses. */
  get defaultAddress(): Address | null | undefined {
    if (!this.addresses.length) {
      return null;
    }
    // Searches by id instead of trusting the order, so it is right even before `reorderAddresses`
    // has run.
    return this.defaultAddressId
      ? this.addresses.find((address) => address.id === this.defaultAddressId)
      : this.addresses[0];
  }

  get zipcode(): string {
    return this.defaultAddress?.zipcode ?? '';
  }

  /**
   * Answers an empty `State` rather than nothing, so callers can read its fields without a check;
   * `stateId` is then undefined.
   */
  get state(): State {
    return this.defaultAddress?.state ?? new State();
  }

  get stateId(): number | undefined {
    return this.state.id;
  }

  /**
   * An empty list becomes null, so a caller can test the result itself for whether anything is
   * missing.
   */
  get isNotCompleatedProfile(): string[] | null {
    const messages = this.driver?.isNotCompleatedProfile;
    return messages?.length ? messages : null;
  }

  get isNotCompleatedProfileCodes(): ProfileCompletionCode[] | null {
    const codes = this.driver?.isNotCompleatedProfileCodes;
    return codes?.length ? codes : null;
  }

  /**
   * Matches the exact words "male" and "female". Anything else, the empty starting value included,
   * takes the third choice.
   */
  private byGender<T>(male: T, female: T, other: T): T {
    return this.gender === 'male' ? male : this.gender === 'female' ? female : other;
  }
}
