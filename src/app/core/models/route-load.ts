/*
 * Turns the JSON of a delivery route into typed records: a load holds its driver, its stock and
 * its stops, and a stop may hold an address, an order or a stock of its own. Reading starts at
 * `RouteLoad.of` and goes down through the static `of_` methods, whose names end in the field that
 * they convert. The getters derive texts and flags from the fields on demand, so they follow later
 * changes.
 */
import { format } from 'date-fns';
import { readDay } from './dates';
import { type Json, listOf, unset } from './json';
import { MappedModel } from './mapped-model';
import { RouteAddress } from './route-address';
import { RouteStock } from './route-stock';

export class RouteCustomer extends MappedModel {
  firstName: string | null = null;
  middleName: string | null = null;
  lastName: string | null = null;

  /**
   * Leaves the middle name out. Missing parts are dropped before joining, so "Bo" alone gives "Bo"
   * without a trailing space, and no names at all give an empty text.
   */
  get fullName(): string {
    return [this.firstName, this.lastName].filter(Boolean).join(' ');
  }
}

export class RouteDriver extends MappedModel {
  id: number = unset;
  uuid: string | null = null;
  firstName: string | null = null;
  middleName: string | null = null;
  lastName: string | null = null;
}

export class RouteOrder extends MappedModel {
  id: number = unset;
  customerId: number | null = null;
  address: RouteAddress | null = null;
  addressId: number | null = null;
  barcode: string | null = null;
  trackingNumber: string | null = null;
  merchantOrderId: string | number | null = null;
  packageId: number | null = null;
  integrator: string | null = null;
  shippingMethod: string | null = null;
  status: string | null = null;
  statusId: number | null = null;
  stockId: number | null = null;
  stopTime: number | null = null;
  distance: number | null = null;
  duration: number | null = null;
  notDeliveredAttempts: number | null = null;
  recipientEmail: string | null = null;
  recipientFirstName: string | null = null;
  recipientLastName: string | null = null;
  recipientPhone: string | null = null;
  /**
   * Text only: an object under this key, such as `{ id: 1 }`, ends as null, which the test of the
   * route records expects.
   */
  customerNewAddress: string | null = null;
  customerNewAddressId: number | null = null;
  customerNewAddressPlaceId: string | null = null;
  customerPreferredTime: string | null = null;
  pro_user: RouteCustomer | null = null;
  returnToStock: boolean | null = null;
  willcall: boolean | null = null;
  created_at: string | null = null;
  updated_at: string | null = null;

  static of_address(json: Json): RouteAddress {
    return RouteAddress.of(json);
  }

  static of_pro_user(json: Json): RouteCustomer {
    return RouteCustomer.of(json);
  }
}

/** A stop of a load: at a customer's with an order, or at a stock. */
export class RouteWayPoint extends MappedModel {
  id: number = unset;
  proLoadId: number | null = null;
  priority: number | null = null;
  /** One of `stopStatus`. */
  statusId: number = unset;
  status: string | null = null;
  skipped: boolean | null = null;
  address: RouteAddress | null = null;
  addressId: number | null = null;
  orderId: number | null = null;
  quilletOrderId: number | null = null;
  quillet_order: RouteOrder | null = null;
  stock: RouteStock | null = null;
  stockId: number | null = null;
  stockStopTypeId: number | null = null;
  created_at: string | null = null;
  updated_at: string | null = null;

  static of_address(json: Json): RouteAddress {
    return RouteAddress.of(json);
  }

  static of_quillet_order(json: Json): RouteOrder {
    return RouteOrder.of(json);
  }

  static of_stock(json: Json): RouteStock {
    return RouteStock.of(json);
  }

  /** Its order goes back to the stock. */
  get isReturnWp(): boolean {
    // Either flag is enough. A stop without an order, or with both flags null, gives false, as
    // `!!` turns null and undefined into a real boolean.
    return !!(this.quillet_order?.willcall || this.quillet_order?.returnToStock);
  }
}

/** One day's route from a stock through its stops. */
export class RouteLoad extends MappedModel {
  id: number = unset;
  /** One of `loadStatus`. */
  statusId: number = unset;
  statusText: string | null = null;
  /** "YYYY-MM-DD" */
  deliveryDate: string | null = null;
  deliveryStartTime: string | null = null;
  isActive: boolean | null = null;
  proMoveTypeId: number | null = null;
  vehicleId: number | null = null;
  quilletDriverId: number | null = null;
  quillet_driver: RouteDriver | null = null;
  stock: RouteStock | null = null;
  /** Null until they have been loaded. */
  way_points: RouteWayPoint[] | null = null;
  /**
   * A field of its own, not derived from `way_points`: `update_way_points` leaves it as it was.
   */
  way_points_count: number | null = null;
  created_at: string | null = null;
  updated_at: string | null = null;

  static of_quillet_driver(json: Json): RouteDriver {
    return RouteDriver.of(json);
  }

  static of_stock(json: Json): RouteStock {
    return RouteStock.of(json);
  }

  /**
   * Converts the whole list, where the other converters here take a single record. It serves both
   * the first reading of a load and `update_way_points`, so stops are built the same way in both
   * cases.
   */
  static of_way_points(list: unknown): RouteWayPoint[] {
    return listOf(list, (point) => RouteWayPoint.of(point));
  }

  /**
   * "2026-01-05" becomes "01/05/2026". When `readDay` finds no day the text is empty, and `format`
   * is not called.
   */
  get deliveryDateToString(): string {
    const day = readDay(this.deliveryDate);
    return day ? format(day, 'MM/dd/yyyy') : '';
  }

  /**
   * Takes raw JSON, not finished stops. The old list is replaced as a whole by newly built
   * objects, so a stop that a caller took from the old list no longer belongs to the load.
   */
  update_way_points(list: Json[]): void {
    this.way_points = RouteLoad.of_way_points(list);
  }
}
