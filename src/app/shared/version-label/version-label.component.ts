import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Device } from '@platform/device';

/** The app's version as the last line of a screen. */
@Component({
  selector: 'version-app-page',
  template: '{{ textVersion }}',
  styleUrl: './version-label.component.scss',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class VersionAppPageComponent {
  constructor(private readonly device: Device) {}

  get textVersion(): string {
    return `${this.device.versionText} ${this.device.isIos ? 'i' : 'a'}`;
  }
}
