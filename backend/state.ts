import { createHash, randomBytes, randomUUID, scryptSync } from 'node:crypto';

/** Everything the back end knows. It lives in memory and is seeded anew at each start and reset. */
export interface World {
  name: string;
  /** accounts to sign in with, and what each of them shows */
  accounts: { email: string; shows: string }[];
  users: User[];
  sessions: Session[];
  /** how long new access tokens live */
  tokenSeconds: number;
  smsCodes: Map<string, string>;
  devices: Device[];
  jobs: Job[];
  messages: Message[];
  media: Map<string, Picture>;
  loads: RouteLoad[];
  routeChats: RouteChat[];
  lastId: number;
}

export function newWorld(name: string): World {
  return {
    name,
    accounts: [],
    users: [],
    sessions: [],
    tokenSeconds: 3600,
    smsCodes: new Map(),
    devices: [],
    jobs: [],
    messages: [],
    media: new Map(),
    loads: [],
    routeChats: [],
    lastId: 1000,
  };
}

export interface Session {
  accessToken: string;
  refreshToken: string;
  userUuid: string;
  expiresAt: number;
}

export interface Device {
  userUuid: string;
  hardwareUuid: string;
  uuid: string;
  [key: string]: unknown;
}

export interface Picture {
  type: string;
  bytes: Buffer;
}

export interface State {
  id: number;
  name: string;
  postalCode: string;
  countryId: number;
  isActive: boolean;
  capital: string;
  defaultCity: string;
  defaultLat?: number;
  defaultLng?: number;
}

export interface Address {
  id: number;
  name: string;
  lineOne: string;
  lineTwo: string;
  businessName: string;
  additionalInfoByVendaro: string;
  city: string;
  stateId: number | null;
  countryId: number | null;
  zipcode: string;
  zip4: string;
  latitude: number | null;
  longitude: number | null;
  googlePlaceId: string;
  apartment: string | null;
  suite: string | null;
  floor: string | null;
  gateCode: string | null;
  buildingBlock: string | null;
  /** 0 yes, 1 no, 2 other */
  elevator: number | null;
  flightOfStairs: number | string | null;
  managementName: string | null;
  managementPhone: string | null;
  billingAddress: boolean;
  mailingAddress: boolean;
  netspendAddress: boolean;
  created_at: string;
  updated_at: string;
}

export interface User {
  uuid: string;
  channelId: string;
  /** never the password itself: see `hashed` */
  password: string;
  firstName: string;
  middleName: string | null;
  lastName: string;
  email: string;
  emailVerified: boolean;
  phone: string;
  landline: string | null;
  gender: string;
  dob: string;
  profileImage: string;
  timezone: string;
  addresses: Address[];
  defaultAddressId: number | null;
  shippingAddressId: number | null;
  settings: Record<string, unknown>;
  isAccerpNewTermsDriver: boolean;
  cards: Card[];
  driver?: Driver;
  created_at: string;
  updated_at: string;
}

export interface Card {
  id: string;
  cardNumber: string;
  expiryDate: string;
  isExpired: boolean;
  brand: string;
}

export interface Driver {
  checkrId: string | null;
  driverConsentSign: string | null;
  driverConsentSignName: string | null;
  registrationSign: string | null;
  zipcode: string;
  ssn: string | null;
  ein: string | null;
  dob: string | null;
  hasAcceptedTerms: boolean;
  hasDui: boolean;
  hasMilitaryId: boolean | string;
  hasMilitaryIdImages: string[];
  licenses: License[];
  bankAccounts: { uuid: string; routingNumber: string; accountNumber: string; accountType: string }[];
  vehicles: Vehicle[];
  validationForSupportDone: boolean;
  validationForSupportSentToApp: boolean;
  isVerified: boolean;
  isPylo: boolean;
  rating: number | null;
  reviews: { rating: number | null; body: string; created_at: string }[];
  /** 0 while the changed screening terms wait for the driver */
  turnAcceptedTerms: number | null;
  workHours: { day: number; startTime: string; endTime: string }[];
  location: { latitude: number; longitude: number; at: string } | null;
  created_at: string;
  updated_at: string;
  [key: string]: unknown;
}

export interface License {
  type: string;
  isCurrent: boolean;
  number: string;
  stateId: number | null;
  class: string;
  expiryDate: string;
  licenseImages: string[];
  updated_at: string;
}

export interface Vehicle {
  uuid: string;
  userUuid: string;
  isActive: boolean;
  name: string;
  modelName: string | null;
  vehicleModelId: number | null;
  vehicleTypeId: number | null;
  vehicleType: { id: number; name: string } | null;
  brand: { id: number; name: string } | null;
  vehicleModel: Record<string, unknown> | null;
  vehicleImages: string[];
  mediaItemIds: string[];
  hasRacks: boolean;
  hasTrailer: boolean;
  hasTrailerHitch: boolean;
  trailers: Record<string, unknown>[];
  maxWeight: number | null;
  capacityLength: number | null;
  capacityWidth: number | null;
  capacityHeight: number | null;
  licensePlateNumber: string | null;
  licensePlateExpiryDate: string | null;
  licensePlateNumberImage: string | null;
  insuranceProvider: string | null;
  insurancePolicyNumber: string | null;
  insuranceExpiryDate: string | null;
  insuranceImagePath: string | null;
  registrationVin: string | null;
  registrationStateId: number | null;
  registrationName: string | null;
  registrationImage: string | null;
  registrationExpiryDate: string | null;
}

export const jobStatuses = {
  draft: 1,
  unassigned: 2,
  assigned: 3,
  live: 4,
  completed: 5,
  canceled: 6,
  expired: 7,
} as const;
export type JobStatus = keyof typeof jobStatuses;

export interface Job {
  uuid: string;
  type: 'delivery' | 'disposal';
  subtype: string;
  status: JobStatus;
  /** -1 not yet posted for a quote, 0 waiting for the price, 1 confirmed */
  isPriceConfirmed: number;
  consumerUuid: string;
  driverUuid: string | null;
  rejectedBy: string[];
  pin: number;
  events: JobEvent[];
  items: JobItem[];
  addons: JobAddonLine[];
  cost: number;
  coupon: { code: string; discountType: string; discountAmount: number } | null;
  isPaid: boolean;
  tips: number;
  review: { rating: number | null; body: string } | null;
  contactlessCloseId: number;
  startpointAddress: Address;
  endpointAddress: Address | null;
  created_at: string;
  updated_at: string;
  completed_at: string | null;
  cancelled_at: string | null;
  /** what the consumer sent and the back end only keeps: description, scheduledTime, photos, store and so on */
  details: Record<string, unknown>;
}

export interface JobEvent {
  id: number;
  name: string;
  created_at: string;
  payload: Record<string, unknown>;
}

export interface JobItem {
  id: number;
  name: string | null;
  type: 'item' | 'bag';
  quantity: number;
  isCollected: boolean;
  isRejected: boolean;
  isRejectedReason: string;
  [key: string]: unknown;
}

export interface JobAddonLine {
  id: number;
  jobAddonId: number;
  name: string;
  type: string;
  quantity: number;
  price: number;
  total: number;
  isPaid: boolean;
  rejectedByConsumer: boolean;
  afterPayment: boolean;
}

export interface Message {
  id: number;
  jobUuid: string;
  chatId: number;
  body: string;
  isRead: boolean;
  senderUuid: string;
  receiverUuid: string;
  created_at: string;
  updated_at: string;
}

export interface RouteLoad {
  id: number;
  driverUuid: string;
  statusId: number;
  [key: string]: unknown;
}

export interface RouteChat {
  id: number;
  driverUuid: string;
  type: 'support-driver' | 'customer-driver';
  orderId: number | null;
  messages: Record<string, unknown>[];
}

/** The same word gives the same uuid after every reset, so open pages and tests can go on naming it. */
export function seededUuid(word: string): string {
  const hex = createHash('sha256').update(word).digest('hex');
  return `${hex.slice(0, 8)}-${hex.slice(8, 12)}-4${hex.slice(13, 16)}-a${hex.slice(17, 20)}-${hex.slice(20, 32)}`;
}

const salt = randomBytes(16);

/** Good for one run only, since the salt is new each time. */
export const hashed = (password: string): string => scryptSync(password, salt, 32, { cost: 1024 }).toString('hex');

export const newUuid = (): string => randomUUID();

export function nextId(world: World): number {
  return ++world.lastId;
}

/** UTC time in the form of the API: "YYYY-MM-DD HH:mm:ss". */
export function utc(at: Date | number = Date.now()): string {
  return new Date(at).toISOString().slice(0, 19).replace('T', ' ');
}

export const day = 24 * 3_600_000;

export function dateIn(days: number): string {
  return utc(Date.now() + days * day).slice(0, 10);
}

export function newAddress(id: number, given: Partial<Address>): Address {
  const now = utc();
  return {
    id,
    name: '',
    lineOne: '',
    lineTwo: '',
    businessName: '',
    additionalInfoByVendaro: '',
    city: '',
    stateId: null,
    countryId: 1,
    zipcode: '',
    zip4: '',
    latitude: null,
    longitude: null,
    googlePlaceId: '',
    apartment: null,
    suite: null,
    floor: null,
    gateCode: null,
    buildingBlock: null,
    elevator: null,
    flightOfStairs: null,
    managementName: null,
    managementPhone: null,
    billingAddress: false,
    mailingAddress: false,
    netspendAddress: false,
    created_at: now,
    updated_at: now,
    ...given,
  };
}

export const defaultSettings = {
  jobStatusUpdatesViaSMS: true,
  jobStatusUpdatesViaEmail: true,
  onlyShowNameToAssignedDrivers: false,
  onlyShowImageToAssignedDrivers: false,
  disclosePhoneNumber: false,
  newsletters: true,
};

export function newUser(given: Partial<User>): User {
  const now = utc();
  const uuid = given.uuid ?? newUuid();
  return {
    uuid,
    channelId: newUuid().replaceAll('-', ''),
    password: '',
    firstName: '',
    middleName: null,
    lastName: '',
    email: '',
    emailVerified: false,
    phone: '',
    landline: null,
    gender: 'other',
    dob: '',
    profileImage: '',
    timezone: 'America/Phoenix',
    addresses: [],
    defaultAddressId: null,
    shippingAddressId: null,
    settings: { ...defaultSettings },
    isAccerpNewTermsDriver: false,
    cards: [],
    created_at: now,
    updated_at: now,
    ...given,
  };
}

export function newDriver(given: Partial<Driver>): Driver {
  const now = utc();
  return {
    checkrId: null,
    driverConsentSign: null,
    driverConsentSignName: null,
    registrationSign: null,
    zipcode: '',
    ssn: null,
    ein: null,
    dob: null,
    hasAcceptedTerms: false,
    hasDui: false,
    hasMilitaryId: false,
    hasMilitaryIdImages: [],
    licenses: [],
    bankAccounts: [],
    vehicles: [],
    validationForSupportDone: false,
    validationForSupportSentToApp: false,
    isVerified: false,
    isPylo: false,
    rating: null,
    reviews: [],
    turnAcceptedTerms: null,
    workHours: [],
    location: null,
    created_at: now,
    updated_at: now,
    ...given,
  };
}

export function newVehicle(given: Partial<Vehicle>): Vehicle {
  return {
    uuid: newUuid(),
    userUuid: '',
    isActive: false,
    name: 'New Vehicle',
    modelName: null,
    vehicleModelId: null,
    vehicleTypeId: null,
    vehicleType: null,
    brand: null,
    vehicleModel: null,
    vehicleImages: [],
    mediaItemIds: [],
    hasRacks: false,
    hasTrailer: false,
    hasTrailerHitch: false,
    trailers: [],
    maxWeight: null,
    capacityLength: null,
    capacityWidth: null,
    capacityHeight: null,
    licensePlateNumber: null,
    licensePlateExpiryDate: null,
    licensePlateNumberImage: null,
    insuranceProvider: null,
    insurancePolicyNumber: null,
    insuranceExpiryDate: null,
    insuranceImagePath: null,
    registrationVin: null,
    registrationStateId: null,
    registrationName: null,
    registrationImage: null,
    registrationExpiryDate: null,
    ...given,
  };
}

export function userByUuid(world: World, uuid: string | null): User | undefined {
  return world.users.find((user) => user.uuid === uuid);
}
