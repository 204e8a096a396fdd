/*
 * Describes a stock from which routes start, with its address, its bags and its opening hours.
 * `RouteStock` converts the nested JSON through its static `of_` methods, and the hours turn their
 * stored times into 12-hour text through `timeOfDay`.
 */
import { format, isValid, parseISO } from 'date-fns';
import { type Json, listOf, unset } from './json';
import { MappedModel } from './mapped-model';
import { RouteAddress } from './route-address';

/**
 * The date is only a carrier that lets the time be parsed. Parsing and formatting both use local
 * time, so the zone does not shift the hour: "08:00:00" gives "8:00 AM". A null makes the text
 * "2000-01-01Tnull", which is invalid; the check has to come first because `format` throws on an
 * invalid date.
 */
function timeOfDay(text: string | null): string {
  const time = parseISO(`2000-01-01T${text}`);
  return isValid(time) ? format(time, 'h:mm a') : '##:##';
}

export class StockBag extends MappedModel {
  id: number = unset;
  barcode4Last: string | null = null;
  barcode6Last: string | null = null;
  ordersCount: number | null = null;
  status: string | null = null;
  /** Below `bagStatus.scanned` the bag still has to be scanned. */
  statusId: number = unset;
  stockId: number | null = null;
}

export class StockOpeningHours extends MappedModel {
  id: number = unset;
  stockId: number | null = null;
  day: number | null = null;
  /** "HH:mm:ss" */
  startTime: string | null = null;
  endTime: string | null = null;
  isException: boolean | null = null;
  exceptionDate: string | null = null;
  exceptionName: string | null = null;
  isAnnualReoccuringException: boolean | null = null;
  created_at: string | null = null;
  updated_at: string | null = null;

  /**
   * Each end is written on its own, so a missing closing time still shows the opening: "8:00
   * AM-##:##".
   */
  getWorkingHoursToString(): string {
    return `${timeOfDay(this.startTime)}-${timeOfDay(this.endTime)}`;
  }

  getWorkingOpeningAtToString(): string {
    return timeOfDay(this.startTime);
  }

  getWorkingClosingAtToString(): string {
    return timeOfDay(this.endTime);
  }
}

export class RouteStock extends MappedModel {
  id: number = unset;
  name: string | null = null;
  address: RouteAddress | null = null;
  addressId: number | null = null;
  categoryId: number | null = null;
  isActive: boolean | null = null;
  isVirtual = false;
  /**
   * Both lists start empty rather than null, so they can be looped over without a check.
   */
  bags: StockBag[] = [];
  opening_hours: StockOpeningHours[] = [];

  static of_address(json: Json): RouteAddress {
    return RouteAddress.of(json);
  }

  static of_bags(list: unknown): StockBag[] {
    return listOf(list, (bag) => StockBag.of(bag));
  }

  static of_opening_hours(list: unknown): StockOpeningHours[] {
    return listOf(list, (hours) => StockOpeningHours.of(hours));
  }
}
