import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import type { JobAddonLine } from '@core/models';

/** A job's extra services, and whether each is paid. */
@Component({
  selector: 'extra-services',
  template: `
    <h2 class="block-title">Extra services:</h2>
    <table class="table">
      <tr>
        <th>Name</th>
        <th>Quantity</th>
        <th>Payment</th>
      </tr>
      @for (line of lines; track $index) {
        <tr>
          <td>{{ line.name }}</td>
          <td>{{ line.quantity }}</td>
          <td [class]="line.isPaid ? 'paid' : 'unpaid'">{{ line.isPaid ? 'Paid' : 'Not paid' }}</td>
        </tr>
      }
    </table>
  `,
  styles: `
    :host {
      display: block;
    }
    th:not(:first-child) {
      width: 80px;
    }
    .paid {
      color: #10ac47;
      font-weight: bold;
    }
    .unpaid {
      color: #d60000;
    }
  `,
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class ExtraServicesComponent {
  @Input({ required: true }) lines?: readonly JobAddonLine[];
}
