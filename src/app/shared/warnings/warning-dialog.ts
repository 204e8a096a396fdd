import { Directive, EventEmitter, OnDestroy } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { timer } from 'rxjs';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { DialogContext } from '@platform/dialogs';

/** Requests wait for a warning's close event, so it comes exactly once, however the dialog goes. */
@Directive()
export abstract class WarningDialog implements OnDestroy {
  /** The card comes a moment later than the dialog, so that a tap meant for the screen below hits no button. */
  renderView = false;
  private isReleased = false;

  constructor(
    private readonly dialog: DialogContext<unknown, void>,
    private readonly closeEvent: EventEmitter<void>,
    loader: LoadingIndicatorService,
  ) {
    loader.hideLoader();
    timer(300)
      .pipe(takeUntilDestroyed())
      .subscribe(() => (this.renderView = true));
  }

  onTryAgain(): void {
    this.close();
  }

  ngOnDestroy(): void {
    this.release();
  }

  protected close(): void {
    this.release();
    this.dialog.close();
  }

  private release(): void {
    if (this.isReleased) return;
    this.isReleased = true;
    this.closeEvent.emit();
  }
}
