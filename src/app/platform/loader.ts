import { Injectable, NgZone } from '@angular/core';
import { Subscription, timer } from 'rxjs';
import { PageStack } from './page-stack';

/** To make the app inert has the browser style all of it anew, twice. For so short a time the layer is enough. */
const INERT_AFTER_MS = 300;

/** The busy layer over everything. What lies below can't be touched, and loses the keyboard. */
@Injectable({ providedIn: 'root' })
export class LoaderOverlay {
  /** Resolves when the loader that is shown has gone. */
  gone = Promise.resolve();
  private tellGone = () => {};
  private layer: HTMLElement | null = null;
  private blocked: HTMLElement[] = [];
  private blocking?: Subscription;
  private focus: Element | null = null;

  constructor(
    private readonly zone: NgZone,
    private readonly pages: PageStack,
  ) {}

  get isShown(): boolean {
    return this.layer !== null;
  }

  show(message: string): void {
    if (this.layer) return;
    const layer = document.createElement('div');
    layer.className = 'loader-layer';
    layer.setAttribute('role', 'status');
    const box = document.createElement('div');
    box.className = 'loader-box';
    const ring = document.createElement('span');
    ring.className = 'loader-ring';
    box.append(ring, message);
    layer.append(box);

    this.blocked = [...document.querySelectorAll<HTMLElement>('ns-app, dialog.modal')].filter((part) => !part.inert);
    this.takeFocus();
    for (const part of this.blocked) part.ariaHidden = 'true';
    // Beside an open dialog the layer is inert itself, and taps would fall through it.
    if (document.querySelector('dialog[open]')) this.block();
    else this.blocking = this.zone.runOutsideAngular(() => timer(INERT_AFTER_MS).subscribe(() => this.block()));
    document.body.append(layer);
    // Only the top layer lies over these, and to enter it has the browser style the page at once, even one that is leaving.
    if (document.querySelector('dialog[open], [popover]')) {
      layer.popover = 'manual';
      layer.showPopover?.();
    }
    this.layer = layer;
    this.gone = this.pages.busy = new Promise((resolve) => (this.tellGone = resolve));
  }

  hide(): void {
    if (!this.layer) return;
    this.layer.remove();
    this.layer = null;
    this.pages.busy = undefined;
    this.tellGone();
    this.blocking?.unsubscribe();
    for (const part of this.blocked) Object.assign(part, { inert: false, ariaHidden: null });
    this.blocked = [];
    if (this.focus instanceof HTMLElement && this.focus.isConnected && document.activeElement === document.body) {
      this.focus.focus({ preventScroll: true });
    }
    this.focus = null;
  }

  private block(): void {
    this.takeFocus();
    for (const part of this.blocked) part.inert = true;
  }

  /** Or the next key would press the same button again. */
  private takeFocus(): void {
    const { activeElement } = document;
    if (!(activeElement instanceof HTMLElement) || !this.blocked.some((part) => part.contains(activeElement))) return;
    this.focus = activeElement;
    activeElement.blur();
  }
}
