import {
  ApplicationRef,
  ComponentRef,
  createComponent,
  EnvironmentInjector,
  Injectable,
  Injector,
  NgZone,
  Type,
} from '@angular/core';
import { Subscription } from 'rxjs';
import { Layers } from './layers';
import { PageContext } from './page-stack';
import { raiseToasts } from './toasts';

/** What a dialog component injects: what it was opened with, and the way to answer. */
export class DialogContext<C = unknown, R = unknown> {
  constructor(
    readonly context: C,
    readonly close: (result?: R) => void,
  ) {}
}

export interface DialogOptions<C> {
  context?: C;
  fullscreen?: boolean;
  /** Back key, Escape and a tap beside the dialog close it without a result. */
  cancelable?: boolean;
  /** The dialog goes when this page goes. */
  owner?: PageContext | null;
  /** It goes as soon as another page comes over its own, too. */
  isBrief?: boolean;
  /** Asked once the dialog's code is there. */
  isStillWanted?: () => boolean;
}

interface OpenDialog {
  element: HTMLDialogElement;
  cancelable: boolean;
  layers: Layers;
  close: (result?: unknown) => void;
}

/**
 * Opens components as modal dialogs. The component's host is centred in the screen; `align-self` and `width`
 * on its `:host` place it otherwise.
 */
@Injectable({ providedIn: 'root' })
export class Dialogs {
  private readonly stack: OpenDialog[] = [];

  constructor(
    private readonly app: ApplicationRef,
    private readonly environment: EnvironmentInjector,
    private readonly injector: Injector,
    private readonly zone: NgZone,
  ) {}

  /** How many lie over one another. */
  get size(): number {
    return this.stack.length;
  }

  /** What the dialog on top has drawn over itself. */
  get layers(): Layers | undefined {
    return this.stack.at(-1)?.layers;
  }

  async open<C, R>(load: () => Promise<Type<unknown>>, options: DialogOptions<C> = {}): Promise<R | undefined> {
    // A second tap, while the dialog's code is still coming, would open a second one.
    document.body.style.pointerEvents = 'none';
    const type = await load().finally(() => (document.body.style.pointerEvents = ''));
    // The user has gone on while the dialog's code was coming.
    if ((options.owner && !options.owner.inView) || options.isStillWanted?.() === false) return undefined;
    return this.zone.run(() => new Promise((resolve, reject) => this.show(type, options, resolve, reject)));
  }

  /** The back key, for the dialog on top. */
  back(): void {
    const top = this.stack.at(-1);
    if (top?.cancelable) top.close();
  }

  private show<C, R>(
    type: Type<unknown>,
    { context, fullscreen, cancelable = false, owner, isBrief }: DialogOptions<C>,
    resolve: (result?: R) => void,
    reject: (error: unknown) => void,
  ): void {
    const element = document.createElement('dialog');
    element.className = fullscreen ? 'modal modal-full' : 'modal';
    // Closing by the browser itself would leave the caller waiting.
    element.setAttribute('closedby', 'none');

    let open = true;
    let component: ComponentRef<unknown> | undefined = undefined;
    const ownerGone = new Subscription();
    const close = (result?: R) => {
      if (!open) return;
      // Asked to close while it is still being made.
      if (!component) return queueMicrotask(() => close(result));
      open = false;
      this.zone.run(() => {
        this.stack.splice(this.stack.indexOf(entry), 1);
        if (element.open) element.close?.();
        element.remove();
        raiseToasts();
        ownerGone.unsubscribe();
        component?.destroy();
        resolve(result);
      });
    };
    const entry: OpenDialog = { element, cancelable, layers: new Layers(), close: close as OpenDialog['close'] };
    const providers = [
      { provide: DialogContext, useValue: new DialogContext<C | undefined, R>(context, close) },
      { provide: Layers, useValue: entry.layers },
    ];
    component = this.create(type, element, owner, providers, reject);
    if (!component) {
      open = false;
      return;
    }
    ownerGone.add(owner?.destroyed.subscribe(() => close()));
    if (isBrief) ownerGone.add(owner?.left.subscribe(() => close()));
    this.stack.push(entry);
    raiseToasts();

    element.addEventListener('cancel', (event) => event.preventDefault());
    element.addEventListener('close', () => open && element.isConnected && element.showModal());
    element.addEventListener('keydown', (event) => {
      if (event.key !== 'Escape' || event.defaultPrevented) return;
      event.preventDefault();
      if (cancelable) close();
    });
    // Not at the finger's touch: the rest of that tap would then press what lies below.
    element.addEventListener('click', (event) => cancelable && event.target === element && close());
  }

  private create(
    type: Type<unknown>,
    element: HTMLDialogElement,
    owner: PageContext | null | undefined,
    providers: { provide: unknown; useValue: unknown }[],
    reject: (error: unknown) => void,
  ): ComponentRef<unknown> | undefined {
    if (owner) providers.push({ provide: PageContext, useValue: owner });
    let component: ComponentRef<unknown> | undefined;
    try {
      component = createComponent(type, {
        environmentInjector: this.environment,
        elementInjector: Injector.create({ parent: this.injector, providers: providers as never }),
      });
      element.append(component.location.nativeElement);
      document.body.append(element);
      this.app.attachView(component.hostView);
      component.changeDetectorRef.detectChanges();
      if (element.showModal) element.showModal();
      else element.setAttribute('open', '');
      return component;
    } catch (error) {
      component?.destroy();
      element.remove();
      reject(error);
      return undefined;
    }
  }
}
