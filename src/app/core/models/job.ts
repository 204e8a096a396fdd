/*
 * Holds one job in the form that screens read, built from a back end record and kept current by
 * later ones. The constructor reads a full record, update() merges a reloaded one, and
 * updateEvents() adds events; both paths end by sorting the events and then marking them. The
 * steps build on each other: the type comes before the items, the length of the time window before
 * the time texts, and jobData before the PIN is put on events. The time texts are stored, while
 * the getters work from the current fields at each read.
 */
import { isToday } from 'date-fns';
import { Address } from './address';
import { formatLong, formatTimeWindow, formatUtc, formatWindowEnd, formatWindowStart, fromNow, readUtc } from './dates';
import { goodsOfSubtype } from './job-goods';
import { JobEvent, timelineEventNames } from './job-event';
import { JobAddonLine, JobItem } from './job-item';
import { lastUpdateSummary } from './job-summary';
import { copyFields, type Json, listOf, unset } from './json';
import type { State } from './state';
import { User } from './user';

export interface JobType {
  value: 'delivery' | 'disposal';
  name: string;
}

export interface JobStatus {
  id: number;
  name: 'draft' | 'unassigned' | 'assigned' | 'live' | 'completed' | 'canceled' | 'expired';
}

export interface JobHelper {
  uuid: string;
  name: string;
}

export interface JobPaymentDetails extends Json {
  jobAddons?: JobAddonLine[];
}

/** How the back end writes "no time chosen". */
const noTime = '0000-00-00 00:00:00';

export class Job {
  /**
   * Null until a record fills it, although the type says string; the id getter therefore tests for
   * it.
   */
  uuid: string = unset;
  /**
   * Decides which fields of its kind are read and how content items are built; update() keeps the
   * type as first read.
   */
  type: JobType | null = null;
  /** The disposal site. */
  waystation: Json | null = null;
  /** Set for a time window of 2 hours; otherwise it has 4. */
  typeHours = false;
  isHazardous = false;
  /** -1 not yet posted for a quote, 0 waiting for the price, 1 price confirmed. */
  isPriceReviewed = -1;
  status: JobStatus | null = null;
  contactless = false;
  /** 0 none, 1 asked for, 2 accepted, 3 rejected. */
  contactlessCloseId = 0;
  contactlessReasons: string[] = [];
  created_at: string | null = null;
  updated_at: string | null = null;
  completed_at: string | null = null;
  cancelled_at: string | null = null;
  helpers: JobHelper[] | null = null;
  review: Json | null = null;
  storeManagement: Json | null = null;
  storeManagementName: string | null = null;
  jobData: Json = {};
  earnings: number | null = null;
  /**
   * The name from the record's own subtype; isNew, isUsed and isWaste go by the subtype in jobData
   * instead.
   */
  subtype = '';
  /** All events, highest id first. */
  jobEventsOld: JobEvent[] = [];
  /** The events that timelines show, newest first. */
  jobEvents: JobEvent[] = [];
  /**
   * The raw time, or null when none was chosen. Both ends of the job get the same value.
   */
  consumerStartpointTimePreference: string | null = null;
  consumerEndpointTimePreference: string | null = null;
  consumerStartpointTimePreferenceFormatted: string | null = null;
  consumerEndpointTimePreferenceFormatted: string | null = null;
  consumerStartpointTimePreferenceFormattedOne: string | null = null;
  consumerEndpointTimePreferenceFormattedOne: string | null = null;
  consumerStartpointTimePreferenceFormattedTWo: string | null = null;
  consumerEndpointTimePreferenceFormattedTwo: string | null = null;
  /** UTC. */
  scheduledTime = '';
  scheduledTimeNotes = '';
  description = '';
  consumer: User | null = null;
  consumerUuid: string | null = null;
  consumerRoleInJob = '';
  promotionReceiptAndBarcode: string[] | null = null;
  completionConfirmationMediaItemPaths: string[] | null = null;
  driver: User | null = null;
  driverUuid: string | null = null;
  adminNotes: string | null = null;
  startpointAddressId: number | null = null;
  startpointAddress: Address | null = null;
  endpointAddressId: number | null = null;
  endpointAddress: Address | null = null;
  mediaItemPaths: string[] = [];
  jobContentItems: JobItem[] = [];
  addons: unknown[] = [];
  paymentDetails?: JobPaymentDetails;
  estimatedJobValue?: number;
  /** Disposals only. */
  disposalMaterialTypes?: Json[];
  materialTypeId?: number;
  materialType?: Json;
  bagCount?: number;
  /** Deliveries only. */
  receiptImagePath?: string | null;
  storeManagementUuid?: string | null;
  storeManagementCustom?: string | null;

  /**
   * Without a record each field keeps its first value, so getters have to cope with those nulls.
   */
  constructor(json?: Json | null) {
    if (json) {
      this.read(json);
    }
  }

  private read(json: Json): void {
    // A key that is present is copied as it is, null included; a missing one leaves the field's
    // first value.
    copyFields(this, json, 'uuid', 'type', 'waystation', 'isHazardous', 'status', 'contactless', 'contactlessCloseId');
    copyFields(this, json, 'created_at', 'updated_at', 'completed_at', 'cancelled_at', 'review', 'earnings');
    copyFields(this, json, 'description', 'consumerUuid', 'consumerRoleInJob', 'driverUuid', 'adminNotes');
    copyFields(this, json, 'promotionReceiptAndBarcode', 'completionConfirmationMediaItemPaths');
    copyFields(this, json, 'startpointAddressId', 'endpointAddressId');
    this.typeHours = Boolean(json['is2HoursRange']);
    // Only null or a missing key becomes -1; with `||` a 0, which has its own meaning, would be
    // lost.
    this.isPriceReviewed = json['isPriceConfirmed'] ?? -1;
    this.helpers = json['helpers'] || null;
    this.storeManagement = json['storeManagement'] || null;
    this.storeManagementName = json['storeManagementName'] || null;
    this.subtype = json['subtype']?.name || '';
    this.estimatedJobValue = json['estimatedJobValue'] || undefined;
    this.mediaItemPaths = json['mediaItemPaths'] ?? [];
    this.consumer = json['consumer'] ? new User(json['consumer']) : null;
    this.driver = json['driver'] ? new User(json['driver']) : null;
    this.startpointAddress = readAddress(json, 'startpoint');
    this.endpointAddress = readAddress(json, 'endpoint');
    // Needs the type copied above, as do the content items in readDetails.
    this.readKindFields(json);
    this.readDetails(json);
    // Must follow readDetails, which fills jobData.
    this.contactlessReasons = this.jobData['contactlessReasons'] || [];

    this.scheduledTime = json['scheduledTime'] || json['scheduledDate'] || '';
    this.scheduledTimeNotes = json['scheduledTimeNotes'] || json['scheduledDateNotes'] || '';
    // Needs typeHours, which sets the length of the window.
    this.setTimePreferences(json['scheduledTime']);

    this.jobEventsOld = listOf(json['jobEvents'], (event) => new JobEvent(event)).sort((a, b) => b.id - a.id);
    // Filtering makes a new array, so sorting it leaves jobEventsOld in id order. The event
    // objects are shared, so marks and PINs set below show in both lists.
    this.jobEvents = this.jobEventsOld.filter((event) => this.isAsseptEven(event));
    this.sortEvents(this.jobEvents);
    // Works by position in the list, so the sorting has to come first.
    this.checkEventResolvation();
    this.providePinForEndpointJobEvents();
  }

  private readKindFields(json: Json): void {
    if (this.type?.value === 'disposal') {
      copyFields(this, json, 'disposalMaterialTypes', 'materialTypeId', 'materialType');
      // Turns text such as "2" into a number and a missing count into 0; for other kinds of job
      // the field stays undefined.
      this.bagCount = Number(json['bagCount'] ?? 0);
    } else if (this.type?.value === 'delivery') {
      copyFields(this, json, 'receiptImagePath', 'storeManagementUuid', 'storeManagementCustom');
    }
  }

  /** What every reload replaces whole. */
  private readDetails(json: Json): void {
    // A missing or null key counts as empty here: after a reload without jobData, pin is null.
    this.jobData = json['jobData'] || {};
    this.addons = json['addons'] || [];
    this.paymentDetails = readPayment(json['paymentDetails']);
    // On a reload the items are built with the type from the first record, since update() doesn't
    // read the type.
    this.jobContentItems = listOf(json['jobContentItems'], (item) => new JobItem(this.type?.value, item));
  }

  private setTimePreferences(time: string | null | undefined): void {
    // The back end's zero date is a non-empty string, so it needs its own test. As null it leads
    // to "Time not specified".
    const start = time && time !== noTime ? time : null;
    const isTwoHours = this.typeHours;
    this.consumerStartpointTimePreference = this.consumerEndpointTimePreference = start;
    this.consumerStartpointTimePreferenceFormatted = formatTimeWindow(start, isTwoHours);
    this.consumerStartpointTimePreferenceFormattedOne = formatWindowStart(start);
    this.consumerStartpointTimePreferenceFormattedTWo = formatWindowEnd(start, isTwoHours);
    // Both ends share one window, so the texts are made once and handed on.
    this.consumerEndpointTimePreferenceFormatted = this.consumerStartpointTimePreferenceFormatted;
    this.consumerEndpointTimePreferenceFormattedOne = this.consumerStartpointTimePreferenceFormattedOne;
    this.consumerEndpointTimePreferenceFormattedTwo = this.consumerStartpointTimePreferenceFormattedTWo;
  }

  get waystationName(): string {
    return this.waystation?.['name'] ?? '';
  }

  get jobIsToday(): boolean {
    const time = readUtc(this.scheduledTime);
    // Without a readable time the answer is false; isToday compares with the current day in the
    // device's time zone.
    return time !== null && isToday(time);
  }

  /** Null without a scheduled time, like the day below. */
  get jobDeliveryWeekDay(): string | null {
    return formatUtc(this.scheduledTime, 'EEEE');
  }

  get jobDeliveryMonthDay(): string | null {
    // The no-break space keeps month and day on one line.
    return formatUtc(this.scheduledTime, 'MMM\u00a0d');
  }

  /** The short number that screens show after "#". */
  get id(): string {
    // For example, "abcdef-1" gives "ABCDEF".
    return this.uuid?.slice(0, 6).toUpperCase() ?? '';
  }

  get scheduledLocalTimeMoment(): Date | null {
    return readUtc(this.scheduledTime);
  }

  get consumerTimePreference(): string | null {
    // Disposals go by the pick-up time, all others, including jobs without a type, by the drop-off
    // time.
    return this.type?.value === 'disposal'
      ? this.consumerStartpointTimePreference
      : this.consumerEndpointTimePreference;
  }

  get scheduledTimeFormatted(): string {
    return formatUtc(this.scheduledTime, 'yyyy-MM-dd h:mm a') ?? 'No scheduled time';
  }

  get consumerName(): string {
    const contact = this.jobData['contact'];
    // `||` lets an empty name fall through to the next source, and trim makes a name of mere
    // spaces count as empty.
    return (
      contact?.startpoint?.name || contact?.endpoint?.name || this.consumer?.displayName.trim() || 'Anonymous User'
    );
  }

  get hasAddons(): boolean {
    return Boolean(this.addons?.length || this.paymentDetails?.jobAddons?.length);
  }

  hasAddon(name: string): boolean {
    // A filled addons list decides alone; the add-ons in the payment details are searched only
    // when it is empty.
    if (this.addons?.length) {
      return this.addons.includes(name);
    }
    return Boolean(this.paymentDetails?.jobAddons?.some((line) => line.name === name));
  }

  get shortSummary(): string {
    return `${this.consumer?.name ?? this.type?.value ?? ''}, ${this.consumerBriefLocation}`;
  }

  /** The text of the job's last step; null when that step has none. */
  get lastUpdateSummary(): string | null {
    return lastUpdateSummary(this);
  }

  get consumerBriefLocation(): string {
    // The pick-up address goes first, then the drop-off, then the consumer's first stored address.
    const address = this.startpointAddress ?? this.endpointAddress ?? this.consumer?.addresses[0];
    return address ? `${address.city ?? ''}, ${address.state.postalCode ?? ''}` : 'Unknown location';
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

  get lat(): number | null | undefined {
    // The map position is that of the pick-up; undefined as long as there is no such address.
    return this.startpointAddress?.latitude;
  }

  get lng(): number | null | undefined {
    return this.startpointAddress?.longitude;
  }

  get latLng(): { lat?: number | null; lng?: number | null } {
    return { lat: this.lat, lng: this.lng };
  }

  get state(): State | undefined {
    return this.startpointAddress?.state;
  }

  get hasExpired(): boolean {
    return this.status?.name === 'expired';
  }

  /** The consumer's PIN that closes the job. */
  get pin(): string | number | null {
    // Zero and empty text count as no PIN, so providePinForEndpointJobEvents then writes nothing.
    return this.jobData['pin'] || null;
  }

  get isNew(): boolean {
    // Read from jobData at each call, so the answer follows a reload.
    return goodsOfSubtype(this.jobData['subtype']).kind === 'new';
  }

  get isUsed(): boolean {
    return goodsOfSubtype(this.jobData['subtype']).kind === 'used';
  }

  get isWaste(): boolean {
    return !!goodsOfSubtype(this.jobData['subtype']).isWaste;
  }

  isAsseptEven(event: JobEvent): boolean {
    // Applied by the constructor alone; updateEvents lets other names in.
    return timelineEventNames.includes(event.name);
  }

  /** Newest first; events of the same second by their id. */
  sortEvents(list: JobEvent[]): void {
    // An event without a time counts as 0 and sinks to the end of the list.
    const time = (event: JobEvent) => event.createdAtMoment?.getTime() ?? 0;
    // The id decides when the time difference is 0: events 3 and 4 of the same second come out as
    // 4, 3.
    list.sort((a, b) => time(b) - time(a) || b.id - a.id);
  }

  /** Adds the events that the job doesn't have yet, those of other names too. */
  updateEvents(list: Json[]): void {
    const known = new Set(this.jobEvents.map((event) => event.id));
    // Number() lets an incoming id "4" match a known 4. A known event is skipped, so its object
    // stays and changes to it in the reload are not taken.
    const added = list.filter((event) => !known.has(Number(event['id']))).map((event) => new JobEvent(event));
    // This is a new array: whoever holds the former list doesn't see the added events.
    this.jobEvents = [...added, ...this.jobEvents];
    this.sortEvents(this.jobEvents);
    // All events are marked again, because each added one can shift positions or become the newest
    // step.
    this.checkEventResolvation();
    this.providePinForEndpointJobEvents();
  }

  checkEventResolvation(): void {
    // Both searches expect newest first. In [message, driverAssigned, jobPosted] the newest step
    // is at 1, so only jobPosted is resolved; with no step the result is -1 and all are.
    const current = this.jobEvents.findIndex((event) => event.type === 'normal');
    const reschedule = this.jobEvents.findIndex((event) => ['jobRescheduled', 'driverUpdatedEta'].includes(event.name));
    this.jobEvents.forEach((event, index) => {
      event.resolved = index > current;
      // A reschedule counts only as the newest of both kinds: with an arrival time at 0 and a
      // reschedule at 1, the reschedule is invalid. Events of other names are valid.
      event.valid = event.name !== 'jobRescheduled' || index === reschedule;
    });
  }

  providePinForEndpointJobEvents(): void {
    // Runs after each change of the list, so a newly added arrival gets the PIN too; writing it
    // again does no harm.
    if (this.pin) {
      for (const event of this.jobEvents.filter(({ name }) => name === 'driverArrivedAtEndpoint')) {
        event.payload['pin'] = this.pin;
      }
    }
  }

  /** Merges a reloaded job detail into this job. */
  update(json?: Json | null): void {
    if (!json) {
      return;
    }
    // For these fields an empty, zero or null value in the reload means no news: earnings of 0
    // leave an earlier 25 in place.
    const changing: (keyof Job)[] = [
      'completed_at',
      'consumerRoleInJob',
      'description',
      'earnings',
      'estimatedJobValue',
      'receiptImagePath',
      'scheduledTime',
      'scheduledTimeNotes',
      'contactlessCloseId',
      'updated_at',
      'uuid',
    ];
    copyFields(this, json, ...changing.filter((key) => json[key]));
    // The texts were derived from the old time and stored, so a new time has to rebuild them.
    if (json['scheduledTime']) {
      this.setTimePreferences(this.scheduledTime);
    }
    // Kept out of the list above because here null is taken over; only a missing key leaves the
    // status.
    copyFields(this, json, 'status');
    // Must precede updateEvents, which puts the PIN from the new jobData on the events.
    this.readDetails(json);
    this.updateParties(json);
    // Without a list the known events stay, and nothing is marked again.
    if (Array.isArray(json['jobEvents'])) {
      this.updateEvents(json['jobEvents']);
    }
    // An empty list clears the photos, whereas null or a missing key keeps them.
    this.mediaItemPaths = json['mediaItemPaths'] ?? this.mediaItemPaths;
  }

  private updateParties(json: Json): void {
    // Unlike the driver, the consumer is not removed by null.
    if (json['consumer']) {
      this.consumer = new User(json['consumer']);
    }
    // Null takes the driver off the job; a record without the key says nothing about it.
    if (json['driver'] !== undefined) {
      this.driver = json['driver'] ? new User(json['driver']) : null;
      // The record's own driverUuid wins over that of the driver object; when both are missing it
      // becomes null.
      this.driverUuid = json['driverUuid'] ?? this.driver?.uuid ?? null;
    }
    for (const key of ['startpointAddress', 'endpointAddress'] as const) {
      const updated = json[key]?.updated_at;
      // An address is rebuilt only when its stamp is present and differs, so an unchanged one
      // remains the same object. Null doesn't remove an address.
      if (updated && updated !== this[key]?.updated_at) {
        this[key] = new Address(json[key]);
      }
    }
  }
}

function readAddress(json: Json, end: 'startpoint' | 'endpoint'): Address | null {
  // Records spell the key in two ways, such as startpointAddress and startpoint_address; the first
  // wins when both are filled.
  const address: Json | null | undefined = json[`${end}Address`] || json[`${end}_address`];
  return address ? new Address(address) : null;
}

function readPayment(json: Json | null | undefined): JobPaymentDetails | undefined {
  // A missing list stays undefined instead of becoming an empty one.
  const jobAddons = json?.['jobAddons'] && listOf(json['jobAddons'], (line) => new JobAddonLine(line));
  // Spreads into a new object, so the built lines replace the raw ones without changing the
  // incoming record.
  return json ? { ...json, jobAddons } : undefined;
}
