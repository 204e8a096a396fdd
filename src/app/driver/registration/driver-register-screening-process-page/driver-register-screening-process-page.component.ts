/*
 * Shows the screening policy and lets the driver go on to the background check form only once the
 * terms are accepted. The acceptance is left on `UserService` as a flag before the form's page is
 * opened.
 */
import { ChangeDetectionStrategy, Component, ElementRef } from '@angular/core';
import { UserService } from '@core/services/session/user.service';
import { AppService } from '@core/services/ui/app.service';
import { PageContext } from '@platform/page-stack';
import { AcceptRowComponent } from '@shared/accept-row/accept-row.component';
import { checkForm } from '@shared/field-warning/field-warning';
import { DocumentTextComponent } from '../../../legal/document-text/document-text.component';
import { screeningProcessDocument } from '../../../legal/texts/screening-process';
import { MarkedBarComponent } from '../../marked-bar/marked-bar.component';
import { InfoFrameComponent } from '../info-frame/info-frame.component';

/** The screening policy in short, to be accepted before the screening form. */
@Component({
  selector: 'driver-register-screening-process-page',
  templateUrl: './driver-register-screening-process-page.component.html',
  styleUrl: './driver-register-screening-process-page.component.scss',
  host: { class: 'scenery' },
  imports: [AcceptRowComponent, DocumentTextComponent, InfoFrameComponent, MarkedBarComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverRegisterScreeningProcessPageComponent {
  readonly policy = screeningProcessDocument;
  hasAcceptedTerms = false;

  constructor(
    private readonly appService: AppService,
    private readonly userService: UserService,
    private readonly page: PageContext,
    private readonly element: ElementRef<HTMLElement>,
  ) {}

  async onGoNext(): Promise<void> {
    const check = { at: 'terms', fails: !this.hasAcceptedTerms, text: 'You must accept Terms of Use to continue' };
    // `checkForm` returns false when the check fails, and the method ends before the flag is set.
    if (!checkForm(this.element.nativeElement, [check])) return;
    await this.page.hold(() => {
      // Set ahead of the navigation, so it is there when the next page is built. The path is one
      // of three that open the same form; in `routes.ts` it carries the type 'sign_ip', while the
      // query here says 'driver'.
      this.userService.isAccerpNewTermsDriver = true;
      return this.appService.goRoute(['driver_background_check_page-sign_ip'], null, false, { type: 'driver' });
    });
  }
}
