import { booleanAttribute, ChangeDetectionStrategy, Component, Input } from '@angular/core';
import type { Address, Job } from '@core/models';

type Lines = readonly (string | null | undefined)[];

/** An address in two columns: who and where, and how to get in. Empty lines are left out, and so is an empty second column. */
@Component({
  selector: 'job-address',
  template: `
    @for (column of shown; track $index) {
      <div [class.bare]="!column.lines.length">
        <b>{{ column.heading }}</b>
        @for (line of column.lines; track $index) {
          @if (phoneIn(line); as phone) {
            <span
              >tel:<span>{{ phone }}</span></span
            >
          } @else {
            <span>{{ line }}</span>
          }
        }
      </div>
    }
  `,
  styles: `
    :host {
      align-content: start;
      row-gap: 8px;
      overflow-wrap: anywhere;
    }
    /* The lines of the first column run on under a heading that stands over nothing. */
    div:has(+ .bare) {
      grid-area: 1 / 1 / 2 / 3;
    }
    div:has(+ .bare) b {
      width: 48%;
    }
    div + .bare {
      grid-area: 1 / 2;
    }
    /* Where a phone number doesn't fit beside its "tel:", it goes to the next line as a whole. */
    span span {
      display: inline-block;
    }
    b {
      color: var(--heading-color, inherit);
      text-transform: var(--heading-case, none);
      font-size: var(--heading-size, inherit);
    }
  `,
  host: { class: 'address', '[style.grid-template-columns]': 'shown.length > 1 ? columns : "1fr"' },
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class JobAddressComponent {
  @Input({ required: true }) address?: Address | null;
  @Input() job?: Job | null;
  @Input() heading = 'Address:';
  @Input() extraHeading = 'Extra info:';
  /**
   * Who stands over the street: the business and the job's customer; the business and the job's way station, or its
   * customer where it has none; the store alone; or the host's own lines.
   */
  @Input() names: 'person' | 'waystation' | 'store' | Lines = 'person';
  /** In place of street, flat, city and ZIP code. */
  @Input() lines?: Lines;
  /** In place of the whole second column. */
  @Input() extraLines?: Lines;
  /** The widths, such as "3fr 2fr"; "1fr" puts one column under the other. */
  @Input() columns?: string;
  /** The second heading also stands over nothing. */
  @Input({ transform: booleanAttribute }) keepsEmptyColumn = false;

  protected get shown(): { heading: string; lines: Lines }[] {
    const { address } = this;
    const place = this.lines ?? (address ? placeLines(address) : []);
    const extra = (this.extraLines ?? (address ? extraLines(address) : [])).filter(hasWords);
    return [
      // One name can be the business's, the way station's and the person's.
      { heading: this.heading, lines: [...new Set(this.nameLines), ...place].filter(hasWords) },
      ...(extra.length || this.keepsEmptyColumn ? [{ heading: this.extraHeading, lines: extra }] : []),
    ];
  }

  protected phoneIn(line: Lines[number]): string | undefined {
    return line?.match(/^tel:(.+)/)?.[1];
  }

  private get nameLines(): Lines {
    const { address, job, names } = this;
    if (typeof names !== 'string') return names;
    if (names === 'store') return [address?.getStoreLine1(job)];
    const name = (names === 'waystation' && job?.waystationName) || address?.namePerson(job);
    return [address?.nameBusiness, name];
  }
}

function placeLines(address: Address): Lines {
  return [address.getAsForDriverLine2, address.getAsForDriverLine3, address.getAsForDriverLine4, address.zipCode];
}

function extraLines(address: Address): Lines {
  return [
    address.getAdditionalInfoByVendaro,
    address.getFloor,
    address.getGateCode,
    address.elevatorString,
    address.flightOfStairsSgtring,
    address.getManagementName,
    address.getManagementPhone,
  ];
}

function hasWords(line: Lines[number]): boolean {
  return Boolean(line?.trim());
}
