/*
 * Takes the stores from its parent and reports back through two events, one carrying the picked
 * store and one carrying nothing. It keeps no choice of its own, so acting on either is up to the
 * parent.
 */
import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import type { StoreManagement } from '@core/models';
import { InlineDialogDirective } from '@shared/inline-dialog/inline-dialog.directive';

/** The stores to choose from, over the lower half of the page. */
@Component({
  selector: 'store-list',
  templateUrl: './store-list.component.html',
  styleUrl: './store-list.component.scss',
  imports: [InlineDialogDirective],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class StoreListComponent {
  @Input({ required: true }) stores!: readonly StoreManagement[];
  @Output() readonly chosen = new EventEmitter<StoreManagement>();
  @Output() readonly closed = new EventEmitter<void>();
}
