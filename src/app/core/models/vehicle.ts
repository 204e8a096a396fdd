/*
 * Builds a vehicle from JSON in one of two ways. A new one takes at most a name from the JSON and
 * its measures from the vehicle model; a stored one takes its own measures, and `readStored` fills
 * in the remaining fields. The constructor decides between the two by the keys that are present.
 */
import { copyFields, type Json } from './json';

/** A stored vehicle, or a new one to be filled in, which may start from a vehicle model and its measures. */
export class Vehicle {
  uuid: string | null = null;
  userUuid: string | null = null;
  name: string;
  modelName: string | null = null;
  vehicleModelId: number | null = null;
  mediaItemIds: Json[] | null = [];
  vehicleTypeId: number | null = null;
  vehicleType?: Json | null;
  brand: Json | null = null;
  vehicleImages?: string[];
  isActive?: boolean;
  hasRacks?: boolean;
  hasTrailer?: boolean;
  hasTrailerHitch?: boolean;
  licensePlateNumber: string | null = null;
  licensePlateExpiryDate: string | null = null;
  licensePlateNumberImage?: string | null;
  insuranceProvider: string | null = null;
  insurancePolicyNumber: string | null = null;
  insuranceExpiryDate: string | null = null;
  insuranceImagePath?: string | null;
  registrationVin: string | null = null;
  registrationStateId: number | null = null;
  registrationName: string | null = null;
  registrationImage: string | null = null;
  registrationExpiryDate: string | null = null;
  trailers?: Json[] | null;
  maxWeight: number | null;
  capacityLength: number | null;
  capacityWidth: number | null;
  capacityHeight: number | null;
  vehicleModel?: Json | null;

  constructor(json?: Json | null) {
    // The presence of the key `uuid` counts, not its value. A new vehicle starts with `uuid` null,
    // which `JSON.stringify` writes out, so once saved and read again it counts as stored and
    // keeps its own measures. JSON with neither key is taken as stored too.
    const isNew = !json || ('model' in json && !('uuid' in json));
    const measures = isNew ? json?.['model'] : json;
    this.name = isNew ? json?.['name'] || 'New Vehicle' : json['name'];
    // `??` keeps a measure of 0; only a missing one becomes null. A new vehicle without a model
    // gets null for all four.
    this.maxWeight = measures?.maxWeight ?? null;
    this.capacityLength = measures?.capacityLength ?? null;
    this.capacityWidth = measures?.capacityWidth ?? null;
    this.capacityHeight = measures?.capacityHeight ?? null;
    if (!isNew) {
      this.readStored(json);
    }
  }

  private readStored(json: Json): void {
    copyFields(this, json, 'uuid', 'userUuid', 'modelName', 'vehicleModelId', 'mediaItemIds', 'vehicleTypeId');
    copyFields(this, json, 'vehicleType', 'brand', 'vehicleModel', 'trailers');
    copyFields(this, json, 'licensePlateNumber', 'licensePlateExpiryDate', 'licensePlateNumberImage');
    copyFields(this, json, 'insuranceProvider', 'insurancePolicyNumber', 'insuranceExpiryDate', 'insuranceImagePath');
    copyFields(this, json, 'registrationVin', 'registrationStateId', 'registrationName', 'registrationImage');
    copyFields(this, json, 'registrationExpiryDate');
    this.vehicleImages = json['vehicleImages'] || [];
    // A missing flag becomes false here, whereas on a new vehicle the flags stay undefined.
    this.isActive = Boolean(json['isActive']);
    this.hasRacks = Boolean(json['hasRacks']);
    this.hasTrailer = Boolean(json['hasTrailer']);
    this.hasTrailerHitch = Boolean(json['hasTrailerHitch']);
  }
}
