/*
 * Offers the vehicle lists and stores the forms of a driver's vehicles. A table maps each form's
 * name to a function that reads the body into the fields of that form, and a loop gives each entry
 * a POST and a PUT. The readers refuse bad input before anything is stored, so a failed form
 * leaves the driver's vehicles as they were.
 */
import type { FastifyInstance } from 'fastify';
import { trailers, vehicleBrands, vehicleModels, vehicleTypes } from '../data/catalogue.ts';
import { newVehicle } from '../defaults.ts';
import type { Backend, Body } from '../http.ts';
import { isRecord, list, number, refuse, refuseFields, routes, text, texts, whole } from '../http.ts';
import { nextId, type Vehicle, type World } from '../state.ts';
import { driverOf } from './drivers.ts';

/** The lists to choose from, and the four forms of a vehicle. Each POST makes another vehicle. */
export function vehicles(app: FastifyInstance, backend: Backend): void {
  const main = routes(app, backend, '/api/main/');

  main.get(
    'auth-driver/vehicle-models',
    () => whole({ data: vehicleModels, vehicleTypes, brands: vehicleBrands }),
    'open',
  );
  main.get('auth-driver/vehicle-trailers', () => trailers, 'open');

  // The second argument is the vehicle as it is stored, which just a PUT can give.
  const forms: Record<string, (body: Body, stored?: Vehicle) => Partial<Vehicle>> = {
    'vehicle-info': (body) => vehicleInfo(body, backend.world),
    'registration-info': (body) => ({
      registrationName: text(body['registrationName']),
      registrationVin: text(body['registrationVin']),
      registrationStateId: number(body['registrationStateId']),
      registrationExpiryDate: text(body['registrationExpiryDate']),
      registrationImage: photo(body, 'registrationImage'),
    }),
    'insurance-info': (body) => ({
      insuranceProvider: text(body['insuranceProvider']),
      insurancePolicyNumber: text(body['insurancePolicyNumber']),
      insuranceExpiryDate: text(body['insuranceExpiryDate']),
      insuranceImagePath: photo(body, 'insuranceCardImagePath'),
    }),
    'trailer-info': trailerInfo,
  };
  for (const [form, read] of Object.entries(forms)) {
    main.post(`auth-driver/vehicles/${form}`, ({ user, body }) => {
      const vehicle = newVehicle({ userUuid: user.uuid, isActive: true, ...read(body) });
      const { vehicles } = driverOf(user);
      // Turned off before the new one is pushed, so the newest vehicle ends up as the single
      // active one.
      for (const other of vehicles) other.isActive = false;
      vehicles.push(vehicle);
      return vehicle;
    });
    main.put(`auth-driver/vehicles/:uuid/${form}`, ({ user, params, body }) => {
      const vehicle = driverOf(user).vehicles.find((one) => one.uuid === params['uuid']);
      // Arguments are worked out from left to right, so a missing vehicle is refused before the
      // form is read. Fields of the other forms stay as they are.
      return Object.assign(vehicle ?? refuse(422, 'This vehicle is no longer there.'), read(body, vehicle));
    });
  }
}

function vehicleInfo(body: Body, world: World): Partial<Vehicle> {
  const given = isRecord(body['vehicleModel']) ? body['vehicleModel'] : {};
  const listed = vehicleModels.find((one) => one.id === number(body['vehicleModelId']));
  const brand = vehicleBrands.find((one) => one.id === number(given['brandId']));
  // A listed model wins over a described one. The right side runs just when there is no listed
  // one, so otherwise no id is used up and no measure is asked for.
  const model = listed ?? {
    id: nextId(world),
    name: text(given['name']),
    brand: brand ? { id: brand.id, name: brand.name } : null,
    vehicleTypeId: number(given['vehicleTypeId']),
    maxWeight: measure(given, 'maxWeight', 'weight'),
    capacityLength: measure(given, 'capacityLength', 'bed length'),
    capacityWidth: measure(given, 'capacityWidth', 'bed width'),
    capacityHeight: measure(given, 'capacityHeight', 'bed height'),
  };
  const vehicleImages = texts(body['vehicleImages']);
  // At least five photos are needed, and the count may not shrink in `texts`: 4 photos fail on the
  // five, and 6 entries of which 5 come through fail because 5 < 6.
  if (vehicleImages.length < Math.max(5, list(body['vehicleImages']).length))
    refuseFields({ vehicleImages: 'Five photos of the vehicle are needed.' });
  return {
    name: model.name,
    modelName: model.name,
    vehicleModelId: model.id,
    vehicleModel: model,
    brand: model.brand,
    vehicleTypeId: model.vehicleTypeId,
    vehicleType: vehicleTypes.find((one) => one.id === model.vehicleTypeId) ?? null,
    maxWeight: model.maxWeight,
    capacityLength: model.capacityLength,
    capacityWidth: model.capacityWidth,
    capacityHeight: model.capacityHeight,
    hasRacks: !!body['hasRacks'],
    hasTrailerHitch: !!body['hasTrailerHitch'],
    vehicleImages,
    licensePlateNumber: text(body['licensePlateNumber']),
    licensePlateExpiryDate: text(body['licensePlateExpiryDate']),
    licensePlateNumberImage: photo(body, 'licensePlateNumberImage'),
  };
}

function trailerInfo(body: Body, stored?: Vehicle): Partial<Vehicle> {
  // A missing id and null both take the trailer off.
  if ((body['trailerId'] ?? null) === null) return { trailers: [], hasTrailer: false };
  // A type that is no longer offered stays with the vehicle that has it.
  const chosen = [...trailers, ...(stored?.trailers ?? [])].find(({ id }) => id === number(body['trailerId']));
  // The list holds one trailer at most; a new choice replaces the old.
  return { trailers: [chosen ?? refuseFields({ trailerId: 'This trailer is not on offer.' })], hasTrailer: true };
}

function photo(body: Body, key: string): string {
  // An empty text is refused like a missing one, and the refusal carries the same key as the
  // body's field.
  return text(body[key]) || refuseFields({ [key]: 'The photo is missing.' });
}

function measure(model: Body, key: string, name: string): number {
  // Here `??` lets a 0 pass, which `||` would refuse.
  return number(model[key]) ?? refuseFields({ [key]: `The ${name} must be a plain number, like 1500 or 6.5.` });
}
