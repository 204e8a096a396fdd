/*
 * Offers the two kinds of account in a dialog and closes it with the one chosen, or with null. The
 * choices appear only after a short wait, so that the tap that opened the dialog cannot also pick
 * one.
 */
import { ChangeDetectionStrategy, Component, ElementRef } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { timer } from 'rxjs';
import { SignUpRole } from '@core/models/dialogs';
import { DialogContext } from '@platform/dialogs';
import { waitForRest } from '@platform/stray-taps';
import { DialogNameDirective } from '@shared/dialog-card/dialog-name.directive';

/** Asks a new user which account to create. */
@Component({
  selector: 'h-sign-up-modal-v2',
  templateUrl: './h-sign-up-modal-v2.component.html',
  styleUrl: './h-sign-up-modal-v2.component.scss',
  imports: [DialogNameDirective],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HSignUpModalV2Component {
  renderView = false;

  constructor(
    private readonly dialog: DialogContext<unknown, SignUpRole>,
    element: ElementRef<HTMLElement>,
  ) {
    // A second tap on SIGN UP would choose the account that comes up there.
    waitForRest(element.nativeElement);
    // Called without a DestroyRef, takeUntilDestroyed works only in an injection context, so this
    // has to stay in the constructor.
    timer(300)
      .pipe(takeUntilDestroyed())
      .subscribe(() => (this.renderView = true));
  }

  /**
   * The login page reads 0 as a customer and 1 as a driver.
   */
  onGoType(role: 0 | 1): void {
    this.dialog.close(role);
  }

  onCloseBtn(): void {
    this.dialog.close(null);
  }
}
