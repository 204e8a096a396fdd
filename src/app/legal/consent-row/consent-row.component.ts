/*
 * Shows one consent checkbox and writes each change straight into the object it was given, with no
 * event to the parent. The state goes down to the row through box.value and comes back through
 * set, so a page that holds the same form finds the new value when it next reads the box.
 */
import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { utcText } from '@core/models/dates';
import type { ConsentCheckbox } from '@core/services/drivers/consent-form';
import { AcceptRowComponent } from '@shared/accept-row/accept-row.component';
import { OutsideHtmlComponent } from '@shared/outside-html/outside-html.component';

/** One box of the consent form. It changes the form's own record, from which the signature later sends. */
@Component({
  selector: 'consent-row',
  template: `
    <accept-row type="square-grey" [checked]="box.value" (checkedChange)="set($event)">
      <outside-html [html]="box.text" />
    </accept-row>
  `,
  styles: `
    :host {
      display: block;
      font: var(--text-16) / 1.4 var(--font-regular);
    }
    /* The row has the padding, so that all of a card takes the tap. */
    :host(.card) {
      border-radius: 10px;
      padding: 0;
    }
    accept-row {
      padding: 10px 20px;
      min-height: 56px;
    }
  `,
  imports: [AcceptRowComponent, OutsideHtmlComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class ConsentRowComponent {
  @Input({ required: true }) box!: ConsentCheckbox;

  protected set(isTicked: boolean): void {
    this.box.value = isTicked;
    // Clearing drops the time and a new tick takes a new one, so a time never outlives its tick.
    this.box.timestamp = isTicked ? utcText(new Date()) : null;
  }
}
