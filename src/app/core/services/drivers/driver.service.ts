import { EventEmitter, Injectable } from '@angular/core';
import { Subscription, timer } from 'rxjs';
import { Battery } from '@platform/battery';
import { type HttpAnswer, HttpRequests } from '@platform/http';
import { KeepAwake } from '@platform/keep-awake';
import { blankPosition, GeoLocation, GeoPosition } from '@platform/location';
import { wait } from '@platform/time';
import { EnvironmentManagerService } from '../../environment/environment-manager.service';
import { JobAddon, type Json } from '../../models';
import type { ImageRecord } from '../../models/dialogs';
import { SystemPermissionsService } from '../media/system-permissions.service';
import { AppService } from '../ui/app.service';
import { FeedbackNotifier } from '../ui/feedback-notifier';
import { ConsentForm, consentForm } from './consent-form';
import { HttpService, type Late } from '../session/http.service';
import { liveLocation } from './live-location';
import { isComplete, VehicleModels, VehicleTrailer } from './vehicle-lists';
import { SessionService } from '../session/session.service';

const REPORT_MS = 10000;
const ASK_AGAIN_MS = 600;

export interface WorkHours {
  /** 1 to 7. */
  day: number;
  startTime: string;
  endTime: string;
}

/** The driver's side: live position reports, and the requests and hand-overs of the driver's screens. */
@Injectable({ providedIn: 'root' })
export class DriverService {
  isWatchLocation = false;
  isRunWatchLocation = false;
  curentLoc?: GeoPosition;
  isGpsEnabled = false;
  gpsErrors: string[] = [];
  /** The job whose driver timeline is open. */
  curentJobuuid = '';
  addonsRetail: JobAddon[] = [];
  addonsAsIs: JobAddon[] = [];
  addonsWaste: JobAddon[] = [];
  vehicleModelsArray: VehicleModels | null = null;
  vehicleTrailersArray: VehicleTrailer[] | null = null;
  turnGetFormData?: ConsentForm | null;
  registrationSign = '';
  registrationSignName = '';
  registrationSignIsAccepted = false;

  readonly envRejectItemModalHide = new EventEmitter<{ reasonValue: string; imgObj: ImageRecord } | null>();
  readonly envServicesItemModalHide = new EventEmitter<JobAddon[]>();
  readonly envJobCompletionModalHide = new EventEmitter<string | null>();
  readonly envJobWithSigh = new EventEmitter<{ customerName: string; img: string }>();

  /** Counts the starts and stops of the reporting: what belongs to an earlier one must not go on. */
  private chain = 0;
  /** Also while the user is asked for the location, and after a no. */
  private isWatchStarted = false;
  private nextReport?: Subscription;
  private formOnItsWay?: Promise<boolean>;
  private listsOnTheirWay?: Promise<void>;

  constructor(
    private readonly http: HttpService,
    private readonly envService: EnvironmentManagerService,
    private readonly appService: AppService,
    private readonly sessionService: SessionService,
    private readonly requests: HttpRequests,
    private readonly location: GeoLocation,
    private readonly battery: Battery,
    private readonly keepAwake: KeepAwake,
    private readonly permissions: SystemPermissionsService,
  ) {
    sessionService.envClearSession.subscribe(() => this.leaveDriverSide());
    sessionService.envSessionWiped.subscribe(() => this.forgetDriver());
    appService.envPublishNewVersionApp.subscribe(() => this.clearWatchLocation());
    appService.envApplicationResumeEvent.subscribe(async () => {
      if (await this.isDriverSide()) await this.runGoReportLiveLocation();
    });
    void this.loadVehicleLists();
  }

  /** Every way to the driver's side leads through here, some of them more than once. */
  enterDriverSide(): void {
    void this.sessionService.saveTypeLogin('driver');
    void this.keepAwake.on();
    if (!this.isWatchStarted) void this.initWatchLocation();
    else if (this.isWatchLocation) void this.runCycle();
  }

  /** Who leaves also stores another side, or none. */
  leaveDriverSide(): void {
    void this.keepAwake.off();
    this.clearWatchLocation();
  }

  /** Starts the live reports anew, after asking for location services when they are off. */
  async initWatchLocation(): Promise<void> {
    this.clearWatchLocation();
    this.isWatchStarted = true;
    const { chain } = this;
    try {
      const isAllowed = await this.enableLocation();
      while (isAllowed && chain === this.chain && !(await this.enableLocation())) await wait(ASK_AGAIN_MS);
    } catch {
      // A no, which is not asked about again here.
    }
    // A map's question or the phone's settings may still allow it.
    while (chain === this.chain && !(await this.location.isEnabled())) await wait(REPORT_MS);
    if (chain !== this.chain) return;
    this.isWatchLocation = true;
    void this.runCycle();
  }

  clearWatchLocation(): void {
    this.chain++;
    this.nextReport?.unsubscribe();
    this.isWatchStarted = false;
    this.isWatchLocation = false;
    this.isRunWatchLocation = false;
  }

  /** Reads the position, tells the maps, and sends one report when the reporting is on. */
  async runGoReportLiveLocation(): Promise<void> {
    const { chain } = this;
    const gpsErrors: string[] = [];
    let isGpsEnabled = false;
    let position: GeoPosition | null = null;
    try {
      // Asked with every report, the system's question would return faster than one can leave.
      isGpsEnabled = await (this.isGpsEnabled ? this.enableLocation() : this.location.isEnabled());
      if (isGpsEnabled) position = await this.getLocation();
    } catch (error) {
      // The browser's own failure has a message, but is no `Error`.
      gpsErrors.push(String((error as Partial<Error> | undefined)?.message ?? error));
    }
    if (chain !== this.chain) return;
    this.isGpsEnabled = isGpsEnabled;
    this.gpsErrors = gpsErrors;
    this.curentLoc = position ?? blankPosition();
    if (position) {
      this.sessionService.curentDriverLocation = position;
      this.sessionService.envWatchLocation.emit(position);
    }
    await this.sendReports(this.curentLoc);
  }

  /** On Android, a driver who has said no before first reads what the location is needed for. */
  enableLocation(): Promise<boolean> {
    return this.appService.enableLocation(() => this.permissions.initPermissionLocation());
  }

  async getLocation(): Promise<GeoPosition> {
    if (!(await this.enableLocation())) throw new Error('Geolocation not enabled.');
    const options = { minimumUpdateTime: 1000, timeout: 10000 };
    const position = await this.location.current(options).catch(() => null);
    if (position?.latitude && position.longitude) return position;
    // Indoors the network still knows roughly where the phone is.
    return this.location.current({ ...options, highAccuracy: false });
  }

  async goStartMenu(): Promise<void> {
    await this.sessionService.removeTypeLogin();
    this.leaveDriverSide();
    await this.appService.goRoute(['start-menu'], null, true);
  }

  /** Loads the consent form of the background check into `turnGetFormData`. */
  async turnGetForm(): Promise<void> {
    this.turnGetFormData = consentForm(await this.http.get<Json | null>(this.url('auth-driver/turn/get-form'), true));
  }

  /** Whether there is a form now; a failure has been told. One that is held stays, since a new one has no ticks. */
  async requireConsentForm(): Promise<boolean> {
    if (this.turnGetFormData) return true;
    return (this.formOnItsWay ??= this.loadMissingForm().finally(() => (this.formOnItsWay = undefined)));
  }

  getTurnFormByKey(key: string): number {
    return this.turnGetFormData?.disclosures.findIndex((disclosure) => disclosure.key === key) ?? -1;
  }

  updateDriverConsentSign(body: Json): Promise<unknown> {
    return this.http.put(this.url('auth-driver/background-check/consent-sign'), body);
  }

  addDriverRole(body: Json): Promise<unknown> {
    return this.http.post(this.url('auth-consumer/add-driver-role'), body);
  }

  registrationSignDorest(body: Json): Promise<unknown> {
    return this.http.post(this.url('auth-driver/registration-sign'), body);
  }

  setDriverVehiclesInfo(body: Json): Promise<unknown> {
    return this.http.post(this.url('auth-driver/vehicles/vehicle-info'), body);
  }

  updateDriverVehiclesInfo(body: Json, vehicleUuid: string): Promise<unknown> {
    return this.http.put(this.url('auth-driver/vehicles', vehicleUuid, 'vehicle-info'), body);
  }

  setDriverVehiclesRegistrationInfo(body: Json): Promise<unknown> {
    return this.http.post(this.url('auth-driver/vehicles/registration-info'), body);
  }

  updateDriverVehiclesRegistrationInfo(body: Json, vehicleUuid: string): Promise<unknown> {
    return this.http.put(this.url('auth-driver/vehicles', vehicleUuid, 'registration-info'), body);
  }

  setDriverVehiclesInsuranceInfo(body: Json): Promise<unknown> {
    return this.http.post(this.url('auth-driver/vehicles/insurance-info'), body);
  }

  updateDriverVehiclesInsuranceInfo(body: Json, vehicleUuid: string): Promise<unknown> {
    return this.http.put(this.url('auth-driver/vehicles', vehicleUuid, 'insurance-info'), body);
  }

  setDriverVehiclesTrailerInfo(body: { trailerId: number | null }): Promise<unknown> {
    return this.http.post(this.url('auth-driver/vehicles/trailer-info'), body);
  }

  updateDriverVehiclesTrailerInfo(body: { trailerId: number | null }, vehicleUuid: string): Promise<unknown> {
    return this.http.put(this.url('auth-driver/vehicles', vehicleUuid, 'trailer-info'), body);
  }

  getVehicleModels(): Promise<Partial<VehicleModels> | null> {
    return this.http.get(this.url('auth-driver/vehicle-models'), true);
  }

  getVehicleTrailers(): Promise<VehicleTrailer[]> {
    return this.http.get(this.url('auth-driver/vehicle-trailers'));
  }

  /** Asks for the vehicle lists that aren't held yet. Rejects when a request fails; an incomplete answer is not kept. */
  ensureVehicleLists(): Promise<void> {
    return (this.listsOnTheirWay ??= this.loadMissingLists().finally(() => (this.listsOnTheirWay = undefined)));
  }

  async getJobAaddonsRetail(): Promise<void> {
    this.addonsRetail = await this.getAddons('retail', this.addonsRetail);
  }

  async getJobAaddonsAsIs(): Promise<void> {
    this.addonsAsIs = await this.getAddons('as_is', this.addonsAsIs);
  }

  async getJobAaddonsWaste(): Promise<void> {
    this.addonsWaste = await this.getAddons('waste', this.addonsWaste);
  }

  addJobAddons(
    addons: readonly { addonId: number; quantity: number }[],
    jobUuid: string,
    late?: Late,
  ): Promise<unknown> {
    return this.http.postOnce(this.url('auth-driver/jobs', jobUuid, 'addons'), addons, late);
  }

  /** The driver's account of the items, existing and added. */
  confirmationJobItemsValues(items: readonly Json[], jobUuid: string, late?: Late): Promise<unknown> {
    return this.http.postOnce(this.url('auth-driver/jobs', jobUuid, 'items-by-driver'), items, late);
  }

  getWorkHours(): Promise<WorkHours[]> {
    return this.http.get(this.url('auth-driver/work-hours'));
  }

  setWorkHours(hours: readonly WorkHours[]): Promise<unknown> {
    return this.http.post(this.url('auth-driver/work-hours'), hours);
  }

  private url(path: string, id?: string, rest?: string): string {
    return this.envService.env.apiUrl + (id === undefined ? path : `${path}/${encodeURIComponent(id)}/${rest}`);
  }

  private async loadMissingForm(): Promise<boolean> {
    try {
      await this.turnGetForm();
    } catch (error) {
      if (error instanceof Error) throw error;
      return false;
    }
    if (this.turnGetFormData) return true;
    new FeedbackNotifier().error({ message: 'The consent form could not be loaded. Please try again.' });
    return false;
  }

  private async getAddons(kind: string, old: JobAddon[]): Promise<JobAddon[]> {
    const answer = await this.http.get(this.url(`auth-driver/job-addons/${kind}`));
    return Array.isArray(answer) ? answer.map((addon) => new JobAddon(addon)) : old;
  }

  private async isDriverSide(): Promise<boolean> {
    return (await this.sessionService.getTypeLogin()) === 'driver';
  }

  private async loadVehicleLists(): Promise<void> {
    if (!(await this.sessionService.isAuthenticated()) || !(await this.isDriverSide())) return;
    await this.ensureVehicleLists().catch(() => {});
  }

  private async loadMissingLists(): Promise<void> {
    const [trailers, models] = await Promise.allSettled([
      this.vehicleTrailersArray ?? this.getVehicleTrailers(),
      this.vehicleModelsArray ?? this.getVehicleModels(),
    ]);
    if (trailers.status === 'fulfilled' && Array.isArray(trailers.value)) this.vehicleTrailersArray = trailers.value;
    if (models.status === 'fulfilled' && isComplete(models.value)) this.vehicleModelsArray = models.value;
    for (const answer of [trailers, models]) if (answer.status === 'rejected') throw answer.reason;
  }

  /** One report after the other, each ten seconds after the end of the last. Off the driver's side they rest. */
  private async runCycle(): Promise<void> {
    const { chain } = this;
    if (!(await this.isDriverSide()) || chain !== this.chain || this.isRunWatchLocation) return;
    this.isRunWatchLocation = true;
    await this.runGoReportLiveLocation().catch((error) => console.warn(error));
    if (chain !== this.chain) return;
    this.nextReport = timer(REPORT_MS).subscribe(() => {
      this.isRunWatchLocation = false;
      void this.runCycle();
    });
  }

  private async sendReports(location: GeoPosition): Promise<void> {
    const { chain, sessionService } = this;
    if (!this.isWatchLocation || !(await this.isDriverSide()) || !(await sessionService.isAuthenticated())) return;
    // Without a connection a token that has just expired can't be renewed; the next report tries again.
    if (this.appService.idConnectionType === 0) return;
    if (!(await this.http.quietly(() => this.http.refreshTocken()).catch(() => false))) return;
    const { level } = await this.battery.read();
    if (chain !== this.chain) return;
    const { isGpsEnabled, gpsErrors } = this;
    const report = liveLocation({ location, battery: level, isGpsEnabled, gpsErrors });

    if (sessionService.currentUser?.driver?.isPylo) {
      // If its token is refused, the report below renews it.
      const timestamp = new Date(location.timestamp).toISOString();
      await this.sendReport(this.envService.env.apiPyloUrl, { ...report, timestamp }).catch(() => {});
      if (chain !== this.chain) return;
    }
    const body = { ...report, job: this.curentJobuuid, appId: 1 };
    const send = () => this.sendReport(this.envService.env.apiUrl, body);
    const status = (await this.http.sendRenewed(send).catch(() => undefined))?.status;
    if (chain !== this.chain) return;
    if (status === 406) this.appService.envPublishNewVersionApp.emit();
    if (status === 401) this.clearWatchLocation();
  }

  private sendReport(base: string, body: Json): Promise<HttpAnswer> {
    const url = `${base}auth-driver/report-live-location`;
    return this.requests.send({ method: 'PUT', url, headers: this.http.getHeaders(), body: JSON.stringify(body) });
  }

  private forgetDriver(): void {
    this.leaveDriverSide();
    this.curentLoc = undefined;
    this.curentJobuuid = '';
    this.turnGetFormData = undefined;
    this.registrationSign = '';
    this.registrationSignName = '';
    this.registrationSignIsAccepted = false;
  }
}
