import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  EventEmitter,
  Injector,
  Input,
  OnInit,
  Optional,
  Output,
  Self,
  ViewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NgControl, ReactiveFormsModule } from '@angular/forms';
import { filter, merge, Observable, take } from 'rxjs';
import { Address, elevatorOptions } from '@core/models/address';
import { findState, knownStates } from '@core/models/states';
import { GoogleGeocodeService, PlacePrediction } from '@core/services/places/google-geocode.service';
import { HttpService } from '@core/services/session/http.service';
import { LoginType, SessionService } from '@core/services/session/session.service';
import { UserService } from '@core/services/session/user.service';
import { AppService, MapPoint } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { PageContext } from '@platform/page-stack';
import { warnField } from '@shared/field-warning/field-warning';
import { FormWidget } from '@shared/form-widget';
import { HButtonComponent } from '@shared/h-button/h-button.component';
import { HCheckBoxComponent } from '@shared/h-check-box/h-check-box.component';
import { HInputComponent } from '@shared/h-input/h-input.component';
import { HPhoneMaskedTextFieldComponent } from '@shared/h-phone-masked-text-field/h-phone-masked-text-field.component';
import { JobAddressComponent } from '@shared/job/job-address/job-address.component';
import { isSamePoint, pointOf } from '../job-map/map-plan';
import { detailsForm, fillDetails, writeDetails } from './details-form';
import { LookUps } from './look-ups';
import { addressOfPlace, searchTextOf } from './place-address';

export interface AddressRefusal {
  err: 'stateIsActive';
  /** The state's name, or "this state". */
  data: string;
}

const SHORTEST_SEARCH = 4;

/**
 * One postal address: searched, located or picked on the map, with its building details. These are written into the
 * very record that the host has given. The host places the full map and `h-selected-modal`.
 */
@Component({
  selector: 'h-get-address-map-v3',
  templateUrl: './h-get-address-map-v3.component.html',
  styleUrl: './h-get-address-map-v3.component.scss',
  imports: [
    ReactiveFormsModule,
    HButtonComponent,
    HCheckBoxComponent,
    HInputComponent,
    HPhoneMaskedTextFieldComponent,
    JobAddressComponent,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HGetAddressMapV3Component extends FormWidget<Address | null> implements OnInit {
  @Input() disableCheckInvalidAddress = false;
  @Input() isExtraInfo = false;
  /** Read once, at the start. */
  @Input() isRunEnvGetLocateMe = false;
  @Input() errorMessage = '';
  @Input() isRegirterDriver = false;
  @Input() isSaveAddressCheck = false;
  @Input() type: 'default' | 'pre-page' = 'default';

  @Output() readonly envSetPositionMap = new EventEmitter<MapPoint>();
  @Output() readonly envAdressInvalid = new EventEmitter<AddressRefusal>();
  @Output() readonly envAdressValid = new EventEmitter<void>();
  @Output() readonly envPropagateChangeAdress = new EventEmitter<Address | null>();
  @Output() readonly envScroll = new EventEmitter<void>();
  @Output() readonly envTapSaveAddress = new EventEmitter<boolean>();
  @Output() readonly envUpdateAddress = new EventEmitter<void>();
  @Output() readonly envConfirmAddress = new EventEmitter<void>();

  @ViewChild('seek') private readonly seek?: ElementRef<HTMLElement>;
  @ViewChild('found') private readonly found?: ElementRef<HTMLElement>;
  @ViewChild('warning') private readonly warning?: ElementRef<HTMLElement>;

  readonly form = detailsForm();
  address?: Address;
  searchValue = '';
  items: PlacePrediction[] = [];
  isStateActive = true;
  nameInactiveState = '';
  typeLogin: LoginType | null = null;

  /** What the widget itself has written into the search field. */
  private ownText = '';
  private positionMap?: MapPoint;
  private movePositionMap?: MapPoint;
  private latestSearch = 0;
  /** The typed words have had an answer, or wait for it: the same search again would bring nothing more. */
  private isSearched = false;
  private readonly lookUps: LookUps;

  constructor(
    @Self() @Optional() control: NgControl | null,
    private readonly app: AppService,
    protected readonly session: SessionService,
    private readonly userService: UserService,
    private readonly geocode: GoogleGeocodeService,
    private readonly http: HttpService,
    loader: LoadingIndicatorService,
    private readonly page: PageContext,
    private readonly destroyRef: DestroyRef,
    private readonly injector: Injector,
  ) {
    super(control);
    // As one part of a long form it locates on the side: the driver types meanwhile.
    this.lookUps = new LookUps({ hold: () => (this.type === 'pre-page' ? () => {} : loader.hold()) });
    destroyRef.onDestroy(() => this.lookUps.drop());
    this.whileInView(app.envMoveAddressMarker, (point) => this.onMovePin(point));
    this.whileInView(app.envFullScreanMap, (isSaved) => this.onFullMap(isSaved === true));
    this.whileInView(merge(app.envGetLocateMe, app.envTapMyLocalBtnMap), () => this.getLocateMe());
    this.form.valueChanges.pipe(takeUntilDestroyed(destroyRef)).subscribe(() => {
      if (this.address) writeDetails(this.form, this.address);
      this.propagate();
    });
  }

  /** The address is about to change. */
  get isLookingUp(): boolean {
    return this.lookUps.isRunning;
  }

  /** Typed words that stand for no place: by them the user means another address than the held one. */
  get hasLooseWords(): boolean {
    const words = this.searchValue.trim();
    return !!words && words !== this.ownText.trim();
  }

  get apartmentSuiteValueHint(): string {
    return this.form.controls.checkSuite.value ? 'Please enter Suite' : 'Please enter Apartment';
  }

  private get isSeen(): boolean {
    return this.page.inView && !this.destroyRef.destroyed;
  }

  ngOnInit(): void {
    if (this.isRunEnvGetLocateMe) void this.getLocateMe();
    void this.session.getTypeLogin().then((type) => (this.typeLogin = type));
  }

  /** Whether a host's button may use the address. If loose words are in the way, it points at them. */
  isSettled(): boolean {
    if (this.isLookingUp) return false;
    if (!this.hasLooseWords) return true;
    void warnField(this.seek?.nativeElement, 'Please select address');
    if (!this.isSearched) void this.onTextChangeField(this.searchValue);
    return false;
  }

  writeValue(value: Address | null | undefined): void {
    if (!value) return;
    this.lookUps.drop();
    this.take(value);
  }

  async onTextChangeField(text: string): Promise<void> {
    this.searchValue = text;
    if (text.length < SHORTEST_SEARCH) {
      this.lookUps.drop();
      return this.closeSuggestions();
    }
    const search = ++this.latestSearch;
    this.isSearched = true;
    const predictions = await this.geocode.placeAutocompleteRequests(text).catch(() => undefined);
    if (search !== this.latestSearch) return;
    this.isSearched = !!predictions;
    if (!predictions?.length) return;
    this.items = predictions;
    // Over the keyboard little of the page is left: as much of the list as fits under the field.
    this.reveal(() => [this.found, this.seek]);
  }

  onTapClearTextField(): void {
    void this.onTextChangeField('');
  }

  async onDidAutoComplete({ place_id }: PlacePrediction): Promise<void> {
    this.app.hideKeyboard();
    this.closeSuggestions();
    await this.lookUps.run((counts) => this.getGooglePlace(place_id, counts));
  }

  async pickAddressFromMap(): Promise<void> {
    // Locating would replace an address that only lacks its coordinates.
    if (!this.positionMap && !this.address) await this.getLocateMe();
    if (!this.isSeen || this.app.isFullScreanMap) return;
    if (!this.positionMap) this.setPosition(this.homePosition());
    this.closeSuggestions();
    this.app.hideKeyboard();
    this.app.envFullScreanMap.emit();
  }

  addressUpdate(): void {
    if (this.address) this.session.addressRegister = this.address;
    this.session.envEdirAddressRegister.pipe(take(1), takeUntilDestroyed(this.destroyRef)).subscribe((address) => {
      if (!address) return;
      this.writeValue(address);
      this.report(this.address ?? null);
    });
    void this.app.goRoute(['driver_editor_address_register']);
  }

  onStateWarningMessage(): void {
    void this.app.goRoute(['accept-states']);
  }

  onTapCheckApartment(): void {
    this.tickFlat(!this.form.controls.checkApartment.value, false);
  }

  onTapCheckSuite(): void {
    this.tickFlat(false, !this.form.controls.checkSuite.value);
  }

  onOpenElevator(): void {
    this.app.envCloseSelectedModal.pipe(take(1), takeUntilDestroyed(this.destroyRef)).subscribe((answer) => {
      const option = answer && 'selectedPicker' in answer ? answer.selectedPicker : undefined;
      if (option) this.form.patchValue({ elevator: Number(option.value), elevatorText: option.text });
    });
    this.app.envOpenSelectedModal.emit({
      type: 'ListPicker',
      listPicker: {
        options: [...elevatorOptions],
        selectedIndex: 0,
        selectedValue: this.form.controls.elevator.value ?? undefined,
      },
    });
  }

  private whileInView<T>(events: Observable<T>, react: (value: T) => unknown): void {
    events
      .pipe(
        filter(() => this.page.inView),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(react);
  }

  private tickFlat(checkApartment: boolean, checkSuite: boolean): void {
    const apartmentSuiteEditable = checkApartment || checkSuite;
    const apartmentSuiteValue = apartmentSuiteEditable ? this.form.controls.apartmentSuiteValue.value : null;
    this.form.patchValue({ checkApartment, checkSuite, apartmentSuiteEditable, apartmentSuiteValue });
  }

  private writeText(text: string): void {
    this.searchValue = this.ownText = text;
  }

  private closeSuggestions(): void {
    this.latestSearch++;
    this.isSearched = false;
    this.items = [];
  }

  private async getLocateMe(): Promise<void> {
    const { address, searchValue } = this;
    const isEnabled = await this.app.enableLocation().catch(() => false);
    // What the user has chosen or typed while the phone was asking holds.
    if (!isEnabled || !this.isSeen || address !== this.address || searchValue !== this.searchValue) return;
    await this.lookUps.run(async (counts) => {
      const { latitude, longitude } = await this.app.getLocation(false);
      if (!counts()) return;
      // Typed words mean another place than the phone's.
      if (this.hasLooseWords) this.setPosition({ latitude, longitude });
      else await this.getLocale({ latitude, longitude }, counts);
    });
  }

  /** A place that is still being looked up would take the pin out of the user's hand. */
  private onMovePin(point: MapPoint): void {
    this.lookUps.drop();
    this.movePositionMap = point;
  }

  private async onFullMap(isSaved: boolean): Promise<void> {
    const point = this.movePositionMap ?? this.positionMap;
    this.movePositionMap = undefined;
    if (this.app.isFullScreanMap) return;
    if (!isSaved || !point) return this.lookUps.showLoaderAgain();
    // A pin that stands where it began means the held address, whose details a new look-up would lose.
    if (this.address && isSamePoint(point, pointOf(this.address))) {
      this.writeText(searchTextOf(this.address));
      return this.lookUps.showLoaderAgain();
    }
    const hasCounted = await this.lookUps.run((counts) => this.getLocale(point, counts));
    if (hasCounted) this.setPosition(pointOf(this.address));
  }

  private async getLocale(point: MapPoint, counts: () => boolean): Promise<void> {
    this.setPosition(point);
    const placeId = (await this.geocode.searchForLocation(point))?.[0]?.place_id;
    if (placeId && counts()) await this.getGooglePlace(placeId, counts);
  }

  private async getGooglePlace(placeId: string, counts: () => boolean): Promise<void> {
    const [{ result: place }, listed] = await Promise.all([
      this.geocode.placeGetDetails(placeId),
      this.http.quietly(() => this.userService.getStates()),
    ]);
    if (!place?.address_components || !counts()) return;
    this.closeSuggestions();
    this.writeText(place.formatted_address ?? '');
    this.take(addressOfPlace(place, this.geocode.getAddressComponents(place), listed.length ? listed : knownStates()));
    this.propagate();
  }

  /** A refused address leaves the former one in force. */
  private take(address: Address): void {
    const { states } = this.app;
    const state = findState(states ?? [], address.stateId);
    this.isStateActive = this.disableCheckInvalidAddress || !address.stateId || !states || !!state?.isActive;
    if (!this.isStateActive) return this.refuse(state?.name);
    this.address = address;
    this.positionMap = undefined;
    this.setPosition(pointOf(address));
    this.writeText(searchTextOf(address));
    fillDetails(this.form, address);
    this.envAdressValid.emit();
  }

  private refuse(stateName?: string): void {
    this.nameInactiveState = stateName ?? 'this state';
    this.envAdressInvalid.emit({ err: 'stateIsActive', data: this.nameInactiveState });
    // The warning stands under the long form, where nobody would see it.
    this.reveal(() => [this.warning]);
  }

  /** Scrolls to the parts once they are drawn; where not all fit, the last one wins. */
  private reveal(parts: () => (ElementRef<HTMLElement> | undefined)[]): void {
    if (this.destroyRef.destroyed) return;
    afterNextRender(() => parts().forEach((part) => part?.nativeElement.scrollIntoView({ block: 'nearest' })), {
      injector: this.injector,
    });
  }

  private propagate(): void {
    this.report(this.address ?? null);
    this.envPropagateChangeAdress.emit(this.address ?? null);
  }

  private setPosition(point?: MapPoint): void {
    if (!point) return;
    this.positionMap = point;
    this.movePositionMap = undefined;
    this.envSetPositionMap.emit(point);
  }

  /** Where the pin starts when the phone can't tell its position. */
  private homePosition(): MapPoint | undefined {
    const state = (this.app.states ?? knownStates()).find(({ isActive }) => isActive);
    return (
      pointOf(this.session.currentUser?.defaultAddress) ??
      pointOf({ latitude: Number(state?.defaultLat), longitude: Number(state?.defaultLng) })
    );
  }
}
