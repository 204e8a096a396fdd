/*
 * Asks the system for permissions, keeps the last answer for each kind and emits it to the app.
 * The init methods turn any failure into a plain false and pass the answer to the shared store
 * step, which saves it, emits it and, at the first answer of a kind, starts a check that repeats
 * every second. That check goes back through the same step when the system's answer differs from
 * the saved one, so getters and emitters stay in agreement.
 */
import { EventEmitter, Injectable } from '@angular/core';
import { timer } from 'rxjs';
import { Device } from '@platform/device';
import { PermissionKind, PermissionRationale, Permissions } from '@platform/permissions';

const MONITOR_MS = 1000;

/** What Android shows when it wants the app to explain itself. */
export const permissionRationales: Record<PermissionKind, PermissionRationale> = {
  location: {
    title: 'Location permission',
    message:
      'Vendaro® Driver needs access to your location. It allows application to use precise location of your device. This is required for normal functionality of the app and maps.',
  },
  camera: {
    title: 'Camera permission',
    message:
      'Camera is being used to capture photo(s) to be solely utilized in the verification process of item(s) that is to be delivered by use of this service.',
  },
  photo: {
    title: 'Photo library permission',
    message:
      'Photo library is being used to get photo(s) to be solely utilized in the verification process of item(s) that is to be delivered by use of this service.',
  },
  callPhone: {
    title: 'Phone call permission',
    message: 'Allow the App to make emergency calls.',
  },
};

/** What the user allows the app. Null until first asked; from then on it follows the system's settings. */
@Injectable({ providedIn: 'root' })
export class SystemPermissionsService {
  readonly envPermLocation = new EventEmitter<boolean>();
  readonly envPermCamera = new EventEmitter<boolean>();
  readonly envPermPhoto = new EventEmitter<boolean>();
  readonly envPermCallPhone = new EventEmitter<boolean>();

  private readonly events: Record<PermissionKind, EventEmitter<boolean>> = {
    location: this.envPermLocation,
    camera: this.envPermCamera,
    photo: this.envPermPhoto,
    callPhone: this.envPermCallPhone,
  };
  /**
   * A missing entry means not asked yet, which the getters turn into null; false is a real answer.
   * The first entry of a kind also marks that its monitor has been started.
   */
  private readonly known = new Map<PermissionKind, boolean>();

  constructor(
    private readonly permissions: Permissions,
    private readonly device: Device,
  ) {}

  get isPermLocation(): boolean | null {
    return this.known.get('location') ?? null;
  }

  get isPermCamera(): boolean | null {
    return this.known.get('camera') ?? null;
  }

  get isPermPhoto(): boolean | null {
    return this.known.get('photo') ?? null;
  }

  get isPermCallPhone(): boolean | null {
    return this.known.get('callPhone') ?? null;
  }

  initPermissionLocation(): Promise<boolean> {
    return this.init('location');
  }

  initPermissionCallPhone(): Promise<boolean> {
    return this.init('callPhone');
  }

  initPermissionPhoto(): Promise<boolean> {
    return this.init('photo');
  }

  /**
   * The camera has its own request call and skips the check beforehand, but its monitor uses the
   * same check as the other kinds.
   */
  async initPermissionCamera(): Promise<boolean> {
    return this.store('camera', await this.permissions.requestCamera().catch(() => false));
  }

  private async init(kind: PermissionKind): Promise<boolean> {
    return this.store(kind, await this.ask(kind).catch(() => false));
  }

  private async ask(kind: PermissionKind): Promise<boolean> {
    const answer = await this.permissions.check(kind);
    if (answer === 'authorized') return true;
    // On iOS a phone call permission that isn't already authorized counts as refused, without a
    // request.
    if (kind === 'callPhone' && this.device.isIos) return false;
    return (await this.permissions.request(kind, { rationale: permissionRationales[kind] })) === 'authorized';
  }

  private store(kind: PermissionKind, isAllowed: boolean): boolean {
    // Must be read before the map is written, or no kind would ever look new and no monitor would
    // start.
    const isFirst = !this.known.has(kind);
    this.known.set(kind, isAllowed);
    // The map is written first, so a listener that reads the getter during this event finds the
    // new value.
    this.events[kind].emit(isAllowed);
    if (isFirst) this.monitor(kind);
    return isAllowed;
  }

  private monitor(kind: PermissionKind): void {
    // A single-shot timer, set again only after the check has answered, so that slow checks of one
    // kind never overlap.
    timer(MONITOR_MS).subscribe(async () => {
      try {
        const isAllowed = (await this.permissions.check(kind)) === 'authorized';
        if (isAllowed !== this.known.get(kind)) this.store(kind, isAllowed);
        this.monitor(kind);
      } catch {
        // The system no longer tells: the last answer stands.
      }
    });
  }
}
