import { afterNextRender, Directive, ElementRef, OnDestroy, OnInit, ViewChild } from '@angular/core';
import { Address } from '@core/models';
import { goodsOfType } from '@core/models/job-goods';
import { JobService } from '@core/services/jobs/job.service';
import { PaymentService } from '@core/services/money/payment.service';
import {
  ADDRESS_DETAILS,
  AddressBook,
  AddressDetail,
  detailsOf,
  isSamePlace,
} from '@core/services/session/address-book';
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
  /** What the search holds, which writes each typed detail into it. */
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
  /** The search was left with words that stand for no place, so `addressMap` is not what the user means. */
  private hasLeftWords = false;
  /** The details that `addressMap` has had: one that is gone was taken away. */
  private readonly said = new Set<AddressDetail>();

  constructor(
    private readonly page: PageContext,
    protected readonly appService: AppService,
    protected readonly sessionService: SessionService,
    private readonly jobService: JobService,
    private readonly paymentService: PaymentService,
    private readonly loader: LoadingIndicatorService,
    private readonly createJobService: CreateJobService,
    private readonly userService: UserService,
    private readonly book: AddressBook,
    element: ElementRef<HTMLElement>,
  ) {
    // With its card out of sight, an address chosen before would go into the job unseen.
    afterNextRender(() => {
      const card = element.nativeElement.querySelector<HTMLElement>('.option ~ .chosen');
      if (card) scrollToField(card);
    });
  }

  get addresses(): Address[] {
    return this.book.addresses;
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
    const ownEnd = goodsOfType(this.form.type.value).kind === 'new' ? 'to' : 'from';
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
    this.hasLeftWords = !!this.finder?.hasLooseWords;
    this.tabId = tabId;
    if (tabId === 1) {
      this.isHasGoEnvGetLocateMe = false;
      this.selectTabDefaultList();
    } else {
      this.hasSaveAddress = true;
    }
    this.share();
  }

  onTapAddess(address: Address): void {
    this.selectedId = address.id;
    this.addressError = undefined;
    this.share();
  }

  onAddressMap(address: Address | null): void {
    if (address !== this.addressMap) this.said.clear();
    for (const detail of detailsOf(address)) this.said.add(detail);
    this.addressMap = address;
    this.share();
  }

  useAdressInvalid(refusal: AddressRefusal): void {
    this.addressError = refusal;
    this.onAddressMap(null);
  }

  async nextStep(): Promise<void> {
    if (this.finder?.isSettled() === false) return;
    const address = this.shown;
    if (!address) return this.warningSelectAddress();
    const itemStep = itemSteps[this.form.type.value ?? ''];
    await this.page.hold(async () => {
      const isReady = await this.once(async () => {
        this.control.setValue((this.hasSaveAddress && (await this.entryOf(address))) || address);
        if (this.addressType === 'to' && !itemStep && this.page.inView) await this.paymentService.goPay();
        return true;
      });
      if (!isReady || !this.page.inView) return;
      const { routArr, animatedType, clearHistory } = this.config.routeValues;
      await this.appService.goRoute(itemStep ? [itemStep] : routArr, animatedType, clearHistory);
    });
  }

  /** The address that is read on the screen. With no card marked, the one in the search still counts. */
  private get shown(): Address | null {
    return (this.tabId === 1 && this.addresses[this.selectedAddress]) || (this.hasLeftWords ? null : this.addressMap);
  }

  /** The steps after this one read it in the form. A step that the next one covers leaves the form alone. */
  private share(): void {
    if (this.createJobService.curentPageAdr === this.addressType) this.control.setValue(this.shown);
  }

  /** An address that a job has, or was to have, is complete: what it doesn't say isn't so. */
  private startWith(address: Address): void {
    const saved = this.book.find(address, ADDRESS_DETAILS);
    if (saved) return this.onTapAddess(saved);
    this.isHasGoEnvGetLocateMe = false;
    this.tabId = 2;
    // The record may be the edited job's own.
    this.onAddressMap(address.copy());
    for (const detail of ADDRESS_DETAILS) this.said.add(detail);
  }

  private selectTabDefaultList(): void {
    if (this.selectedAddress >= 0) return;
    const pickUp = this.addressType === 'to' ? this.form.addressesForm.value : null;
    const address = this.addresses.find(({ id }) => id === this.defaultAddressId);
    if (address && !isSamePlace(address, pickUp)) this.onTapAddess(address);
  }

  /** The entry of the book, which gets a new one if need be. When it can't, the job goes on with what was entered. */
  private async entryOf(address: Address): Promise<Address | undefined> {
    const entry = this.book.find(address, [...this.said]) ?? (await this.addToBook(address).catch(() => undefined));
    if (!entry) return undefined;
    this.selectedId = entry.id;
    // The search shows what the job gets. Without its id, since a change there doesn't change the entry.
    if (address === this.addressMap) this.onAddressMap(Object.assign(entry.copy(), { id: null }));
    return entry;
  }

  private async addToBook(address: Address): Promise<Address | undefined> {
    const json = await this.book.add(address);
    const added = json && new Address(json);
    await this.userService.reloadProfileQuietly();
    const entry = this.addresses.find(({ id }) => id === added?.id);
    if (added && !entry) this.addresses.push(added);
    return entry ?? added;
  }

  private warningSelectAddress(): void {
    const text = this.addressError ? `Service is unavailable in ${this.addressError.data}.` : 'Please select address';
    void warnField(this.tabs?.nativeElement, text, { above: 70 });
  }
}
