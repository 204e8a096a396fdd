import { ChangeDetectionStrategy, Component, EventEmitter, Input, OnInit, Output, DestroyRef } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { timer } from 'rxjs';
import { HActionBarComponent } from '@shared/h-action-bar/h-action-bar.component';
import { HButtonComponent } from '@shared/h-button/h-button.component';

/** What stands at the end of a form that was sent; its button is the only way on. */
@Component({
  selector: 'sent-confirmation',
  templateUrl: './confirmation.component.html',
  styleUrl: './confirmation.component.scss',
  imports: [HActionBarComponent, HButtonComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class ConfirmationComponent implements OnInit {
  @Input() button = '';
  @Input() isBold = false;
  @Output() readonly goOn = new EventEmitter<void>();
  renderView = false;

  constructor(private readonly destroyRef: DestroyRef) {}

  /** A second tap on the form's button must not reach the one of this screen. */
  ngOnInit(): void {
    timer(300)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(() => (this.renderView = true));
  }
}
