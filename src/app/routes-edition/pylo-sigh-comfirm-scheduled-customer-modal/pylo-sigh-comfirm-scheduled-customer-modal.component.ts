/*
 * Takes the recipient's name, three ticks and a drawing, uploads the drawing and closes the stop
 * with its path and the ID data. That ID data lies in the job service, and without it a drawing is
 * neither kept nor sent. onClose checks the form and asks for a yes, then onOkMOdal uploads and
 * reports. From the first real drawing on, the entries also live in a record on RoutePlace:
 * ngDoCheck keeps it current, and ngOnInit reads it back when the page opens again for the same
 * ID.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DoCheck,
  ElementRef,
  OnInit,
  ViewChild,
  ViewContainerRef,
} from '@angular/core';
import { FormsModule } from '@angular/forms';
import { dayText } from '@core/models/dates';
import { JobService } from '@core/services/jobs/job.service';
import { MediaService } from '@core/services/media/media.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import type { Picture } from '@platform/images';
import { PageContext } from '@platform/page-stack';
import { SignaturePadComponent } from '@platform/signature-pad.component';
import { AcceptRowComponent } from '@shared/accept-row/accept-row.component';
import { checkForm } from '@shared/field-warning/field-warning';
import { HInputComponent } from '@shared/h-input/h-input.component';
import { PageFrame } from '@shared/page-frame';
import { isFullName } from '@shared/signature-field/full-name';
import { signaturePath } from '@shared/signature-field/upload-signature';
import { confirmReport } from '../confirm-report';
import { PyloBtnChatComponent } from '../pylo-btn-chat/pylo-btn-chat.component';
import { RoutePlace, type Signed } from '../route-place';

/** A drawing that fits into a square of this side is a slip of the finger. */
const DOT_SIDE = 20;

/** The recipient's statements, name and signature, with which the stop is done. */
@Component({
  selector: 'pylo-sigh-comfirm-scheduled-customer-modal',
  templateUrl: './pylo-sigh-comfirm-scheduled-customer-modal.component.html',
  styleUrl: './pylo-sigh-comfirm-scheduled-customer-modal.component.scss',
  host: { class: 'scenery has-chat' },
  imports: [PageFrame, FormsModule, AcceptRowComponent, HInputComponent, PyloBtnChatComponent, SignaturePadComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class PyloSighComfirmScheduledCustomerModalComponent implements OnInit, DoCheck {
  /**
   * Static, because ngOnInit already uses the pad, and other view queries are filled only later.
   * The pad must therefore not stand inside a conditional block of the template.
   */
  @ViewChild(SignaturePadComponent, { static: true }) private pad!: SignaturePadComponent;

  protected readonly place = new RoutePlace();
  protected readonly customerName = this.place.stop?.quillet_order?.pro_user?.fullName ?? '';

  readonly title = 'Verification';
  name = this.customerName;
  hasAcceptedCheck1 = false;
  hasAcceptedCheck2 = false;
  hasAcceptedCheck3 = false;

  /** Where the drawing is stored, so that another try needs no second upload. */
  protected signature?: string;
  /** Kept for the next page of this stop, should this one go before the report is accepted. */
  private signed?: Signed;
  private readonly once = runOnce(this.loader);

  constructor(
    private readonly appService: AppService,
    private readonly jobService: JobService,
    private readonly mediaService: MediaService,
    private readonly loader: LoadingIndicatorService,
    private readonly element: ElementRef<HTMLElement>,
    private readonly vcRef: ViewContainerRef,
    private readonly page: PageContext,
  ) {}

  ngOnInit(): void {
    const { signed } = this.place;
    // With another ID it is another recipient, who hasn't signed yet.
    if (!signed || JSON.stringify(signed.idCheck) !== JSON.stringify(this.idCheck)) return;
    // Taken over, not copied, so that later entries go on into the same record.
    this.signed = signed;
    // Brings back the name, the ticks and the upload path. Angular runs ngOnInit before the first
    // ngDoCheck, so the blank fields can't overwrite them.
    Object.assign(this, signed.entries);
    this.pad.restore(signed.strokes);
  }

  /**
   * Runs at each change detection, so typing and ticking need no handlers of their own to be kept.
   * Before a real drawing there is no record to write to.
   */
  ngDoCheck(): void {
    const { name, hasAcceptedCheck1, hasAcceptedCheck2, hasAcceptedCheck3, signature, signed } = this;
    if (signed) signed.entries = { name, hasAcceptedCheck1, hasAcceptedCheck2, hasAcceptedCheck3, signature };
  }

  onDrawn(): void {
    // The uploaded picture no longer shows what is on the pad, so the next try has to upload
    // again.
    this.signature = undefined;
    const { idCheck, pad } = this;
    if (!idCheck || pad.extent <= DOT_SIDE) return;
    // The field and RoutePlace share one object. Its empty entries are filled by the next
    // ngDoCheck.
    this.place.signed = this.signed = { idCheck, strokes: pad.strokes, entries: {} };
  }

  onClear(): void {
    // Read before the reset below, since going back depends on whether a drawing had been kept.
    const { signed } = this;
    this.pad.clear();
    this.place.signed = this.signed = this.signature = undefined;
    // Whoever signs next may be somebody else, whose ID has to be checked first.
    if (signed && this.page.query['isSigned']) this.goPrev();
  }

  async onClose(): Promise<void> {
    if (!this.jobService.pyloTmpConfirmDelivery || !this.isFilled()) return;
    if (await confirmReport(this.vcRef, 'Do you confirm this action?')) await this.onOkMOdal();
  }

  tabMessageBox(): void {
    void this.place.openChat();
  }

  goPrev(): void {
    this.appService.goBack();
  }

  private get idCheck(): Signed['idCheck'] | null {
    // Null without an ID check. Otherwise it holds just the two values that are compared on a
    // return and sent with the report.
    const check = this.jobService.pyloTmpConfirmDelivery;
    return (
      check && {
        verificationDocTypeId: check.verificationDocTypeId,
        verificationDocExpiry: dayText(check.verificationDocExpiry),
      }
    );
  }

  private onOkMOdal(): Promise<void> {
    return this.once(async () => {
      // A stop that is reported already isn't sent again. If there is still no report afterwards,
      // the page stays open with all entries for another try.
      if (!(await this.place.checkReported())) await this.runCompleted(this.pad.picture(), this.name);
      if (this.place.isReported) await this.place.handBack();
    });
  }

  /**
   * The name comes as a parameter, so a change made during the upload doesn't get into the report.
   */
  private async runCompleted(drawing: Picture, name: string): Promise<void> {
    const { idCheck } = this;
    if (!idCheck) return;
    // When an earlier try has stored this drawing and only closing the stop failed, the upload is
    // skipped. Without a path the stop isn't closed.
    this.signature ??= await signaturePath(this.mediaService.dataPyloUploadImage(drawing));
    if (!this.signature) return;
    await this.place.closeStop({
      itemCompleatedName: name,
      itemCompleatedImage: this.signature,
      ...idCheck,
    });
  }

  private isFilled(): boolean {
    const text = 'Please click checkbox.';
    // The drawing has the same limit as in onDrawn: an extent of 20 still fails, 21 passes.
    return checkForm(
      this.element.nativeElement,
      [
        { at: 'name', fails: !isFullName(this.name ?? ''), text: 'Please enter name' },
        { at: 'check1', fails: !this.hasAcceptedCheck1, text },
        { at: 'check2', fails: !this.hasAcceptedCheck2, text },
        { at: 'check3', fails: !this.hasAcceptedCheck3, text },
        { at: 'signature', fails: this.pad.extent <= DOT_SIDE, text: 'Please make recipient signature' },
      ],
      60,
    );
  }
}
