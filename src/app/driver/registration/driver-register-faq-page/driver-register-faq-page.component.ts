/*
 * Shows a welcome page and opens the web site's `/faq/` path through `Links`, with the base
 * address taken from the environment.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { EnvironmentManagerService } from '@core/environment/environment-manager.service';
import { Links } from '@platform/links';
import { HButtonComponent } from '@shared/h-button/h-button.component';
import { InfoFrameComponent } from '../info-frame/info-frame.component';

/** Welcomes a new driver and points to the questions and answers on the web site. */
@Component({
  selector: 'driver-register-faq-page',
  templateUrl: './driver-register-faq-page.component.html',
  styleUrl: './driver-register-faq-page.component.scss',
  host: { class: 'scenery' },
  imports: [HButtonComponent, InfoFrameComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverRegisterFaqPageComponent {
  constructor(
    private readonly links: Links,
    private readonly envService: EnvironmentManagerService,
  ) {}

  onGoFAQ(): void {
    // The pattern matches a closing slash or the empty end, so a base with or without one gets
    // exactly one slash before 'faq/'.
    void this.links.web(this.envService.env.websiteUrl.replace(/\/?$/, '/faq/'));
  }
}
