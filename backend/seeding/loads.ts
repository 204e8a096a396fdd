/*
 * Builds a demo driver's route: a load with a stock of bags, a first stop at that stock, and one
 * stop with its own order for each entry in `stops`. `addLoad` lists the seed, then makes the
 * stock, the orders and the stops, which draw their ids from `nextId` in that sequence, so
 * reordering these steps changes the ids. The status of the load decides whether bags are scanned
 * and stops done. The driver must have been seeded before.
 */
import { bagStatus, loadStatus, orderStatus, stopStatus } from '../../src/app/core/models/route-status.ts';
import { loadStatusText, routeChat, routeMessage, scannedBag, senderOf } from '../areas/routes.ts';
import { dateIn, hour, now, utc } from '../clock.ts';
import type { RouteLoad, RouteOrder, RouteWayPoint, User, World } from '../state.ts';
import { loadId, nextId } from '../state.ts';
import { addressFor } from './addresses.ts';
import { beginSeed, personNamed } from './names.ts';

const customers = [
  ['Mia', 'Stone'],
  ['Omar', 'Haddad'],
  ['Lucy', 'Grant'],
  ['Peter', 'Novak'],
  ['Ana', 'Silva'],
  ['Noah', 'Fischer'],
  ['Grace', 'Okafor'],
] as const;

/** An unread message from support, or from the order's customer. */
export function addRouteMessage(world: World, driver: User, message: string, order: RouteOrder | null = null): void {
  // The same `order` picks the chat and the sender, so the two agree. The message is dated an hour
  // back.
  routeChat(world, driver, order).messages.push(routeMessage(message, senderOf(order), utc(now() - hour)));
}

/**
 * `isDone` wins over `missed` in the stop's status, but the order still records the failed
 * attempts. `skipped` is kept apart from the status.
 */
export interface SeededStop {
  isDone?: boolean;
  skipped?: boolean;
  /** how often the delivery has failed */
  missed?: number;
  /** the address's second line */
  lineTwo?: string;
  /**
   * Laid over the defaults in `orderOf`, so only the differences need to be given.
   */
  order?: { willcall?: boolean; returnToStock?: boolean; statusId?: number };
}

export const plainStops = (count: number): SeededStop[] => Array.from({ length: count }, () => ({}));

export interface SeededLoad {
  driver: string;
  statusId?: number;
  /** days from the phones' today */
  inDays?: number;
  /** those after the stock stop */
  stops?: SeededStop[];
  /** the bags are scanned, though the load isn't picked up yet */
  isPacked?: boolean;
}

/** A load with a stock stop and one stop for each order. */
export function addLoad(world: World, name: string, shows: string, seeded: SeededLoad): RouteLoad {
  const { statusId = loadStatus.waiting, inDays = 0, stops: given = plainStops(5), isPacked = false } = seeded;
  const id = loadId(name);
  // Has to come before the first `nextId`, which would otherwise count on in the ids of the
  // previous seed. The load's own id comes from its name instead.
  beginSeed(world, { kind: 'load', name, shows, key: String(id) });
  const driver = personNamed(world, seeded.driver);
  const times = { created_at: utc(), updated_at: utc() };
  const stock = stockOf(world, times);
  if (isPacked) stock.name = 'Saguaro Market, already scanned';
  // A status greater than `waiting` means that the stock has been picked up, so this relies on the
  // numeric order of the statuses. The fields are copied onto each bag, which leaves `scannedBag`
  // itself untouched.
  if (isPacked || statusId > loadStatus.waiting) for (const bag of stock.bags) Object.assign(bag, scannedBag);
  // A closed load makes each stop done, whatever its own state says. `fields` comes last, so that
  // it can replace the nulls that a kind of stop doesn't need.
  const stop = (fields: Partial<RouteWayPoint>, priority: number, state: SeededStop): RouteWayPoint => ({
    id: nextId(world),
    proLoadId: id,
    priority,
    ...statusOf(statusId === loadStatus.closed ? { isDone: true } : state),
    skipped: !!state.skipped,
    address: null,
    orderId: null,
    quilletOrderId: null,
    quillet_order: null,
    stock: null,
    stockId: null,
    ...times,
    ...fields,
  });
  // Priorities start at 1 because the stock stop has 0: five plain stops get 1 to 5, and the load
  // has six way points.
  const stops = given.map((state, index) => {
    const order = orderOf(world, name, index, state, times);
    const { address } = order;
    return stop({ address, orderId: order.id, quilletOrderId: order.id, quillet_order: order }, index + 1, state);
  });
  // The stop and the load hold the same `stock` object, so a bag changed through one is changed in
  // the other.
  const atStock = { address: stock.address, stock, stockId: stock.id, stockStopTypeId: 1 };
  const load = {
    id,
    driverUuid: driver.uuid,
    statusId,
    statusText: loadStatusText(statusId),
    deliveryDate: dateIn(inDays),
    deliveryStartTime: '09:00:00',
    isActive: true,
    proMoveTypeId: 1,
    vehicleId: 1,
    quilletDriverId: 1,
    quillet_driver: {
      id: 1,
      uuid: driver.uuid,
      firstName: driver.firstName,
      middleName: null,
      lastName: driver.lastName,
    },
    stock,
    way_points: [stop(atStock, 0, { isDone: statusId > loadStatus.waiting }), ...stops],
    ...times,
  };
  world.loads.push(load);
  return load;
}

function statusOf({ isDone, missed }: SeededStop) {
  if (isDone) return { statusId: stopStatus.done, status: 'Done' };
  return missed
    ? { statusId: stopStatus.missed, status: 'Missed' }
    : { statusId: stopStatus.waiting, status: 'Waiting' };
}

function stockOf(world: World, times: object) {
  const id = nextId(world);
  // The fixed word gives each load's stock the same house, though with an address id of its own.
  const address = addressFor(world, 'Saguaro Market', { name: 'Saguaro Market' });
  return {
    id,
    name: 'Saguaro Market, dock 4',
    address,
    addressId: address.id,
    categoryId: 1,
    isActive: true,
    isVirtual: false,
    // The first and the last end in the same four characters.
    bags: ['104512', '104513', '274512'].map((last, index) => ({
      id: nextId(world),
      stockId: id,
      statusId: bagStatus.waiting,
      status: 'Waiting',
      barcode4Last: last.slice(-4),
      barcode6Last: last,
      ordersCount: index + 2,
    })),
    opening_hours: [1, 2, 3, 4, 5, 6, 7].map((day) => ({
      id: nextId(world),
      stockId: id,
      day,
      startTime: '08:00:00',
      endTime: '20:00:00',
      isException: false,
      ...times,
    })),
  };
}

function orderOf(world: World, load: string, index: number, stop: SeededStop, times: object): RouteOrder {
  // Names start again after the seventh, while phone and barcode go on counting: index 0 and index
  // 7 are both Mia Stone, with phones ending in 0200 and 0207. Loads repeat these values, as they
  // depend on the index alone.
  const [firstName, lastName] = customers[index % customers.length]!;
  const address = { ...addressFor(world, `stop ${index} of ${load}`), lineTwo: stop.lineTwo ?? null };
  return {
    id: nextId(world),
    customerId: 500 + index,
    address,
    addressId: address.id,
    barcode: `VND0000${880_100 + index}`,
    trackingNumber: `TRK-${7100 + index}`,
    merchantOrderId: `M-${300 + index}`,
    packageId: index + 1,
    integrator: 'Saguaro Market',
    shippingMethod: 'same day',
    status: 'On the way',
    statusId: orderStatus.onTheWay,
    notDeliveredAttempts: stop.missed ?? 0,
    recipientFirstName: firstName,
    recipientLastName: lastName,
    recipientEmail: `${firstName.toLowerCase()}@example.com`,
    recipientPhone: `602555${String(200 + index).padStart(4, '0')}`,
    pro_user: { firstName, middleName: null, lastName },
    returnToStock: false,
    willcall: false,
    ...stop.order,
    ...times,
  };
}
