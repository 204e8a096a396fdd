// Approved drivers whose vehicles are out of the ordinary.
import { dateIn } from '../clock.ts';
import { addPerson } from '../seeding/people.ts';
import { nextId, type World } from '../state.ts';

export function people(world: World): void {
  // The date counts from the clock, so the insurance has run out yesterday on whatever day the
  // world is seeded.
  addPerson(
    world,
    'expired',
    'driver whose insurance ran out yesterday, without a mailing address: the hub with CONFIRM',
    {
      firstName: 'Edna',
      lastName: 'Quist',
      driver: {},
      vehicle: { insuranceExpiryDate: dateIn(-1) },
      shippingAddressId: null,
    },
  );

  // Spread into both the vehicle and its model below, so that name, brand and measures agree in
  // the two places.
  const own = {
    name: 'Flatbed 74',
    brand: { id: 2, name: 'Ironwood' },
    vehicleTypeId: 1,
    maxWeight: 2200,
    capacityLength: 9,
    capacityWidth: 6.5,
    capacityHeight: 1.5,
  };
  // The split Monday is two entries with the same day, so code that reads workHours can't assume
  // one entry for each day.
  const { driver } = addPerson(
    world,
    'unlisted',
    'driver with an unlisted model, a trailer no longer offered and a split Monday',
    {
      firstName: 'Uri',
      lastName: 'Castellanos',
      gender: 'male',
      driver: {
        workHours: [
          { day: 1, startTime: '07:00:00', endTime: '11:00:00' },
          { day: 1, startTime: '14:00:00', endTime: '18:00:00' },
          { day: 3, startTime: '08:00:00', endTime: '18:00:00' },
        ],
      },
      vehicle: {
        ...own,
        modelName: own.name,
        hasTrailer: true,
        trailers: [
          { id: 9, name: 'Horse trailer', maxWeight: 5000, hasCovering: true, width: 6, length: 10, height: 7 },
        ],
      },
    },
  );
  const id = nextId(world);
  // The model needs an id of its own, drawn once the person exists, and the same id goes into both
  // fields. Object.assign replaces just these two and leaves the rest of the vehicle, such as the
  // trailer, as seeded.
  Object.assign(driver!.vehicles[0]!, { vehicleModelId: id, vehicleModel: { id, ...own } });
}
