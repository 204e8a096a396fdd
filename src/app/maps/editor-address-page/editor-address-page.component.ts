/*
 * Edits one address in one of three modes: a saved one picked by the id in the path, a new one
 * that may become the mailing address, or the one held for the registration. The map widget
 * reports through onAddress, and the buttons act on what it last delivered. Registration mode only
 * passes the address through the session, without a request. The other changes go to the back end
 * one at a time through a shared guard, and are followed by a quiet profile reload.
 */
import { ChangeDetectionStrategy, Component, OnInit, ViewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import type { Address } from '@core/models/address';
import { AddressBook } from '@core/services/session/address-book';
import { LoginType, SessionService } from '@core/services/session/session.service';
import { UserService } from '@core/services/session/user.service';
import { AppService, MapPoint } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';
import { HSelectedModalComponent } from '@shared/h-selected-modal/h-selected-modal.component';
import { PageExit } from '@shared/page-exit';
import { PageFrame } from '@shared/page-frame';
import { FullScreenMapComponent } from '../full-screen-map/full-screen-map.component';
import { HGetAddressMapV3Component } from '../h-get-address-map-v3/h-get-address-map-v3.component';
import { HPointsRoutesMapV2Component } from '../h-points-routes-map-v2/h-points-routes-map-v2.component';

/** Adds or changes a saved address, adds a driver's mailing address, or hands an address to the registration. */
@Component({
  selector: 'editor-address-page',
  templateUrl: './editor-address-page.component.html',
  styles: `
    .others {
      display: grid;
      justify-items: center;
      gap: 10px;
    }
  `,
  host: { class: 'scenery' },
  imports: [
    PageFrame,
    FormsModule,
    FullScreenMapComponent,
    HGetAddressMapV3Component,
    HPointsRoutesMapV2Component,
    HSelectedModalComponent,
  ],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class EditorAddressPageComponent implements OnInit {
  @ViewChild(HGetAddressMapV3Component) private readonly finder?: HGetAddressMapV3Component;

  readonly isShipping = this.page.data['type'] === 'shipping';
  readonly isRegister = this.page.data['type'] === 'register';
  /** The saved address that is being changed. */
  private readonly edited = this.session.currentUser?.addresses.find(({ id }) => id === Number(this.page.params['id']));
  /** A copy, since the widget writes each typed detail into it. */
  address = (this.isRegister ? this.session.addressRegister : this.edited)?.copy() ?? null;
  /**
   * Locating the phone makes sense only if there is nothing to show yet. The value is fixed here,
   * so it must stay below the address field that it reads.
   */
  readonly isGoEnvGetLocateMe = !this.address;
  positionMap?: MapPoint;
  /**
   * Null until the login type has arrived, and until then the shipping button stays away.
   */
  typeLogin: LoginType | null = null;

  private readonly once = runOnce(this.loader);
  private readonly exit = new PageExit();

  constructor(
    private readonly page: PageContext,
    protected readonly app: AppService,
    private readonly session: SessionService,
    private readonly userService: UserService,
    private readonly book: AddressBook,
    private readonly loader: LoadingIndicatorService,
  ) {
    // The page reports work from the start, without looking at whether anything was typed.
    page.holdsWork = () => true;
  }

  /**
   * Offered only to a driver, for a saved address that isn't the mailing address already.
   */
  get canSetShipping(): boolean {
    return (
      !!this.edited && this.typeLogin === 'driver' && this.edited.id !== this.session.currentUser?.shippingAddressId
    );
  }

  /** The default address can't be deleted either. */
  get canSetDefault(): boolean {
    return !!this.edited && this.edited.id !== this.session.currentUser?.defaultAddressId;
  }

  ngOnInit(): void {
    void this.session.getTypeLogin().then((type) => (this.typeLogin = type));
  }

  /** Another place comes without an id, and takes the place of the edited address. */
  onAddress(address: Address | null): void {
    // The id is carried over so that saving changes the existing entry.
    if (address && this.edited) address.id = this.edited.id;
    this.address = address;
  }

  async onSave(): Promise<void> {
    const { address } = this;
    // Only an explicit false stops the save, so a widget that isn't there doesn't block it. The
    // question isn't silent: the widget also shows its warning when typed words stand for no
    // place.
    if (this.finder?.isSettled() === false) return;
    if (this.isRegister) {
      // The session is updated before the event, so a listener that reads the session finds the
      // new address.
      this.session.addressRegister = address ?? undefined;
      this.session.envEdirAddressRegister.emit(address);
      this.app.goBack();
    } else if (address) {
      await this.changeAndLeave(() =>
        this.edited ? this.userService.editAddress(address.toRequestData()) : this.add(address),
      );
    }
  }

  /**
   * The two login types have separate calls for the default address. While the type is still
   * unknown, the driver's call is used.
   */
  onSetDefault(): Promise<void> {
    return this.giveRole('defaultAddressId', (address) =>
      this.typeLogin === 'consumer'
        ? this.userService.editAddressDefault(address)
        : this.userService.editDriverAddressDefault(address),
    );
  }

  onSetShipping(): Promise<void> {
    return this.giveRole('shippingAddressId', (address) => this.userService.editDriverAddressShipping(address));
  }

  async onDelete(): Promise<void> {
    const id = this.edited?.id;
    if (id) await this.changeAndLeave(() => this.userService.deleteAddress(id));
  }

  goPrev(): void {
    // Null is the answer for "nothing changed". It spares the waiting page from telling a
    // cancelled edit from one that is still open, and the address in the session stays as it was.
    if (this.isRegister) this.session.envEdirAddressRegister.emit(null);
    this.app.goBack();
  }

  private async add(address: Address): Promise<void> {
    const added = await this.book.add(address);
    // The second request is made only in shipping mode, and only if the book returned the stored
    // entry, whose id it needs.
    if (!this.isShipping || !added) return;
    await this.userService.editDriverAddressShipping(added).then(
      // The driver information follows even if the reload fails.
      () =>
        Object.assign(this.session.currentUser ?? {}, {
          shippingAddress: added,
          shippingAddressId: Number(added['id']),
        }),
      // The client has told the failure, and the address itself is stored.
      () => {},
    );
  }

  /**
   * The order is fixed: the change, the reload, then the exit. If the change rejects, the other
   * two steps are skipped and the page stays open with what was typed.
   */
  private changeAndLeave(change: () => Promise<unknown>): Promise<void> {
    return this.once(async () => {
      await change();
      await this.userService.reloadProfileQuietly();
      this.exit.close();
    });
  }

  /**
   * Unlike saving and deleting, this leaves the page open, so the role has to be set on the
   * current user for canSetDefault and canSetShipping to turn false.
   */
  private async giveRole(
    role: 'defaultAddressId' | 'shippingAddressId',
    send: (address: Address) => Promise<unknown>,
  ): Promise<void> {
    // The widget may have reported null, in which case the saved address is sent.
    const address = this.address ?? this.edited;
    if (!address) return;
    await this.once(async () => {
      await send(address);
      // The buttons follow even if the reload fails.
      if (this.session.currentUser) this.session.currentUser[role] = address.id ?? null;
      await this.userService.reloadProfileQuietly();
    });
  }
}
