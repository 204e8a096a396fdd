import { EventEmitter, Injectable, Type, ViewContainerRef } from '@angular/core';
import { Dialogs } from '@platform/dialogs';
import { PageContext } from '@platform/page-stack';
import {
  BillingAddressContext,
  BillingAddressResult,
  ImageRecord,
  MessageLine,
  MessageModalNativeContext,
  MessageModalNativeResult,
  MessageModalV2Context,
  MessageModalV2Result,
  SelectPickContext,
  SelectPickResult,
} from '../../models/dialogs';
import { AppService } from './app.service';

export type MessageOptions = Partial<Omit<MessageModalV2Context, 'title' | 'messages'>>;

/** A dialog's class, or a function that brings its code when it is needed. */
export type DialogSource = Type<unknown> | (() => Promise<Type<unknown>>);

interface Opening {
  context: unknown;
  fullscreen?: boolean;
  cancelable?: boolean;
  /** The pickers leave the flag alone, so that the busy layer may cover them. */
  marks?: boolean;
  isBrief?: boolean;
}

/** The one door to dialogs. Each opener resolves with the dialog's answer, or with nothing when it was dismissed. */
@Injectable({ providedIn: 'root' })
export class ModalService {
  /** A dialog opened here has closed; the native message dialog tells its result. */
  readonly modalClosed = new EventEmitter<unknown>();

  constructor(
    private readonly dialogs: Dialogs,
    private readonly app: AppService,
  ) {
    app.envCloseCurrentModal.subscribe(() => (app.isModalShowed = app.isFullScreanMap));
  }

  /** For choices: it goes when its page is covered. */
  showModal<R>(vcRef: ViewContainerRef, context: unknown, component: DialogSource): Promise<R | undefined> {
    return this.open(vcRef, loader(component), { context, cancelable: true, marks: true, isBrief: true });
  }

  /** For the warnings: whoever asked for one waits until its button is pressed. */
  showFixedModal<R>(vcRef: ViewContainerRef, context: unknown, component: DialogSource): Promise<R | undefined> {
    return this.open(vcRef, loader(component), { context, marks: true });
  }

  showModalFullscreen<R>(vcRef: ViewContainerRef, context: unknown, component: DialogSource): Promise<R | undefined> {
    return this.open(vcRef, loader(component), { context, fullscreen: true, marks: true });
  }

  showMessageModalV2(
    vcRef: ViewContainerRef,
    title: string,
    messages: readonly MessageLine[],
    options: MessageOptions = {},
  ): Promise<MessageModalV2Result> {
    const { type, typeColor, okLabelBtn, cancelLabelBtn } = options;
    const given = Object.entries({ type, typeColor, okLabelBtn, cancelLabelBtn }).filter(([, value]) => value);
    return this.openMessage(vcRef, { title, messages, ...Object.fromEntries(given) });
  }

  showImageConfirmModalV2(
    vcRef: ViewContainerRef,
    title: string,
    messages: readonly MessageLine[],
    options: MessageOptions & { imgObj?: ImageRecord } = {},
  ): Promise<MessageModalV2Result> {
    const given = Object.entries(options).filter(([, value]) => value);
    return this.openMessage(vcRef, { title, messages, ...Object.fromEntries(given) });
  }

  /** Doesn't stack: resolves with nothing at once while another dialog is up. A brief one goes when its page is covered. */
  async showMessageModalNativeModal(
    vcRef: ViewContainerRef,
    context: MessageModalNativeContext,
    { isBrief = false } = {},
  ): Promise<MessageModalNativeResult | undefined> {
    if (this.app.isNewAppVersion) throw undefined;
    if (this.app.isModalShowed) return undefined;
    const load = () =>
      import('@shared/h-message-modal-native/h-message-modal-native.component').then(
        (file) => file.HMessageModalNativeComponent,
      );
    return this.open(vcRef, load, { context, marks: true, isBrief }, true);
  }

  openSelectPickV2(vcRef: ViewContainerRef, context: SelectPickContext): Promise<SelectPickResult> {
    const load = () =>
      import('@shared/h-select-pick-v2/h-select-pick-v2.component').then((file) => file.HSelectPickV2Component);
    return this.open(vcRef, load, { context, cancelable: true, isBrief: true });
  }

  openSelectBillingAddress(vcRef: ViewContainerRef, context: BillingAddressContext): Promise<BillingAddressResult> {
    const load = () =>
      import('@shared/h-billing-address-modal/h-billing-address-modal.component').then(
        (file) => file.HBillingAddressModalComponent,
      );
    return this.showModal(vcRef, context, load);
  }

  private openMessage(vcRef: ViewContainerRef, context: MessageModalV2Context): Promise<MessageModalV2Result> {
    const load = () =>
      import('@shared/h-message-modal-v2/h-message-modal-v2.component').then((file) => file.HMessageModalV2Component);
    return this.open(vcRef, load, { context, cancelable: true, marks: true });
  }

  private async open<R>(
    vcRef: ViewContainerRef,
    load: () => Promise<Type<unknown>>,
    { marks, ...how }: Opening,
    isNotice = false,
  ): Promise<R | undefined> {
    if (this.app.isNewAppVersion) throw undefined;
    const unmark = marks ? this.app.markModal() : undefined;
    // A notice closes itself on this event, but can't hear it while its code is still coming.
    let isWanted = true;
    const callOff = isNotice ? this.app.envCloseCurrentModal.subscribe(() => (isWanted = false)) : undefined;
    try {
      const owner = vcRef.injector.get(PageContext, null);
      const options = { ...how, owner, isStillWanted: () => isWanted };
      const result = await this.dialogs.open<unknown, R>(load, options);
      unmark?.();
      this.modalClosed.emit(isNotice ? result : undefined);
      return result;
    } catch (error) {
      unmark?.();
      throw error;
    } finally {
      callOff?.unsubscribe();
    }
  }
}

function loader(component: DialogSource): () => Promise<Type<unknown>> {
  // Component classes carry Angular's definition; a plain function is the import itself.
  return 'ɵcmp' in component ? async () => component as Type<unknown> : (component as () => Promise<Type<unknown>>);
}
