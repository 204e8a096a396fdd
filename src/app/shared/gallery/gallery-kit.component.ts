/*
 * Holds the sample data and the current picks for a gallery section that shows kit styles beside
 * two of the shared widgets. The lists are fixed and nothing is loaded; `tab` and `street` are the
 * two fields that can be reassigned.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { HButtonComponent } from '../h-button/h-button.component';
import { HCheckBoxComponent } from '../h-check-box/h-check-box.component';

/** The blocks of `styles/kit.scss`, in front of the landscape as on a screen. */
@Component({
  selector: 'gallery-kit',
  templateUrl: './gallery-kit.component.html',
  styles: `
    :host {
      display: block;
    }
    .column {
      max-width: none;
      padding: var(--space-20);
    }
    .stage {
      position: relative;
      min-height: 160px;
      overflow: hidden;
    }
    .foot {
      margin: 0 -20px -20px;
      clip-path: inset(0);
    }
  `,
  host: { class: 'scenery' },
  imports: [HButtonComponent, HCheckBoxComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class GalleryKitComponent {
  readonly jobs = [
    { kind: 'new', title: 'DELIVERY #3FA85F', state: 'The driver is en route to the drop-off location' },
    { kind: '', title: 'DELIVERY #7C01BE', state: 'Assigned' },
    { kind: 'waste', title: 'DISPOSAL #E20D94', state: 'Quoting' },
  ];
  readonly tabs = ['SAVED ADDRESS', 'NEW ADDRESS'];
  readonly streets = ['94 N 40th St', '2514 N 7th St'];
  /**
   * Field initialisers run from top to bottom, so `tabs` and `streets` have to stay above the two
   * fields that start with their first entry.
   */
  tab = this.tabs[0];
  street = this.streets[0];
}
