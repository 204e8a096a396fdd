import { ChangeDetectionStrategy, Component, EventEmitter, Input, OnChanges, Output, ViewChild } from '@angular/core';
import { HCheckBoxComponent } from '../h-check-box/h-check-box.component';

let rows = 0;

/** A box and its words. A tap anywhere flips it once, and so does a key on the box, whose click comes up to the row. */
@Component({
  selector: 'accept-row',
  template: `
    <h-check-box [type]="type" [disableTab]="true" [labelledBy]="wordsId" />
    <div [id]="wordsId"><ng-content /></div>
  `,
  styles: `
    :host {
      cursor: pointer;
    }
    div {
      flex: 1;
      min-width: 0;
    }
  `,
  host: { class: 'tick-row', '(click)': 'onTap($event)' },
  imports: [HCheckBoxComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class AcceptRowComponent implements OnChanges {
  @Input() checked = false;
  /** White for the landscape, grey for a card. */
  @Input() type: 'square' | 'square-grey' = 'square';
  @Output() readonly checkedChange = new EventEmitter<boolean>();
  @ViewChild(HCheckBoxComponent, { static: true }) private box!: HCheckBoxComponent;

  protected readonly wordsId = `accept-row-${++rows}`;

  ngOnChanges(): void {
    this.box.writeValue(this.checked);
  }

  /** Who opens a link in the words has neither agreed nor taken it back. */
  protected onTap(event: Event): void {
    if (!(event.target as Element).closest('[href]')) this.checkedChange.emit(!this.checked);
  }
}
