/*
 * Lists a job's items in a table of number, name and quantity, in one of two dressings that
 * `isInvoice` chooses. Each row passes its item through two imported helpers, so the name and the
 * quantity shown are the helpers' answers. Rows are tracked by their place.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, Input } from '@angular/core';
import type { JobItem } from '@core/models';
import { itemView } from '@core/services/jobs/job-events';
import { itemName } from '@shared/job/item-name';

/** A job's items with the driver's corrections. */
@Component({
  selector: 'items-table',
  template: `
    <table class="table">
      <thead>
        <tr>
          <th>
            @if (isInvoice) {
              #
            } @else {
              <span class="visually-hidden">Number</span>
            }
          </th>
          <th>{{ isInvoice ? 'ITEM' : 'Name/Desc.' }}</th>
          <th>{{ isInvoice ? 'QTY' : 'Qty.' }}</th>
        </tr>
      </thead>
      <tbody>
        @for (item of items; track $index) {
          <tr>
            <td>{{ isInvoice ? $index + 1 : '#' + $index }}</td>
            <td>{{ itemName(item) }}</td>
            <td>{{ isInvoice ? '' : 'x' }}{{ itemView(item).quantity }}</td>
          </tr>
        }
      </tbody>
    </table>
  `,
  styles: `
    :host {
      display: block;
      overflow-wrap: anywhere;
    }
    th {
      position: relative;
    }
    tr > :first-child {
      width: 10%;
      white-space: nowrap;
    }
    :host(.glass) th {
      color: inherit;
    }
    :host(.glass) tr > :last-child {
      width: 20%;
      text-align: center;
    }
  `,
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class ItemsTableComponent {
  /**
   * In the plain dressing the first item is `#0` and a quantity of 3 reads `x3`; on the invoice
   * they are `1` and `3`.
   */
  @Input({ required: true }) items: readonly JobItem[] = [];
  /** The invoice has its own headings and counts from 1. */
  @Input({ transform: booleanAttribute }) isInvoice = false;

  /**
   * A template reaches only the members of its class, so the imported helpers are held as fields.
   */
  protected readonly itemName = itemName;
  protected readonly itemView = itemView;
}
