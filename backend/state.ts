import { createHash, randomBytes, randomUUID, scryptSync } from 'node:crypto';

/** Everything the back end knows. It lives in memory and is seeded anew at each start and reset. */
export interface World {
  name: string;
  seeds: Seed[];
  /** the file of `worlds/` that is being seeded */
  seedingGroup: string;
  users: User[];
  sessions: Session[];
  /** how long new access tokens live */
  tokenSeconds: number;
  smsCodes: Map<string, string>;
  devices: Device[];
  jobs: Job[];
  messages: Message[];
  charges: Charge[];
  /** for tests: pays twice what is asked for twice, and tells whoever acts nothing but the answer */
  isStrict: boolean;
  media: Map<string, Picture>;
  loads: RouteLoad[];
  routeChats: RouteChat[];
  /** seconds: how long support and the background check take, null for only by hand; handedIn: who has sent the screening form */
  review: { seconds: number | null; waits: Set<string>; handedIn: Set<string> };
  lastId: number;
}

export function newWorld(name: string): World {
  return {
    name,
    seeds: [],
    seedingGroup: '',
    users: [],
    sessions: [],
    tokenSeconds: 3600,
    smsCodes: new Map(),
    devices: [],
    jobs: [],
    messages: [],
    charges: [],
    isStrict: false,
    media: new Map(),
    loads: [],
    routeChats: [],
    review: { seconds: 8, waits: new Set(), handedIn: new Set() },
    // Above all that seeds have.
    lastId: 1_000_000_000,
  };
}

/** A seeded person, job or load, and what it is there to show. */
export interface Seed {
  kind: 'person' | 'job' | 'load';
  name: string;
  group: string;
  shows: string;
  /** its uuid, or a load's id */
  key: string;
  inReadme?: boolean;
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
  /** the newest first */
  payouts: Payout[];
  /** of jobs that were paid out before */
  lateTips: number;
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

export interface Payout {
  amount: number;
  status: 'Processing' | 'Paid';
  updated_at: string;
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
  /** -1 no quote asked for, 0 waiting for it, 1 priced */
  isPriceConfirmed: number;
  consumerUuid: string;
  driverUuid: string | null;
  /** a second driver who lends a hand: reads the job and chats, but does none of its steps */
  helperUuid: string | null;
  /** who may get a seeded offer; null for a job that was posted in the app, which goes to all */
  offeredTo: string[] | null;
  rejectedBy: string[];
  pin: number;
  events: JobEvent[];
  items: JobItem[];
  addons: JobAddonLine[];
  cost: number;
  coupon: { code: string; discountType: string; discountAmount: number } | null;
  isPaid: boolean;
  /** how far the driver's earnings are on their way to him */
  paidStatus: 'Pending' | Payout['status'];
  tips: number;
  review: { rating: number | null; body: string } | null;
  contactlessCloseId: number;
  startpointAddress: Address;
  endpointAddress: Address | null;
  created_at: string;
  updated_at: string;
  completed_at: string | null;
  cancelled_at: string | null;
  scheduledTime: string;
  is2HoursRange: boolean;
  /** disposal site of a disposal job */
  waystation: { uuid: string; name: string } | null;
  /** photos that prove the delivery */
  proofs: string[];
  /** what the consumer sent and the back end only hands back: description, notes, store, receipt and so on */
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
  isCollected: boolean;
  isRejected: boolean;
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

/** A payment that went through. */
export interface Charge {
  jobUuid: string;
  purpose: 'job' | 'addons' | 'tip';
  amount: number;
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

/** A day's route of a retail-route driver; its records go out as they are, under the route API's own keys. */
export interface RouteLoad {
  id: number;
  driverUuid: string;
  statusId: number;
  way_points: RouteWayPoint[];
  [key: string]: unknown;
}

export interface RouteWayPoint {
  id: number;
  statusId: number;
  status: string;
  skipped: boolean;
  stock: (Record<string, unknown> & { bags: RouteBag[] }) | null;
  quillet_order: RouteOrder | null;
  [key: string]: unknown;
}

export interface RouteBag {
  id: number;
  statusId: number;
  barcode4Last: string;
  barcode6Last: string;
  [key: string]: unknown;
}

export interface RouteOrder {
  id: number;
  customerId: number;
  barcode: string;
  notDeliveredAttempts: number;
  [key: string]: unknown;
}

export interface RouteChat {
  id: number;
  driverUuid: string;
  type: 'support-driver' | 'customer-driver';
  order: { id: number } | null;
  messages: RouteMessage[];
}

export interface RouteMessage {
  message: string;
  isRead: boolean;
  created_at: string;
  updated_at: string;
  sender: { position: string; firstName: string; lastName: string; profileImagePath: string };
}

/** The same word gives the same uuid after every reset, so open pages and tests can go on naming it. */
export function seededUuid(word: string): string {
  const hex = createHash('sha256').update(word).digest('hex');
  return `${hex.slice(0, 8)}-${hex.slice(8, 12)}-4${hex.slice(13, 16)}-a${hex.slice(17, 20)}-${hex.slice(20, 32)}`;
}

/** A whole number from 0 to just under `below`, the same for the same word. */
export const seededNumber = (word: string, below: number): number =>
  createHash('sha256').update(word).digest().readUInt32BE() % below;

export const seedNumber = (kind: Seed['kind'], name: string): number =>
  100_000 + seededNumber(`${kind} ${name}`, 900_000);

export const jobUuid = (name: string): string => seededUuid(`job ${name}`);
export const personUuid = (name: string): string => seededUuid(name);
export const loadId = (name: string): number => seedNumber('load', name);

const salt = randomBytes(16);

/** Good for one run only, since the salt is new each time. */
export const hashed = (password: string): string => scryptSync(password, salt, 32, { cost: 1024 }).toString('hex');

export const newUuid = (): string => randomUUID();

export function nextId(world: World): number {
  return ++world.lastId;
}

export function userByUuid(world: World, uuid: string | null): User | undefined {
  return world.users.find((user) => user.uuid === uuid);
}
