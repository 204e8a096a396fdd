/*
 * Lists the saved addresses of the current user and leads to the editor for adding or changing
 * one. The list isn't kept here: it is read from the session's user on each access, so a profile
 * reload or a change made by the editor shows up without any copying. In load mode the page is
 * also a step of the driver check, and closing it either continues that check or leaves for the
 * start menu.
 */
import { ChangeDetectionStrategy, Component, OnInit, ViewContainerRef } from '@angular/core';
import { filter } from 'rxjs';
import type { Address } from '@core/models/address';
import { User } from '@core/models/user';
import { DriverService } from '@core/services/drivers/driver.service';
import { LiveContent } from '@core/services/live/live-content';
import { LoadService } from '@core/services/session/load.service';
import { SessionService } from '@core/services/session/session.service';
import { UserService } from '@core/services/session/user.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';
import { confirm } from '@shared/confirm/confirm';
import { JobAddressComponent } from '@shared/job/job-address/job-address.component';
import { PageFrame } from '@shared/page-frame';

/** The address book. In load mode it holds a driver until there is a default address. */
@Component({
  selector: 'edit-address-page',
  templateUrl: './edit-address-page.component.html',
  styles: `
    .card {
      display: grid;
      gap: 12px;
    }
    .empty {
      width: 100%;
    }
    .tag {
      justify-self: start;
    }
  `,
  host: { class: 'scenery' },
  imports: [PageFrame, JobAddressComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class EditAddressPageComponent implements OnInit {
  readonly isLoadType = this.page.data['type'] === 'load';

  private readonly once = runOnce(this.loader);
  /**
   * Besides the first load, the profile is fetched again when the page is entered, but only if the
   * user service says that the profile is behind. An ordinary return from the editor therefore
   * costs no request.
   */
  private readonly profile = new LiveContent({
    load: () => this.userService.reloadProfile(),
    news: [this.page.entered.pipe(filter(() => this.userService.isProfileBehind))],
  });

  constructor(
    private readonly page: PageContext,
    private readonly app: AppService,
    private readonly session: SessionService,
    private readonly userService: UserService,
    private readonly loadService: LoadService,
    private readonly driverService: DriverService,
    private readonly loader: LoadingIndicatorService,
    private readonly vcRef: ViewContainerRef,
  ) {}

  get user(): User | undefined {
    return this.session.currentUser;
  }

  /**
   * Without a user, or before the addresses are there, the list is empty and not undefined, so
   * callers can loop over it directly.
   */
  get addresses(): Address[] {
    return this.user?.addresses ?? [];
  }

  /**
   * The refresh brings no loader of its own, because one may already be up. That one is hidden
   * only if this page is still in view by then, since otherwise it may belong to another page.
   */
  ngOnInit(): void {
    // The driver check has left its loader standing.
    void this.profile.refresh({ loader: false }).then(() => this.page.inView && this.loader.hideIdleLoader());
  }

  /**
   * One address can have both roles. With default id 3 and shipping id 3, address 3 gets
   * "DEFAULT,MAILING ADDRESS"; with shipping id 5 it gets "DEFAULT ADDRESS", and an address
   * without a role gets an empty text.
   */
  tagOf({ id }: Address): string {
    const roles = [id === this.user?.defaultAddressId && 'DEFAULT', id === this.user?.shippingAddressId && 'MAILING'];
    return roles.some(Boolean) ? `${roles.filter(Boolean).join(',')} ADDRESS` : '';
  }

  addAddresse(): void {
    void this.app.goRoute(['consumer_editor_address']);
  }

  editAddresse({ id }: Address): void {
    void this.app.goRoute(['consumer_editor_address', id]);
  }

  goPrev(): void {
    this.app.goBack();
  }

  async goClose(): Promise<void> {
    // A default id alone isn't enough: it must belong to one of the listed addresses before the
    // driver check goes on.
    if (this.addresses.some(({ id }) => id === this.user?.defaultAddressId)) {
      return this.once(() => this.loadService.goCheckDriverErrorRegitry());
    }
    // Without a default address the check isn't run again. The only way on from here is the start
    // menu, and a cancelled question leaves the page as it was.
    const isLeaving = await confirm(this.vcRef, {
      title: 'Back',
      type: 'ok&cancel',
      typeColor: 'okWar',
      messages: [{ style: 'default', message: 'Are you sure you want to quit? Unsaved progress will be lost.' }],
    });
    if (isLeaving) await this.driverService.goStartMenu();
  }
}
