import { Injectable } from '@angular/core';
import type { Address } from '../../models/address';
import type { Json } from '../../models/json';
import { SameSentOnce } from './sent-once';
import { SessionService } from './session.service';
import { type AddressList, UserService } from './user.service';

export const ADDRESS_DETAILS = [
  'buildingBlock',
  'gateCode',
  'floor',
  'apartment',
  'suite',
  'elevator',
  'flightOfStairs',
  'managementName',
  'managementPhone',
] as const;

export type AddressDetail = (typeof ADDRESS_DETAILS)[number];

/** The user's saved addresses. */
@Injectable({ providedIn: 'root' })
export class AddressBook {
  private readonly adding = new SameSentOnce<AddressList>();
  /** What the book held before the last try to add to it. */
  private former: readonly Address['id'][] = [];

  constructor(
    private readonly session: SessionService,
    private readonly userService: UserService,
  ) {
    session.envSessionWiped.subscribe(() => this.adding.forget());
  }

  get addresses(): Address[] {
    return this.session.currentUser?.addresses ?? [];
  }

  /**
   * The entry that an address stands for. It must agree in these details; the others may come from the book, unless it
   * has several flats to choose from.
   */
  find(address: Address, details: readonly AddressDetail[] = detailsOf(address)): Address | undefined {
    const sameHouse = this.addresses.filter(
      (entry) => isSamePlace(entry, address) && plain(entry.lineOne) === plain(address.lineOne),
    );
    const [first, ...others] = sameHouse.filter((entry) => agree(details, entry, address));
    return (
      this.addresses.find(({ id }) => id && id === address.id) ??
      sameHouse.find((entry) => agree(ADDRESS_DETAILS, entry, address)) ??
      (others.every((entry) => agree(ADDRESS_DETAILS, entry, first)) ? first : undefined)
    );
  }

  /**
   * Stores it as a new entry, also after a lost answer only once. Resolves with the entry as the answer has it, or after
   * a lost one as the profile does. The profile is to be reloaded then.
   */
  async add(address: Address): Promise<Json | undefined> {
    const { id: _, ...request } = address.toRequestData();
    const answer = await this.adding.send(
      request,
      (late) => {
        this.former = this.addresses.map(({ id }) => id);
        return this.userService.addAddress(request, late);
      },
      async () => {
        await this.userService.reloadProfile();
        const entry = this.addresses.find(
          (entry) =>
            !this.former.includes(entry.id) &&
            plain(entry.lineOne) === plain(address.lineOne) &&
            agree(ADDRESS_DETAILS, entry, address),
        );
        return entry && { addresses: [entry] };
      },
    );
    return answer?.addresses?.at(-1);
  }
}

/** Flats of one house share their coordinates. */
export function isSamePlace(one: Address, other: Address | null): boolean {
  return !!one.latitude && !!one.longitude && one.latitude === other?.latitude && one.longitude === other.longitude;
}

export function detailsOf(address: Address | null): AddressDetail[] {
  return ADDRESS_DETAILS.filter((detail) => plain(address?.[detail]));
}

function agree(details: readonly AddressDetail[], one: Address, other: Address): boolean {
  return details.every((detail) => plain(one[detail]) === plain(other[detail]));
}

function plain(value: unknown): string {
  return String(value ?? '')
    .trim()
    .toLowerCase();
}
