import { EventEmitter } from '@angular/core';
import { firstValueFrom } from 'rxjs';

/** One of the four warning dialogs: the event that asks for it and the one that tells that it has closed. */
export interface Warning {
  open: EventEmitter<void>;
  closed: EventEmitter<void>;
  mark: (isOpen: boolean) => void;
}

/** Shows warnings one at a time. Whoever asks for one that is already shown or waiting gets that one's end. */
export class WarningQueue {
  private readonly pending = new Map<Warning, Promise<void>>();
  private tail: Promise<unknown> = Promise.resolve();

  constructor(private readonly isRefused: () => boolean) {}

  show(warning: Warning): Promise<void> {
    if (this.isRefused()) return Promise.reject();
    const pending = this.pending.get(warning);
    if (pending) return pending;

    warning.mark(true);
    const turn = this.tail.then(() => this.open(warning));
    const shown = turn.finally(() => {
      this.pending.delete(warning);
      warning.mark(false);
    });
    this.pending.set(warning, shown);
    this.tail = shown.catch(() => {});
    return shown;
  }

  private async open(warning: Warning): Promise<void> {
    if (this.isRefused()) throw undefined;
    const closed = firstValueFrom(warning.closed, { defaultValue: undefined });
    warning.open.emit();
    await closed;
  }
}
