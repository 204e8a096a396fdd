/*
 * Asks for the kind of delivery in two steps and closes the dialog with the answer. The pages
 * table holds the cards of each step, and a card's leadsTo either moves stepId to another page or
 * is itself the result.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DialogContext } from '@platform/dialogs';
import { DialogNameDirective } from '@shared/dialog-card/dialog-name.directive';
import { type TypeCard, typeCards } from './type-cards';

type DeliveryType = 'new_small' | 'new_big' | 'used_small' | 'used_big';
export type SelectTypeResult = DeliveryType | 'CANCEL';

/** Leads to a page of the chooser, or is a type. */
type Choice = TypeCard & { leadsTo: number | DeliveryType };

/**
 * Needs an entry in typeCards for the type: spreading undefined adds nothing and would leave a
 * card without label, picture and colour.
 */
const size = (type: DeliveryType): Choice => ({ ...typeCards[type], leadsTo: type });

/**
 * A numeric leadsTo is an index into this array, so reordering the pages means changing those
 * numbers. The first page keeps only the background colour of the cards it spreads.
 */
const pages: Choice[][] = [
  [
    {
      ...typeCards['new_big'],
      label: 'New and Retail items',
      img: 'assets/img/create_job/ico_items_new.png',
      leadsTo: 1,
    },
    {
      ...typeCards['used_big'],
      label: 'Used and General items',
      img: 'assets/img/create_job/ico_items_used.png',
      leadsTo: 2,
    },
  ],
  [size('new_small'), size('new_big')],
  [size('used_small'), size('used_big')],
];

/** Turns "items" into one of the four kinds of delivery, in two taps. */
@Component({
  selector: 'select-type-job-modal',
  templateUrl: './select-type-job-modal.component.html',
  styleUrl: './select-type-job-modal.component.scss',
  imports: [DialogNameDirective],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class SelectTypeJobModalComponent {
  stepId = 0;

  constructor(private readonly dialog: DialogContext<unknown, SelectTypeResult>) {}

  get choices(): Choice[] {
    return pages[this.stepId];
  }

  /**
   * For 'Used and General items' the choice is 2, which brings up the used sizes; 'used_small'
   * then closes the dialog with that type.
   */
  onSelect(choice: Choice['leadsTo']): void {
    if (typeof choice === 'number') this.stepId = choice;
    else this.dialog.close(choice);
  }

  onClose(): void {
    this.dialog.close('CANCEL');
  }
}
