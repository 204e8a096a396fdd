import { Injectable } from '@angular/core';

/** The busy layer over everything. What lies below can't be touched or reached by keyboard. */
@Injectable({ providedIn: 'root' })
export class LoaderOverlay {
  private layer: HTMLElement | null = null;
  private blocked: HTMLElement[] = [];
  private focus: Element | null = null;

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

    this.focus = document.activeElement;
    this.blocked = [...document.querySelectorAll<HTMLElement>('ns-app, dialog.modal')].filter((part) => !part.inert);
    for (const part of this.blocked) part.inert = true;
    document.body.append(layer);
    // Only the top layer lies over these, and to enter it has the browser style the page at once, even one that is leaving.
    if (document.querySelector('dialog[open], [popover]')) {
      layer.popover = 'manual';
      layer.showPopover?.();
    }
    this.layer = layer;
  }

  hide(): void {
    if (!this.layer) return;
    this.layer.remove();
    this.layer = null;
    for (const part of this.blocked) part.inert = false;
    this.blocked = [];
    if (this.focus instanceof HTMLElement && this.focus.isConnected && document.activeElement === document.body) {
      this.focus.focus({ preventScroll: true });
    }
    this.focus = null;
  }
}
