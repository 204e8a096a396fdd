import { format, isValid, parse } from 'date-fns';
import { type Json, listOf } from './json';
import { MappedModel } from './mapped-model';
import { RouteAddress } from './route-address';

function clockTime(text: string | null): string {
  const time = parse(text || '', 'HH:mm:ss', new Date());
  return isValid(time) ? format(time, 'p') : '##:##';
}

export class StockBag extends MappedModel {
  barcode4Last: string | null = null;
  barcode6Last: string | null = null;
  id: number | null = null;
  ordersCount: number | null = null;
  status: string | null = null;
  /** Below 50 the bag still has to be scanned. */
  statusId: number | null = null;
  stockId: number | null = null;
}

export class StockOpeningHours extends MappedModel {
  created_at: string | null = null;
  day: number | null = null;
  endTime: string | null = null;
  exceptionDate: string | null = null;
  exceptionName: string | null = null;
  id: number | null = null;
  isAnnualReoccuringException: boolean | null = null;
  isException: boolean | null = null;
  startTime: string | null = null;
  stockId: number | null = null;
  updated_at: string | null = null;

  getWorkingHoursToString(): string {
    return `${clockTime(this.startTime)}-${clockTime(this.endTime)}`;
  }

  getWorkingOpeningAtToString(): string {
    return clockTime(this.startTime);
  }

  getWorkingClosingAtToString(): string {
    return clockTime(this.endTime);
  }
}

export class RouteStock extends MappedModel {
  address: RouteAddress | null = null;
  addressId: number | null = null;
  categoryId: number | null = null;
  id: number | null = null;
  isActive: boolean | null = null;
  isVirtual = false;
  name: string | null = null;
  bags: StockBag[] = [];
  opening_hours: StockOpeningHours[] = [];

  static of_address = (json: Json) => RouteAddress.of(json);
  static of_bags = (list: unknown) => listOf(list, (json) => StockBag.of(json));
  static of_opening_hours = (list: unknown) => listOf(list, (json) => StockOpeningHours.of(json));
}
