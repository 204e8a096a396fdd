import { afterNextRender, Directive, ElementRef, OnDestroy, OnInit, ViewChild } from '@angular/core';
import { Address } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { PaymentService } from '@core/services/jobs/payment.service';
import { SessionService } from '@core/services/session/session.service';
import { UserService } from '@core/services/session/user.service';
import { AppService, MapPoint } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';
import { scrollToField, warnField } from '@shared/field-warning/field-warning';
import {
  AddressRefusal,
  HGetAddressMapV3Component,
} from '../../../maps/h-get-address-map-v3/h-get-address-map-v3.component';
import { AddressStepKind, CreateJobService } from '../create-job.service';
import { addressStepConfig } from './address-step-config';
import { findSaved, isSamePlace } from './saved-address';

/** Disposals have no drop-off: their items come after the pick-up. */
const itemSteps: Partial<Record<string, string>> = {
  debris: 'debris_items_consumer_create_job',
  donation: 'donation_items_consumer_create_job',
};

/** One end of the job: an address of the book, or a new one. */
@Directive()
export abstract class AddressStep implements OnInit, OnDestroy {
  @ViewChild(HGetAddressMapV3Component) private readonly finder?: HGetAddressMapV3Component;
  @ViewChild('tabs') private readonly tabs?: ElementRef<HTMLElement>;

  readonly addressType = this.page.data['type'] as AddressStepKind;
  readonly config = addressStepConfig[this.addressType];
  /** 1 shows the saved addresses, 2 the search. */
  tabId: 1 | 2 = 1;
  addressMap: Address | null = null;
  positionMap?: MapPoint;
  hasSaveAddress = true;
  isHasGoEnvGetLocateMe = false;
  addressError?: AddressRefusal;

  private readonly form = this.jobService.selectJobForm.controls;
  private readonly control = this.addressType === 'from' ? this.form.addressesForm : this.form.addressesTo;
  private readonly once = runOnce(this.loader);
  /** By id, since the book may grow and change its order under a covered step. */
  private selectedId?: Address['id'];
  /** The ids of what this step has added, by what it sent: the back end may store other coordinates. */
  private readonly addedIds = new Map<string, Address['id']>();

  constructor(
    private readonly page: PageContext,
    protected readonly appService: AppService,
    protected readonly sessionService: SessionService,
    private readonly jobService: JobService,
    private readonly paymentService: PaymentService,
    private readonly loader: LoadingIndicatorService,
    private readonly createJobService: CreateJobService,
    private readonly userService: UserService,
    element: ElementRef<HTMLElement>,
  ) {
    // With its card out of sight, an address chosen before would go into the job unseen.
    afterNextRender(() => {
      const card = element.nativeElement.querySelector<HTMLElement>('.option ~ .chosen');
      if (card) scrollToField(card);
    });
  }

  get addresses(): Address[] {
    return this.sessionService.currentUser?.addresses ?? [];
  }

  get defaultAddressId(): number | null {
    return this.sessionService.currentUser?.defaultAddressId ?? null;
  }

  /** The place of the marked card, or -1. */
  get selectedAddress(): number {
    return this.addresses.findIndex(({ id }) => id === this.selectedId);
  }

  ngOnInit(): void {
    this.createJobService.curentPageAdr = this.addressType;
    // The phone is likely to be at the customer's own end: new things come to her, all others leave from her.
    const ownEnd = this.form.type.value?.startsWith('new_') ? 'to' : 'from';
    this.isHasGoEnvGetLocateMe = this.addressType === ownEnd;

    const job = this.jobService.selectEditJob;
    const stored = this.addressType === 'from' ? job?.startpointAddress : job?.endpointAddress;
    const address = stored ?? this.control.value;
    if (address) return this.startWith(address);
    if (this.addressType === 'from') this.form.addressesTo.setValue(null);
    this.selectTabDefaultList();
  }

  ngOnDestroy(): void {
    this.createJobService.curentPageAdr = this.addressType === 'to' ? 'from' : null;
  }

  onTapBtn(tabId: 1 | 2): void {
    if (tabId === this.tabId) return;
    this.tabId = tabId;
    if (tabId === 1) {
      this.isHasGoEnvGetLocateMe = false;
      this.selectTabDefaultList();
    } else {
      this.hasSaveAddress = true;
      this.control.setValue(this.addressMap);
    }
  }

  onTapAddess(address: Address): void {
    if (this.createJobService.curentPageAdr === this.addressType) this.control.setValue(address);
    this.selectedId = address.id;
    this.addressError = undefined;
  }

  onAddressMap(address: Address | null): void {
    if (!this.page.inView) return;
    this.addressMap = address;
    this.control.setValue(address);
  }

  useAdressInvalid(refusal: AddressRefusal): void {
    this.addressError = refusal;
    this.onAddressMap(null);
  }

  async nextStep(): Promise<void> {
    if (this.finder?.isLookingUp) return;
    const address = this.control.value;
    if (!address) return this.warningSelectAddress();
    const itemStep = itemSteps[this.form.type.value ?? ''];
    await this.page.hold(async () => {
      const isReady = await this.once(async () => {
        if (this.hasSaveAddress) await this.saveAddress(address);
        if (this.addressType === 'to' && !itemStep && this.page.inView) await this.paymentService.goPay();
        return true;
      });
      if (!isReady || !this.page.inView) return;
      const { routArr, animatedType, clearHistory } = this.config.routeValues;
      await this.appService.goRoute(itemStep ? [itemStep] : routArr, animatedType, clearHistory);
    });
  }

  private startWith(address: Address): void {
    const saved = findSaved(this.addresses, address);
    if (saved) return this.onTapAddess(saved);
    this.isHasGoEnvGetLocateMe = false;
    this.tabId = 2;
    // The search writes each typed detail into the record, which may be the edited job's own.
    this.addressMap = address.copy();
    this.control.setValue(this.addressMap);
  }

  private selectTabDefaultList(): void {
    const pickUp = this.addressType === 'to' ? this.form.addressesForm.value : null;
    const address =
      this.addresses[this.selectedAddress] ??
      this.addresses.find((saved) => saved.id === this.defaultAddressId && !isSamePlace(saved, pickUp));
    if (address) this.onTapAddess(address);
  }

  /** When the book can't take the address, the job goes on with it as it was entered. */
  private async saveAddress(address: Address): Promise<void> {
    const saved = findSaved(this.addresses, address) ?? (await this.addToBook(address).catch(() => undefined));
    if (saved && this.page.inView) this.onTapAddess(saved);
  }

  private async addToBook(address: Address): Promise<Address | undefined> {
    const request = address.toRequestData();
    delete request['id'];
    const sent = JSON.stringify(request);
    const inBook = () => this.addresses.find(({ id }) => id === this.addedIds.get(sent));
    if (inBook()) return inBook();

    const json = (await this.userService.addAddress(request))?.addresses?.at(-1);
    if (!json) return undefined;
    const added = new Address(json);
    this.addedIds.set(sent, added.id);
    await this.userService.reloadProfileQuietly();
    if (!inBook()) this.addresses.push(added);
    return inBook();
  }

  private warningSelectAddress(): void {
    const text = this.addressError ? `Service is unavailable in ${this.addressError.data}.` : 'Please select address';
    void warnField(this.tabs?.nativeElement, text, { above: 70 });
  }
}
