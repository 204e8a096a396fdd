/*
 * Takes a driver's name, drawing and acceptance of the terms, in one of two modes set by the page
 * data. Ordinarily it leaves name and drawing in `UserService` and closes, and the page beneath
 * sends them. For an old driver it first tries to show the stored signature, then sends the
 * consent itself, reloads the profile and runs the driver check.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, ElementRef, OnInit, ViewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { firstValueFrom, from, timeout } from 'rxjs';
import { MediaService } from '@core/services/media/media.service';
import { SessionService } from '@core/services/session/session.service';
import { UserService } from '@core/services/session/user.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { jpegDataUrl } from '@platform/images';
import { PageContext } from '@platform/page-stack';
import { AcceptRowComponent } from '@shared/accept-row/accept-row.component';
import { checkForm } from '@shared/field-warning/field-warning';
import { PageExit } from '@shared/page-exit';
import { PageFrame } from '@shared/page-frame';
import { DocumentTextComponent } from '../../../legal/document-text/document-text.component';
import { signedAuthorization } from '../../../legal/texts/signed-authorization';
import { consentSender } from '../consent-sender';
import { driverCheck } from '../driver-check';
import { SignerCardComponent } from '../signer-card/signer-card.component';
import { stateNotices } from './state-notices';

/** Then the driver signs anew: the pad is there, and the picture only spares a drawing. */
const LONGEST_WAIT_MS = 10_000;

/** The signature under the background check. The screening form beneath sends it; for an old driver this page does. */
@Component({
  selector: 'driver-accept-sign-page',
  templateUrl: './driver-accept-sign-page.component.html',
  styleUrl: './driver-accept-sign-page.component.scss',
  host: { class: 'scenery' },
  imports: [AcceptRowComponent, DocumentTextComponent, PageFrame, SignerCardComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class DriverAcceptSignPageComponent implements OnInit {
  /**
   * Static, so it is resolved before `ngOnInit`; the card must not stand inside a conditional
   * block of the template.
   */
  @ViewChild(SignerCardComponent, { static: true }) private signer!: SignerCardComponent;

  readonly authorization = signedAuthorization;
  /**
   * Like its neighbours, this initialiser reads a parameter property of the constructor. Native
   * class fields would run before those are assigned.
   */
  readonly notices = stateNotices(this.sessionService.currentUser?.defaultAddress?.stateId);
  private readonly isOldDriver = this.page.data['type'] === 'old_drv';
  /** After a failed try the screening form opens this page anew, and it stands as it was left. */
  private readonly formerDrawing = this.isOldDriver ? null : this.userService.unsentSignImg;
  readonly formerName = this.userService.signName ?? '';
  /** The picture in the pad's place: that drawing, or an old driver's stored signature. */
  driverConsentSign = this.formerDrawing ? jpegDataUrl(this.formerDrawing) : undefined;
  /**
   * A drawing that comes back implies the tick, since `onConfirm` stores none without it.
   */
  hasAccepted = !!this.formerDrawing;

  /**
   * Once true, a further press skips signing and resumes at `goOnDriving`, so a failed reload
   * never sends the consent twice.
   */
  private isConsentSent = false;
  private readonly once = runOnce(this.loader);
  private readonly sendConsent = consentSender();
  private readonly checkDriver = driverCheck();
  private readonly exit = new PageExit(() => 'start-menu');

  constructor(
    protected readonly userService: UserService,
    private readonly sessionService: SessionService,
    private readonly mediaService: MediaService,
    private readonly loader: LoadingIndicatorService,
    private readonly page: PageContext,
    private readonly element: ElementRef<HTMLElement>,
    private readonly destroyRef: DestroyRef,
  ) {}

  ngOnInit(): void {
    if (this.isOldDriver) void this.loadStoredSignature();
  }

  goPrev(): void {
    this.exit.close();
  }

  async onConfirm(): Promise<void> {
    if (this.exit.isClosing) return;
    if (this.isConsentSent) return this.once(() => this.goOnDriving());
    const signed = this.signer.read();
    const check = { at: 'terms', fails: !this.hasAccepted, text: 'You must accept terms to continue' };
    if (!signed || !checkForm(this.element.nativeElement, [check])) return;

    // This has to come before the sending: `consentSender` takes the name from the service, not
    // from an argument.
    this.userService.signName = signed.name;
    if (!this.isOldDriver) {
      // Without a new drawing, the one from the failed try goes out again.
      this.userService.signImg = signed.drawing ?? this.formerDrawing;
      return this.exit.close();
    }
    await this.once(async () => {
      // A null drawing makes the sender fall back on the stored signature's path. False keeps the
      // page open, and the next press starts over.
      this.isConsentSent = await this.sendConsent(signed.drawing);
      if (this.isConsentSent) await this.goOnDriving();
    });
  }

  private async loadStoredSignature(): Promise<void> {
    const path = this.sessionService.currentUser?.driver?.driverConsentSign;
    if (!path) return;
    const slot = 'sessionService.currentUser.driver.hasConsentSign';
    // The timeout ends the wait, not the request. If the page is destroyed first, the stream
    // completes empty and `firstValueFrom` rejects; the `catch` below turns that, a timeout and a
    // failed load alike into no picture.
    const picture = from(this.mediaService.transportWebV2(slot, path, null, false)).pipe(
      timeout(LONGEST_WAIT_MS),
      takeUntilDestroyed(this.destroyRef),
    );
    this.driverConsentSign = await this.loader.during(() => firstValueFrom(picture)).catch(() => undefined);
  }

  private async goOnDriving(): Promise<void> {
    await this.userService.reloadProfile();
    // The page may have gone out of view during the reload, and then the check must not start.
    if (this.page.inView) await this.checkDriver();
  }
}
