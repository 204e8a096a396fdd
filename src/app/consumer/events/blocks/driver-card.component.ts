import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import type { User } from '@core/models';
import { RemoteImageComponent } from '@shared/remote-image/remote-image.component';

/** A driver's face, name and role as a row of `.rows`, on a button or a div. The content ends the row. */
@Component({
  selector: 'button[driver-card], div[driver-card]',
  template: `
    <remote-image class="thumb round" [path]="driver?.profileImage">
      <img src="assets/img/account/profile-avatar-icon.png" alt="" />
    </remote-image>
    <span class="words">
      <b>{{ driver?.displayName }}</b>
      <span class="cap">Vendaro Driver</span>
    </span>
    <ng-content />
  `,
  styles: `
    .thumb > img {
      width: 60%;
    }
    .cap {
      text-transform: uppercase;
    }
  `,
  host: { class: 'row' },
  imports: [RemoteImageComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverCardComponent {
  @Input({ required: true }) driver?: User | null;
}
