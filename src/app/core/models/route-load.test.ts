/*
 * Checks how route records are read from JSON and how their dates, hours and addresses are written
 * as text. One test reads a whole load with its stock, stops and order; the table then runs
 * several addresses through three getters.
 */
import { RouteAddress } from './route-address';
import { RouteLoad, RouteWayPoint } from './route-load';
import { StockOpeningHours } from './route-stock';

describe('route records', () => {
  it('take declared keys only, and nested ones through their converters', () => {
    const load = RouteLoad.of({
      id: 1,
      deliveryDate: '2026-01-05',
      stock: { name: 'East', bags: [], opening_hours: [{ startTime: '08:00:00', endTime: null }], isVirtual: null },
      quillet_driver: null,
      way_points: [
        { id: 10, quillet_order: { customerNewAddress: { id: 1 }, pro_user: { firstName: 'Bo' } } },
        { id: 11 },
      ],
      constructor: 'x',
      unknown: 'x',
    });
    expect(load).toMatchObject({ id: 1, quillet_driver: null, deliveryDateToString: '01/05/2026' });
    expect(load).not.toHaveProperty('unknown');
    // The null sent for `isVirtual` is expected to end as false, the field's starting value.
    expect(load.stock).toMatchObject({ name: 'East', bags: [], isVirtual: false });
    expect(load.stock?.opening_hours[0].getWorkingHoursToString()).toBe('8:00 AM-##:##');
    expect(load.way_points?.[1]).toBeInstanceOf(RouteWayPoint);
    // An object sent for `customerNewAddress`, a text field, has to come out as null.
    expect(load.way_points?.[0].quillet_order).toMatchObject({
      customerNewAddress: null,
      pro_user: { firstName: 'Bo' },
    });
    expect(new StockOpeningHours().getWorkingOpeningAtToString()).toBe('##:##');
    expect(RouteLoad.of({ id: 2 }).way_points).toBeNull();
  });

  // Each row holds the JSON and then the expected `asInline`, `asInline2` and
  // `getAsForDriverLine4`. The state id comes both as text and as a number, and without a zip code
  // the state is left out.
  it.each([
    [
      { lineOne: '1 A St', city: 'Mesa', stateId: '4', zipcode: '85' },
      '1 A St, Mesa, AZ 85',
      'Mesa, AZ 85',
      'Mesa,  85 ',
    ],
    [{ lineOne: '1 A St', city: 'Mesa', zipcode: '85' }, '1 A St, Mesa, 85', 'Mesa, 85', 'Mesa,  85 '],
    [{ city: 'Mesa', stateId: 4 }, 'Mesa', 'Mesa', 'Mesa, '],
    [{}, '-', '', null],
  ])('write the address %j', (json, inline, second, driverLine) => {
    const address = RouteAddress.of(json);
    expect([address.asInline, address.asInline2, address.getAsForDriverLine4]).toEqual([inline, second, driverLine]);
  });
});
