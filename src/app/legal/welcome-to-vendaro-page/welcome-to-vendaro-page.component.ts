/*
 * Opens the consent chain with excerpts of the driver terms and the screening policy, each with a
 * way to its full page. The excerpts are built once, from the documents and the current
 * environment. Going on depends on one flag, which is checked at the moment of the tap, and the
 * consent chain then decides which page follows.
 */
import { ChangeDetectionStrategy, Component, ElementRef } from '@angular/core';
import { EnvironmentManagerService } from '@core/environment/environment-manager.service';
import { AppService } from '@core/services/ui/app.service';
import { AcceptRowComponent } from '@shared/accept-row/accept-row.component';
import { checkForm } from '@shared/field-warning/field-warning';
import { PageFrame } from '@shared/page-frame';
import { ConsentChain } from '../consent-chain';
import { excerptOf } from '../document-text/excerpt';
import { driverTermsDocument } from '../texts/driver-terms';
import { screeningPolicyDocument } from '../texts/screening-policy';

/** The first page of the consent chain. Its tick only opens the next one, and is never sent. */
@Component({
  selector: 'welcome-to-vendaro-page',
  templateUrl: './welcome-to-vendaro-page.component.html',
  styleUrl: './welcome-to-vendaro-page.component.scss',
  host: { class: 'scenery' },
  imports: [PageFrame, AcceptRowComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class WelcomeToVendaroPageComponent {
  readonly titlePage = 'Welcome';
  readonly checBoxText = 'I have read completely and understand. By checking this box I accept these terms';
  readonly screeningMessage =
    'You can now log in and utilize our system.  Before you are able to accept any jobs, however, you will need to first pass our MVR and Background check policies.';
  /**
   * The first block that has a heading gives the title; without such a block this is undefined.
   */
  readonly termsHeading = driverTermsDocument.find((block) => 'heading' in block)?.heading;
  readonly termsExcerpt = excerptOf(driverTermsDocument, this.envService.env);
  readonly policyExcerpt = excerptOf(screeningPolicyDocument, this.envService.env);
  hasAcceptedTerms = false;

  private readonly chain = new ConsentChain();

  constructor(
    private readonly element: ElementRef<HTMLElement>,
    private readonly appService: AppService,
    private readonly envService: EnvironmentManagerService,
  ) {}

  /**
   * The check comes first and has a visible effect, so a tap with an open box ends in the warning
   * and the chain isn't called.
   */
  onNext(): void {
    if (!this.warningChekbox()) void this.chain.goOn('terms-welcome-v2');
  }

  /** Points at the box if it is open, and tells whether it is. */
  warningChekbox(): boolean {
    // The check fails while the box is open, and checkForm looks for its place inside this page's
    // own element. The result is turned round: true here means that the warning is showing.
    const check = { at: 'terms', fails: !this.hasAcceptedTerms, text: 'You must accept Terms of Use to continue' };
    return !checkForm(this.element.nativeElement, [check]);
  }

  goPrev(): void {
    // Where back leads depends on the kind of driver that the chain reports: an old driver gets
    // the start menu, another one the page for signing.
    const path = this.chain.isOldDriver ? 'start-menu' : 'driver_vehicle_editor_page_sign_ip';
    void this.appService.goRoute([path], null, true);
  }

  onGoToTermsDriver(): void {
    void this.appService.goRoute(['terms-driver']);
  }

  onGoToDriverScreening(): void {
    void this.appService.goRoute(['driver-screening-policy-page']);
  }
}
