import { booleanAttribute, Directive, EventEmitter, inject, Input, Output, ViewContainerRef } from '@angular/core';
import { SelectPickContext, SelectPickDone } from '@core/models/dialogs';
import { AppService } from '@core/services/ui/app.service';
import { ModalService } from '@core/services/ui/modal.service';
import { FormWidget } from './form-widget';

/** A field whose value is chosen on a wheel at the foot of the screen. */
@Directive()
export abstract class PickField<T> extends FormWidget<T> {
  @Input({ required: true }) label = '';
  @Input({ transform: booleanAttribute }) required = false;
  /** The label stands beside the value, not above it. */
  @Input({ transform: booleanAttribute }) horizontal = false;
  /** After DONE, also for the same value as before. */
  @Output() readonly picked = new EventEmitter<T>();

  protected value: T | null = null;
  protected isOpen = false;
  private readonly app = inject(AppService);
  private readonly modal = inject(ModalService);
  private readonly view = inject(ViewContainerRef);

  protected abstract get text(): string;

  /** Nothing when no value was chosen. */
  protected abstract pick(): Promise<T | undefined>;

  writeValue(value: unknown): void {
    this.value = (value ?? null) as T | null;
  }

  protected async onTap(): Promise<void> {
    if (this.isOpen) return;
    this.isOpen = true;
    this.app.hideKeyboard();
    this.touch();
    const value = await this.pick().finally(() => (this.isOpen = false));
    if (value === undefined) return;
    this.value = value;
    this.report(value);
    this.picked.emit(value);
  }

  protected async openWheel(context: SelectPickContext): Promise<SelectPickDone | undefined> {
    const answer = await this.modal.openSelectPickV2(this.view, context).catch(() => undefined);
    return answer?.status === 'OK' ? answer : undefined;
  }
}
