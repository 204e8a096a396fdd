import { Injectable } from '@angular/core';
import { readDay } from '../../models/dates';
import type { Json } from '../../models/json';
import type { Vehicle } from '../../models/vehicle';
import { SessionService } from '../session/session.service';
import { UserService } from '../session/user.service';
import { FeedbackNotifier } from '../ui/feedback-notifier';
import { HelpersService } from '../ui/helpers.service';
import { DriverService } from './driver.service';
import { measuresOf, newVehicleForm, validateDates, VEHICLE_SIDES, VehicleValues } from './vehicle-form';
import {
  isSameId,
  modelOptions,
  namedOptions,
  offered,
  Option,
  trailerOptions,
  VehicleModel,
  VehicleTrailer,
} from './vehicle-lists';

/** What one of the four forms saves. */
export interface VehiclePart {
  /** Its share of the shared form. */
  values: Partial<VehicleValues>;
  /** The hub's mark that it turns green. */
  mark?: 'isAcceptVehiInfo' | 'isAcceptRegInfo' | 'isAcceptInsurance';
  /** Makes a new vehicle with this part, every time. */
  create(): Promise<unknown>;
  update(vehicleUuid: string): Promise<unknown>;
}

/** What the driver information screens share: the vehicle as it is stored, the lists to choose from and the marks. */
@Injectable({ providedIn: 'root' })
export class VehicleEditorService {
  form = newVehicleForm();
  vehicleModels: VehicleModel[] = [];
  vehicleTrailers: VehicleTrailer[] = [];
  optionsStates: Option[] = [];
  /** The models. */
  optionsVehicleBrands: Option[] = [];
  /** The brands, for a model that isn't listed. */
  optionsVehicleBrandsCustom: Option[] = [];
  optionsVehicleType: Option[] = [];
  optionsvehicleTrailers: Option[] = [];
  minDateExpiryDate = new Date();

  /** The back end has the driver's screening data. */
  isAcceptBackgroundCheck = false;
  isAcceptRegInfo = false;
  isAcceptVehiInfo = false;
  isAcceptInsurance = false;
  /** The hub was last opened on the sign-up road. */
  isSignIpType = false;

  private isLoaded = false;
  private loading?: Promise<void>;

  constructor(
    private readonly sessionService: SessionService,
    private readonly userService: UserService,
    private readonly driverService: DriverService,
    private readonly helpers: HelpersService,
  ) {
    sessionService.envSessionWiped.subscribe(() => this.forgetDriver());
  }

  get vehicle(): Vehicle | null {
    return this.sessionService.currentUser?.driver?.vehicle ?? null;
  }

  /** The back end has the driver's mailing address. */
  get isAcceptShippingAddress(): boolean {
    const user = this.sessionService.currentUser;
    return !!user?.shippingAddress && !!user.shippingAddressId;
  }

  get isEdit(): boolean {
    return !!this.vehicle;
  }

  /** Of several, the last. */
  get storedTrailer(): Json | undefined {
    return this.vehicle?.trailers?.at(-1);
  }

  /** The shared form holds what is stored, so that a form may start from it. */
  get isReady(): boolean {
    return this.isLoaded && !this.userService.isProfileBehind;
  }

  /** Begins anew from the current profile, as each hub does. */
  start(isSignIpType: boolean): void {
    this.clear();
    this.isSignIpType = isSignIpType;
    this.isAcceptBackgroundCheck = this.sessionService.isValidBackgroundCheck();
    this.ready().catch((error) => error instanceof Error && console.error(error));
  }

  /** Waits for the load, or tries it again after a failure. When it rejects, the user has been told. */
  async ready(): Promise<void> {
    if (!this.isLoaded) await this.load();
    if (this.userService.isProfileBehind) await this.findVehicle();
  }

  /** Stores a part in the driver's one vehicle; the first part makes it. */
  async save(part: VehiclePart): Promise<void> {
    await this.ready();
    const { vehicle } = this;
    // Before it goes out: a request without an answer may have been stored all the same.
    this.userService.isProfileBehind = true;
    if (vehicle) {
      await part.update(vehicle.uuid!);
      this.form.patchValue(part.values);
      await this.userService.reloadProfileQuietly();
      this.form.patchValue({ hasTrailer: !!this.vehicle?.hasTrailer });
    } else {
      await part.create();
      await this.findVehicle();
    }
    if (part.mark) this[part.mark] = true;
  }

  findModel(id: unknown): VehicleModel | undefined {
    return this.vehicleModels.find((model) => isSameId(model.id, id));
  }

  /** A listed model, or one that is described in full. */
  validSelectedVehicleModel(): boolean {
    const { modelId, vehicleModel } = this.form.controls;
    return !!this.findModel(modelId.value) || vehicleModel.valid;
  }

  private load(): Promise<void> {
    return (this.loading ??= this.loadStatics().finally(() => (this.loading = undefined)));
  }

  private async loadStatics(): Promise<void> {
    const { driverService, helpers } = this;
    const [states] = await Promise.all([this.userService.requireStates(), driverService.ensureVehicleLists()]);
    const models = driverService.vehicleModelsArray;
    if (!models || !states.length) {
      const failure = { message: 'The vehicle lists could not be loaded. Please try again.' };
      new FeedbackNotifier().error(failure);
      return Promise.reject(failure);
    }
    const brands = helpers.sort([...models.brands], 'name');
    this.vehicleModels = helpers.sort([...models.data], 'name');
    this.vehicleTrailers = driverService.vehicleTrailersArray ?? [];
    this.optionsStates = namedOptions(states);
    this.optionsVehicleBrands = modelOptions(brands, this.vehicleModels);
    this.optionsVehicleBrandsCustom = namedOptions(brands);
    this.optionsVehicleType = namedOptions(models.vehicleTypes);
    this.optionsvehicleTrailers = trailerOptions(this.vehicleTrailers);
    // Who has signed out meanwhile leaves nothing loaded for the next driver.
    this.isLoaded = !!this.sessionService.currentUser;
    this.initFormValues();
  }

  private async findVehicle(): Promise<void> {
    await this.userService.reloadProfile();
    this.initFormValues();
  }

  /** Fills the shared form from the profile, and works out the marks. */
  private initFormValues(): void {
    const form = (this.form = newVehicleForm());
    if (this.vehicle) this.fill(this.vehicle);
    validateDates(form);
    const { controls } = form;
    this.isAcceptRegInfo = [
      controls.registrationName,
      controls.registrationVin,
      controls.registrationStateId,
      controls.registrationExpiryDate,
      controls.registrationImage,
    ].every(({ valid }) => valid);
    this.isAcceptVehiInfo =
      this.validSelectedVehicleModel() && controls.vehicleImagesArray.valid && controls.licensePlate.valid;
    this.isAcceptInsurance = controls.insurance.valid;
  }

  private fill(vehicle: Vehicle): void {
    const trailerId = this.storedTrailer?.['id'] ?? null;
    this.form.patchValue({
      hasRacks: !!vehicle.hasRacks,
      hasTrailer: !!vehicle.hasTrailer,
      hasTrailerHitch: !!vehicle.hasTrailerHitch,
      trailerId: offered(this.optionsvehicleTrailers, trailerId) ?? trailerId,
      registrationName: vehicle.registrationName ?? '',
      registrationVin: vehicle.registrationVin ?? '',
      registrationStateId: offered(this.optionsStates, vehicle.registrationStateId),
      registrationExpiryDate: readDay(vehicle.registrationExpiryDate),
      registrationImage: vehicle.registrationImage ?? '',
      licensePlate: {
        number: vehicle.licensePlateNumber ?? '',
        expiryDate: readDay(vehicle.licensePlateExpiryDate),
        imagePath: vehicle.licensePlateNumberImage ?? '',
      },
      insurance: {
        provider: vehicle.insuranceProvider ?? '',
        number: vehicle.insurancePolicyNumber ?? '',
        expiryDate: readDay(vehicle.insuranceExpiryDate),
        cardImagePath: vehicle.insuranceImagePath ?? '',
      },
      vehicleImagesArray: Object.fromEntries(
        VEHICLE_SIDES.map((side, index) => [side, vehicle.vehicleImages?.[index] ?? '']),
      ),
    });
    if (vehicle.vehicleModel) this.fillModel(vehicle.vehicleModel as VehicleModel);
  }

  private fillModel(stored: VehicleModel): void {
    const modelId = offered(this.optionsVehicleBrands, stored.id);
    const listed = this.findModel(modelId);
    const vehicleModel = listed
      ? measuresOf(listed)
      : {
          ...measuresOf(stored),
          vehicleTypeId: offered(this.optionsVehicleType, stored.vehicleTypeId),
          brandId: offered(this.optionsVehicleBrandsCustom, stored.brand?.id),
          name: stored.name ?? '',
        };
    this.form.patchValue({ modelId, vehicleModel });
  }

  private clear(): void {
    this.form = newVehicleForm();
    this.isLoaded = this.isSignIpType = false;
    this.isAcceptRegInfo = this.isAcceptVehiInfo = this.isAcceptInsurance = false;
    this.isAcceptBackgroundCheck = false;
  }

  private forgetDriver(): void {
    this.clear();
    this.loading = undefined;
    this.minDateExpiryDate = new Date();
    this.vehicleModels = [];
    this.vehicleTrailers = [];
    this.optionsStates = this.optionsVehicleType = this.optionsvehicleTrailers = [];
    this.optionsVehicleBrands = this.optionsVehicleBrandsCustom = [];
  }
}
