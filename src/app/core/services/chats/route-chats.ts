/*
 * Sorts the retail-route driver's chats into those with support and those with the customer of a
 * given stop, and tells whether the driver wrote a message.
 */
import type { RouteWayPoint } from '../../models';
import type { PyloChat, PyloChatMessage } from './messages.service';

/** Only such a stop has somebody to write to. */
export function isCustomerStop(stop: RouteWayPoint | null | undefined): stop is RouteWayPoint {
  return !!stop?.quillet_order && !stop.stock;
}

export function supportChats(chats: readonly PyloChat[]): PyloChat[] {
  return chats.filter(({ type }) => type === 'support-driver');
}

export function customerChats(chats: readonly PyloChat[], stop: RouteWayPoint | null | undefined): PyloChat[] {
  if (!isCustomerStop(stop)) return [];
  // Ids are compared as text, so 7 matches "7"; a chat without an order never matches.
  return chats.filter(({ type, order }) => type === 'customer-driver' && order && `${order.id}` === `${stop.orderId}`);
}

export function isFromDriver({ sender }: Pick<PyloChatMessage, 'sender'>): boolean {
  return sender?.position === 'driver';
}
