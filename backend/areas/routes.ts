/*
 * Answers a route driver's calls for loads, stops, scans and chats out of the world's state. Calls
 * for one load find it through `loadOf`, which sees just the loads of the signed-in driver.
 * Changes are made to the stored objects in place, and then a frame that names the load is
 * scheduled. Loads and chats are answered as copies without `driverUuid`. The chat helpers are
 * shared with the control calls, which can write to a driver in the same way.
 */
import type { FastifyInstance } from 'fastify';
import { bagStatus, isOpen, loadStatus, stopStatus } from '../../src/app/core/models/route-status.ts';
import { utc } from '../clock.ts';
import type { Backend, Call } from '../http.ts';
import { number, refuse, routes, text, whole } from '../http.ts';
import type { RouteBag, RouteChat, RouteLoad, RouteMessage, RouteOrder, User, World } from '../state.ts';
import { nextId } from '../state.ts';

/**
 * Serves both as the list sent with a load's detail and as the lookup for a stop's new status: an
 * id that isn't here leaves the status as it was.
 */
const stopStatuses = [
  { id: stopStatus.waiting, name: 'Waiting' },
  { id: stopStatus.delivering, name: 'Delivering' },
  { id: stopStatus.missed, name: 'Missed' },
  { id: stopStatus.done, name: 'Done' },
];
/**
 * The ids follow the order and start at 1, so 'Non Deliver' is 1 and 'Refused' is 4.
 */
const missedReasons = ['Non Deliver', 'No Adult Present', 'No Such Person', 'Refused'].map((name, index) => ({
  id: index + 1,
  name,
}));
const newsTime = 100;
const answerTime = 3000;

/** The retail-route edition: loads, their stops and scans, and the route chat. */
export function retailRoutes(app: FastifyInstance, backend: Backend): void {
  const route = routes(app, backend, '/api/route/auth-driver/');
  const announce = (driver: User, load: RouteLoad) =>
    backend.later(newsTime, () => backend.stream.push(driver.channelId, { type: 16200, payload: { loadId: load.id } }));

  route.get('pro-client/loads', ({ world, user }) =>
    whole({
      // The list comes without the stops; they belong to one load's detail.
      data: loadsOf(world.loads, user).map(({ way_points, driverUuid: _driver, ...load }) => ({
        ...load,
        way_points_count: way_points.length,
      })),
    }),
  );
  route.get('pro-client/loads/:id', (call) =>
    whole({ data: detailOf(loadOf(call)), wayPointStatuses: stopStatuses, missedReasons }),
  );
  route.put('pro-client/loads/:id', (call) => {
    const load = loadOf(call);
    const statusId = number(call.body['statusId']);
    // With `??` an empty text stays a reason; a missing one becomes null, which the check below
    // refuses while stops are open.
    const stopReason = call.body['stopReason'] ?? null;
    // A missing status and 0 are refused too. The status the load already has is accepted, so a
    // repeated call goes through.
    if (!statusId || statusId < load.statusId) refuse(422, 'A load can not go back to an earlier state.');
    const hasOpenStops = load.way_points.some(isOpen);
    // The summary page closes a load with an empty text.
    if (statusId >= loadStatus.closed && hasOpenStops && stopReason === null)
      refuse(422, 'A load with open stops can only be closed with a reason.');
    // The text is derived from the id in the same step, so the two can't drift apart.
    Object.assign(load, { statusId, statusText: loadStatusText(statusId), stopReason, updated_at: utc() });
    announce(call.user, load);
  });

  route.put('pro-client/loads/:id/way-point/:stop', (call) => {
    const load = loadOf(call);
    const stop = load.way_points.find((one) => one.id === number(call.params['stop']));
    if (!stop) refuse(404, 'There is no such stop.');
    if (!isOpen(load)) refuse(422, 'This load is closed.');
    const { skipped, statusId } = call.body;
    // Set on each call, so leaving `skipped` out clears it.
    stop.skipped = !!skipped;
    const status = stopStatuses.find((one) => one.id === number(statusId));
    if (status) Object.assign(stop, { statusId: status.id, status: status.name, updated_at: utc() });
    if (status?.id === stopStatus.missed && stop.quillet_order) stop.quillet_order.notDeliveredAttempts++;
    announce(call.user, load);
    return detailOf(load);
  });

  route.post('pro-client/loads/:id/check-bag', (call) => {
    const load = loadOf(call);
    const bag = bagsOf(load).find((one) => bagBarcode(one) === call.body['barcode']);
    if (bag) {
      Object.assign(bag, scannedBag);
      announce(call.user, load);
    }
    return scanned(!!bag);
  });
  route.post('pro-client/loads/:id/check-order', (call) => {
    const code = text(call.body['barcode']);
    // An empty code matches nothing, even an order whose own barcode is empty. Unlike a bag, an
    // order keeps no trace of its scan.
    return scanned(loadOf(call).way_points.some((stop) => !!code && stop.quillet_order?.barcode === code));
  });

  chats(backend, route);
}

export const scannedBag = { statusId: bagStatus.scanned, status: 'Scanned' };

/**
 * Works by ranges, not by single ids: from `closed` up it is 'Closed', above `waiting` it is 'On
 * the way', and `waiting` or lower is 'Ready for pick-up'.
 */
export const loadStatusText = (statusId: number): string =>
  statusId >= loadStatus.closed ? 'Closed' : statusId > loadStatus.waiting ? 'On the way' : 'Ready for pick-up';

export const bagsOf = (load: RouteLoad): RouteBag[] => load.way_points.flatMap((stop) => stop.stock?.bags ?? []);

/** What the bag's label says; answers show only its end. */
export const bagBarcode = (bag: RouteBag): string => `BAG0000${bag.barcode6Last}`;

const detailOf = ({ driverUuid: _driver, ...load }: RouteLoad) => ({
  ...load,
  way_points_count: load.way_points.length,
});

const scanned = (isKnown: boolean) =>
  whole(isKnown ? { status: 'ok' } : { status: 'error', message: 'This package is not part of your load.' });

const loadsOf = (loads: RouteLoad[], user: User) => loads.filter((load) => load.driverUuid === user.uuid);

/**
 * Another driver's load gets the same 404 as one that doesn't exist.
 */
const loadOf = ({ world, user, params }: Call): RouteLoad =>
  loadsOf(world.loads, user).find((load) => load.id === number(params['id'])) ?? refuse(404, 'There is no such load.');

function chats(backend: Backend, route: ReturnType<typeof routes>): void {
  const own = ({ world, user }: Call) => world.routeChats.filter((chat) => chat.driverUuid === user.uuid);

  route.get('chats', (call) => own(call).map(({ driverUuid: _driver, ...chat }) => chat));

  route.post('chats', (call) => {
    const { world, user, body } = call;
    if (!text(body['message']).trim()) refuse(422, 'The message is empty.');
    // A `receiverId` of -1 stands for support and needs no order. With another value, `orderId`
    // must name an order in the driver's own loads, or the call ends with 422 before a chat is
    // made.
    const order = number(body['receiverId']) === -1 ? null : orderOf(call);
    const chat = routeChat(world, user, order);
    const { firstName, lastName, profileImage } = user;
    const driver = { position: 'driver', firstName, lastName, profileImagePath: profileImage };
    chat.messages.push(routeMessage(text(body['message']), driver));
    backend.later(answerTime, () => {
      for (const one of chat.messages) if (one.sender.position === 'driver') one.isRead = true;
      writeToDriver(backend, user, order, 'Thank you, I got your message.');
    });
  });

  route.post('chats/:id/mark-as-read', (call) => {
    const chat = own(call).find((one) => one.id === number(call.params['id'])) ?? refuse(404, 'There is no such chat.');
    // The driver's own messages are left alone; those turn read when the other side answers.
    for (const message of chat.messages) if (message.sender.position !== 'driver') message.isRead = true;
  });
}

function orderOf({ world, user, body }: Call): RouteOrder {
  const orders = loadsOf(world.loads, user).flatMap((load) => load.way_points.map((stop) => stop.quillet_order));
  return (
    orders.find((one) => one?.id === number(body['orderId'])) ?? refuse(422, 'A message to a customer needs the order.')
  );
}

/** The driver's chat with the order's customer, without an order that with support; made when it is first needed. */
export function routeChat(world: World, driver: User, order: RouteOrder | null): RouteChat {
  // For support both sides are undefined: a stored `order: null` gives `one.order?.id` undefined,
  // and so does the null passed in. That way the support chat is found again and not made anew.
  const found = world.routeChats.find((one) => one.driverUuid === driver.uuid && one.order?.id === order?.id);
  if (found) return found;
  const type = order ? 'customer-driver' : 'support-driver';
  const chat: RouteChat = {
    id: nextId(world),
    driverUuid: driver.uuid,
    type,
    order: order && { id: order.id },
    messages: [],
  };
  world.routeChats.push(chat);
  return chat;
}

/** The order's customer, without an order support. */
export function senderOf(order: RouteOrder | null): RouteMessage['sender'] {
  if (!order) return { position: 'support', firstName: 'Vendaro', lastName: 'Support', profileImagePath: '' };
  // The remainder picks one of eight pictures, 0 to 7: customer 13 gets face-5.png, and customer
  // 21 gets the same one.
  return {
    position: 'customer',
    firstName: text(order['recipientFirstName']),
    lastName: text(order['recipientLastName']),
    profileImagePath: `/media/get/face-${order.customerId % 8}.png`,
  };
}

export function writeToDriver(backend: Backend, driver: User, order: RouteOrder | null, message: string): void {
  // The message is stored before the frame goes out with the chat's id, so a phone that fetches
  // its chats on the frame finds the message there.
  const [chat, sender] = [routeChat(backend.world, driver, order), senderOf(order)];
  chat.messages.push(routeMessage(message, sender));
  backend.stream.push(driver.channelId, { type: 16100, payload: { chatId: chat.id, message, sender } });
}

export function routeMessage(message: string, sender: RouteMessage['sender'], at = utc()): RouteMessage {
  return { message, sender, isRead: false, created_at: at, updated_at: at };
}
