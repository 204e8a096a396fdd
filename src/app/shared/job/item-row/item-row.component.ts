import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { RemoteImageComponent } from '../../remote-image/remote-image.component';

/**
 * One item in a `.rows` block: photo, name, quantity, weight, and then what the host puts in, such as the eye. An
 * attribute, so that the whole row can be a button, or hold one.
 */
@Component({
  selector: 'button[item-row], div[item-row]',
  template: `
    @if (photo || hasPhotoBox) {
      <remote-image class="thumb" size="thumbnail300" [path]="photo" />
    }
    <span class="words">
      <span class="name" [class.bold]="forDriver">{{ name }}</span>
      <span class="nums">
        <span class="num"
          ><span class="cap">{{ forDriver ? 'QTY' : 'Qty:' }}</span
          >{{ quantity ?? missing }}</span
        >
        @let hasWeight = weight || weight === 0;
        @if (hasWeight || missing) {
          <span class="num"
            ><span class="cap">{{ forDriver ? 'WEIGHT' : 'Weight:' }}</span
            >{{ hasWeight ? weight + ' lbs' : missing }}</span
          >
        }
      </span>
    </span>
    <ng-content />
  `,
  styles: `
    .name {
      font-size: var(--name-size, 1em);
    }
    .bold {
      font-weight: bold;
    }
  `,
  host: { class: 'row item' },
  imports: [RemoteImageComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class ItemRowComponent {
  @Input({ required: true }) name?: string | null;
  @Input({ required: true }) quantity?: number | string | null;
  /** In pounds; without one the column is left out. */
  @Input() weight?: number | string | null;
  /** Stands for a missing quantity or weight, whose column then stays. */
  @Input() missing = '';
  /** A stored picture's path, or a data URL. */
  @Input() photo?: string | null;
  /** Shows the blue box also where there is no photo. */
  @Input() hasPhotoBox = false;
  /** The driver's look: a bold name, captions in capitals. */
  @Input() forDriver = false;
}
