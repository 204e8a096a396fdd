/*
 * Builds a typed driver profile out of a JSON record, together with its bank accounts, vehicles,
 * addresses, licenses and registration steps. The profile's constructor reads the JSON once and
 * hands nested records to their own classes, while licenses, reviews and trailer ids stay the
 * plain values that came in. Flags that pass through `Boolean` read as false when missing. The
 * getters work from the vehicle list on each read, so a later change to that list shows at once.
 */
import { Address } from './address';
import { copyFields, type Json, listOf } from './json';
import { Vehicle } from './vehicle';

export class BankAccount {
  uuid?: string | null;
  routingNumber?: string | null;
  accountNumber?: string | null;
  accountType?: string | null;

  /**
   * Without JSON the fields stay undefined; with it a missing or empty value becomes null, so ""
   * and an absent number look the same afterwards.
   */
  constructor(json?: Json | null) {
    if (json) {
      this.uuid = json['uuid'] || null;
      this.routingNumber = json['routingNumber'] || null;
      this.accountNumber = json['accountNumber'] || null;
      this.accountType = json['accountType'] || null;
    }
  }
}

/** Which steps of the driver's registration are done. */
export class RegistrationProcess {
  hasAddress?: boolean;
  hasBackgroundCheck?: boolean;
  hasCheckrSuccess?: boolean;
  hasBank?: boolean;
  hasInformation?: boolean;
  hasTrailer?: boolean;
  hasVehicle?: boolean;
  processComplete?: boolean;

  /**
   * With JSON a step that is missing or null becomes false; without it the flags stay undefined,
   * which is falsy too.
   */
  constructor(json?: Json | null) {
    if (json) {
      this.hasAddress = json['hasAddress'] || false;
      this.hasBackgroundCheck = json['hasBackgroundCheck'] || false;
      this.hasCheckrSuccess = json['hasCheckrSuccess'] || false;
      this.hasBank = json['hasBank'] || false;
      this.hasInformation = json['hasInformation'] || false;
      this.hasTrailer = json['hasTrailer'] || false;
      this.hasVehicle = json['hasVehicle'] || false;
      this.processComplete = json['processComplete'] || false;
    }
  }
}

export interface DriverLicense {
  type: 'normal' | 'commercial';
  isCurrent: boolean;
  updated_at: string;
  number: string;
  stateId: number;
  class: string;
  /** "YYYY-MM-DD" */
  expiryDate: string;
  licenseImages: string[];
}

/** What the profile still lacks: a code from 10000 to 10004 and its message. */
export interface ProfileCompletionCode {
  id: number;
  name: string;
}

export class DriverProfile {
  /** The consent texts ticked in this run of the app; never read from outside. */
  turnTimestamps = {
    welcome: false,
    summary_of_rights: false,
    disclosure: false,
    summary_of_state_rights: false,
    authorization_of_background_investigation: false,
  };
  bankAccounts: BankAccount[];
  vehicles: Vehicle[];
  checkrId?: string | null;
  driverConsentSign?: string | null;
  created_at?: string;
  updated_at?: string;
  zipcode?: string | null;
  ssn?: string | null;
  ein?: string | null;
  dob?: string | null;
  hasAcceptedTerms: boolean;
  hasConsentSign: boolean;
  hasDui: boolean;
  hasTrailer: boolean;
  hasTrailerHitch: boolean;
  hasRacks: boolean;
  /** Support has validated the profile, and the app has told the driver so. */
  validationForSupportDone: boolean;
  validationForSupportSentToApp: boolean;
  hasMilitaryId: string | number | boolean;
  hasMilitaryIdImages: string[];
  isVerified?: boolean;
  /** Works the retail routes. */
  isPylo?: boolean;
  rating?: number | null;
  /** 0 while changed screening terms wait to be accepted. */
  turnAcceptedTerms?: number | null;
  isNotCompleatedProfile?: string[] | null;
  isNotCompleatedProfileCodes?: ProfileCompletionCode[] | null;
  reviews?: Json[];
  userUuid?: string;
  trailerIds?: number[];
  licenses: DriverLicense[];
  addresses: Address[];
  registrationProcess?: RegistrationProcess;

  constructor(json: Json) {
    copyFields(this, json, 'checkrId', 'driverConsentSign', 'created_at', 'updated_at', 'zipcode', 'ssn', 'ein', 'dob');
    copyFields(this, json, 'isVerified', 'isPylo', 'rating', 'turnAcceptedTerms');
    copyFields(this, json, 'isNotCompleatedProfile', 'isNotCompleatedProfileCodes');
    this.bankAccounts = listOf(json['bankAccounts'], (account) => new BankAccount(account));
    this.vehicles = listOf(json['vehicles'], (vehicle) => new Vehicle(vehicle));
    this.addresses = listOf(json['addresses'], (address) => new Address(address));
    // The very array that came in, not a copy, so a change made here shows in the JSON as well.
    this.licenses = json['licenses'] || [];
    this.hasAcceptedTerms = Boolean(json['hasAcceptedTerms']);
    this.hasConsentSign = Boolean(json['hasConsentSign']);
    this.hasDui = Boolean(json['hasDui']);
    this.hasTrailer = Boolean(json['hasTrailer']);
    this.hasTrailerHitch = Boolean(json['hasTrailerHitch']);
    this.hasRacks = Boolean(json['hasRacks']);
    this.validationForSupportDone = Boolean(json['validationForSupportDone']);
    this.validationForSupportSentToApp = Boolean(json['validationForSupportSentToApp']);
    // Keeps a text or number as it was sent, so test it for truth and don't compare it with true;
    // 0, "" and null become false.
    this.hasMilitaryId = json['hasMilitaryId'] || false;
    this.hasMilitaryIdImages = json['hasMilitaryIdImages'] || [];
    // Unlike the lists above, this field and the next two stay undefined when absent, so readers
    // have to check before they loop.
    this.reviews = json['reviews'] || undefined;
    this.userUuid = json['userUuid'] || undefined;
    this.trailerIds = json['trailerIds'] || undefined;
    // Undefined tells that no process was sent, which differs from a process whose steps are all
    // false.
    this.registrationProcess = json['registrationProcess']
      ? new RegistrationProcess(json['registrationProcess'])
      : undefined;
  }

  /** The vehicle in use: the last active one, else the first. */
  get vehicle(): Vehicle | null {
    // With A active, B active and C inactive this picks B; with none active it picks A, and an
    // empty list gives null.
    return this.vehicles.findLast((vehicle) => vehicle.isActive) ?? this.vehicles[0] ?? null;
  }

  /**
   * The same choice as `vehicle`, so it can be a later entry than the first of the list.
   */
  get vehicleFirst(): Vehicle | null {
    return this.vehicle;
  }

  /**
   * Null both when there is no vehicle and when the chosen one has no plate.
   */
  get licensePlateNumber(): string | null {
    return this.vehicle?.licensePlateNumber ?? null;
  }
}
