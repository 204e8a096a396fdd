/*
 * Shows a job's charges as a table: the service charge, the open extra services, the coupon and
 * the total. The getters derive everything from the `job` input at each check, so a new job needs
 * no further step. The rows are for reading only: the total is taken from the payment details and
 * never added up from them.
 */
import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import type { Coupon, Job, JobAddonLine } from '@core/models';
import { openLines } from '@core/services/money/job-money';
import { DollarsPipe } from '@shared/job/dollars';

/** With this code the service charge reads $0.00 and the coupon has no row; the total is the back end's as ever. */
const FREE_SERVICE_CODE = 'SPRING22LESS5';

/** What a job's total is made of. */
@Component({
  selector: 'job-charges',
  template: `
    <table class="table">
      <tr>
        <td colspan="2">{{ job.type?.name }} job service charge</td>
        <td>{{ (isFreeService ? 0 : job.paymentDetails?.['jobCost']) | dollars }}</td>
      </tr>
      @for (line of addons; track line) {
        <tr>
          <td>{{ line.name }}</td>
          <td>{{ line.quantity }}</td>
          <td>{{ line.price | dollars }}</td>
        </tr>
      }
      @if (coupon && !isFreeService) {
        <tr>
          <td colspan="2">{{ couponName }}</td>
          <td>
            -
            {{
              coupon.discountType === 'fixedAmount' ? (coupon.discountAmount | dollars) : coupon.discountAmount + '%'
            }}
          </td>
        </tr>
      }
      <tr class="total">
        <td colspan="2">Total to pay:</td>
        <td>{{ job.paymentDetails?.['total'] | dollars }}</td>
      </tr>
    </table>
  `,
  styles: `
    :host {
      display: block;
      padding-inline: 5% max(5%, var(--tab) + 6px);
      font-size: min(var(--text-15), 6vw);
    }
    .table tr td {
      height: 40px;
      border: 0;
      border-bottom: 2px solid var(--paper);
      padding-block: 4px;
    }
    td:last-child {
      white-space: nowrap;
    }
    .table .total td {
      border: 0;
      font-weight: bold;
    }
    .total td:last-child {
      font-size: min(var(--text-20), 7vw);
    }
  `,
  imports: [DollarsPipe],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class JobChargesComponent {
  @Input({ required: true }) job!: Job;

  /**
   * Uses the same open lines that `servicesDue` starts from, so a service that the consumer has
   * rejected isn't listed.
   */
  get addons(): JobAddonLine[] {
    return openLines(this.job).lines;
  }

  /**
   * Null and undefined both mean no coupon row. Unlike in `servicesDue`, a fixed amount counts
   * here too: it is shown in dollars, and any other type as a percentage, such as 10%.
   */
  get coupon(): Coupon | null | undefined {
    return this.job.paymentDetails?.['coupon'];
  }

  /**
   * The code must match exactly, including upper case. Without a coupon this is false, and the
   * normal service charge is shown.
   */
  get isFreeService(): boolean {
    return this.coupon?.code === FREE_SERVICE_CODE;
  }

  /**
   * Two or more pictures make it a 'Promotion'. With one, none or no array the row names the code,
   * so 'SAVE10' reads 'Coupon SAVE10'.
   */
  get couponName(): string {
    const pictures = this.job.promotionReceiptAndBarcode;
    return Array.isArray(pictures) && pictures.length > 1 ? 'Promotion' : `Coupon ${this.coupon?.code}`;
  }
}
