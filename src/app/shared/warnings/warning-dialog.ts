import { Directive, EventEmitter, OnDestroy } from '@angular/core';
import { DialogContext } from '../../platform/dialogs';

/** Requests wait for the close event of a warning, so it comes exactly once, however the dialog goes. */
@Directive()
export abstract class WarningDialog implements OnDestroy {
  private released = false;

  constructor(
    private readonly dialog: DialogContext<unknown, void>,
    private readonly closeEvent: EventEmitter<void>,
  ) {}

  ngOnDestroy(): void {
    this.release();
  }

  protected close(): void {
    this.release();
    this.dialog.close();
  }

  private release(): void {
    if (this.released) return;
    this.released = true;
    this.closeEvent.emit();
  }
}
