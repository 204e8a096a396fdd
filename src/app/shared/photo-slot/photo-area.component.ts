import { ChangeDetectionStrategy, Component, Input } from '@angular/core';

/** The large blue field of a dialog that asks for an item's photo, and then shows it whole. Its content is the caption. */
@Component({
  selector: 'button[photo-area]',
  template: `
    @if (photo) {
      <img class="photo" [src]="photo" alt="Photo taken." />
    } @else {
      <img class="icon" src="assets/img/component_item/icon_upload_image.png" alt="" />
    }
    <span [class.strip]="photo"><ng-content /></span>
  `,
  styleUrl: './photo-area.component.scss',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class PhotoAreaComponent {
  /** A data URL. */
  @Input({ required: true }) photo: string | null = null;
}
