import { ChangeDetectionStrategy, Component, Input } from '@angular/core';

/** The signed-in user's round photo, `--size` wide. */
@Component({
  selector: 'own-face',
  template: `
    @if (photo) {
      <img class="photo" [src]="photo" alt="Your photo" />
    } @else {
      <img src="assets/img/account/profile-avatar-icon.png" alt="" />
    }
  `,
  styles: `
    :host {
      overflow: hidden;
      background: var(--field-fill);
    }

    img {
      width: 60%;
    }

    .photo {
      width: var(--size);
      height: var(--size);
      object-fit: cover;
    }
  `,
  host: { class: 'thumb round' },
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class OwnFaceComponent {
  /** A data URL; without one the placeholder shows. */
  @Input() photo: string | null = null;
}
