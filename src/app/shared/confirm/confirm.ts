import { ViewContainerRef } from '@angular/core';
import { HMessageModalComponent } from '../h-message-modal/h-message-modal.component';

/** The inputs of `h-message-modal`, with its defaults. */
export type Question = Partial<
  Pick<
    HMessageModalComponent,
    | 'title'
    | 'type'
    | 'typeColor'
    | 'btnOkColor'
    | 'btnCancelColor'
    | 'okLabelBtn'
    | 'cancelLabelBtn'
    | 'messages'
    | 'replyFromNewLine'
    | 'keyBlockOkButton'
    | 'hitBlockOkButtonInput'
    | 'fixed'
  >
>;

export interface TextQuestion extends Question {
  isTextField: true;
  textFieldLabel?: string;
  textFieldValue?: string;
  /** OK leaves the question open while this refuses the text. */
  accepts?: (text: string) => boolean;
}

/**
 * Asks in a layer over the caller's page or dialog. OK answers true, or the field's text. Every other way out answers
 * false, or null in place of a text, and so does the end of the caller.
 */
export function confirm(vcRef: ViewContainerRef, question: TextQuestion): Promise<string | null>;
export function confirm(vcRef: ViewContainerRef, question: Question): Promise<boolean>;
export function confirm(vcRef: ViewContainerRef, question: Question | TextQuestion): Promise<string | boolean | null> {
  const { accepts, ...inputs } = question as Partial<TextQuestion>;
  const layer = vcRef.createComponent(HMessageModalComponent, { injector: vcRef.injector });
  for (const [name, value] of Object.entries(inputs)) if (value !== undefined) layer.setInput(name, value);
  // Angular puts it beside the caller: for a page that is outside of it, where it would stay over the next one.
  const caller: HTMLElement = vcRef.element.nativeElement;
  (caller.closest('dialog, .page') ?? caller).append(layer.location.nativeElement);
  layer.changeDetectorRef.detectChanges();

  return new Promise((resolve) => {
    layer.onDestroy(() => resolve(inputs.isTextField ? null : false));
    layer.instance.envCancel.subscribe(() => layer.destroy());
    layer.instance.envOk.subscribe((text) => {
      if (accepts && !accepts(text ?? '')) return;
      resolve(text ?? true);
      layer.destroy();
    });
  });
}
