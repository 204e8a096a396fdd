/*
 * Shows a grid of package types as buttons and closes the dialog with the id of the one tapped.
 * The choice needs no confirmation: the first tap ends the dialog.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DialogContext } from '@platform/dialogs';

/** Asks how an item of a small job is packed, and answers with the back end's id of that package type. */
@Component({
  selector: 'h-modal-item-types',
  template: `
    @for (type of types; track type.id) {
      <button type="button" (click)="selectType(type.id)">
        <img [src]="'assets/img/item-types/' + type.picture + '.png'" alt="" />{{ type.caption }}
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: 1fr 1fr;
      gap: 10px;
      width: min(90%, 440px);
      padding: 10px;
      overflow-y: auto;
    }
    button {
      display: grid;
      align-content: start;
      justify-items: center;
      gap: 4px;
      border-radius: var(--radius-12);
      padding: 8px 4px;
      background: #eef4f9;
      font-size: min(var(--text-16), 4vw);
      font-weight: bold;
    }
    /* Low screens keep some ground around the card: a tap on it is the way out. */
    img {
      height: min(84px, 11vh);
    }
  `,
  host: { class: 'card' },
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HModalItemTypesComponent {
  /**
   * The `id` is the answer that leaves this dialog, so it must keep matching the back end's
   * numbering; order and captions affect only the display. `picture` is the file name without its
   * ending, and a new entry needs a PNG of that name in `assets/img/item-types`.
   */
  protected readonly types = [
    { id: 1, caption: 'PAPER BAG', picture: 'paper_bag' },
    { id: 2, caption: 'TOTE BAG', picture: 'tote_bag' },
    { id: 3, caption: 'SMALL BOX', picture: 'small_box' },
    { id: 4, caption: 'MEDIUM BOX', picture: 'medium_box' },
    { id: 5, caption: 'SMALL ENVELOPE', picture: 'small_envelope' },
    { id: 6, caption: 'LARGE ENVELOPE', picture: 'large_envelope' },
    { id: 7, caption: 'LOOSE ITEM', picture: 'loose' },
    { id: 8, caption: 'CARRIED ITEM', picture: 'carried' },
  ];

  constructor(private readonly dialog: DialogContext<unknown, number>) {}

  /**
   * The only place here that closes the dialog with an answer, so leaving it by any other way
   * yields no id from this component.
   */
  selectType(id: number): void {
    this.dialog.close(id);
  }
}
