/*
 * Matches scanned barcodes against a list of rows and drops a row once the server has confirmed
 * the package, or at once if its order needs no check. The stop fixes the mode for the page's
 * whole life: bags, will-call orders or returns. A scan runs from scanBarCode through readCode and
 * verify to accept, and isAccessCode decides which panel and button follow. With no rows left,
 * confirm opens further scan pages while something is due, and otherwise finishes. A reload can
 * change the load in RoutePlace at any time: the rows stay as built, while the getters look again.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import type { RouteWayPoint, StockBag } from '@core/models';
import { bagStatus, isOpen, loadStatus, orderStatus } from '@core/models/route-status';
import { JobService } from '@core/services/jobs/job.service';
import { BarcodeScannerService } from '@core/services/media/barcode-scanner.service';
import { CAMERA_REFUSED } from '@core/services/media/camera.service';
import { AppService } from '@core/services/ui/app.service';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { runOnce } from '@core/services/ui/run-once';
import { ScanAborted } from '@platform/barcode';
import { PageContext } from '@platform/page-stack';
import { HMessageModalComponent } from '@shared/h-message-modal/h-message-modal.component';
import { PageFrame } from '@shared/page-frame';
import { PyloBtnChatComponent } from '../pylo-btn-chat/pylo-btn-chat.component';
import { RoutePlace } from '../route-place';

/** A bag or an order that is still to scan. */
interface Row {
  /**
   * The masked code, by which a scan finds its row.
   */
  bc: string;
  bag?: StockBag;
  wp?: RouteWayPoint;
}

/**
 * Keeps only the last six characters, so 'BAG104512' and 'X104512' both become '******104512'. A
 * missing code gives the stars alone.
 */
const masked = (code?: string | null): string => `******${String(code ?? '').slice(-6)}`;

/** Proves by barcode which packages change hands at the stock: bags, will-call envelopes or returns. */
@Component({
  selector: 'pylo-check-bag-page',
  templateUrl: './pylo-check-bag-page.component.html',
  styleUrl: './pylo-check-bag-page.component.scss',
  host: { class: 'has-chat', '[class.accepted]': 'isAccessCode', '[class.refused]': 'isAccessCode === false' },
  imports: [PageFrame, HMessageModalComponent, PyloBtnChatComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class PyloCheckBagPageComponent {
  /**
   * Has to stay the first field, since the initialisers below read it.
   */
  private readonly place = new RoutePlace();

  readonly titlePage = 'PICKUP ITEMS';
  readonly typeLoad = !!this.place.stop?.stock?.bags.length;
  readonly typeWillCall = !this.typeLoad && !!this.place.stop?.quillet_order?.willcall;
  /**
   * Also the mode when there is no stop at all, as with a wpKey of -1.
   */
  readonly typeReturnToStock = !this.typeLoad && !this.typeWillCall;
  barCodeNumberS = this.typeLoad ? this.bagRows() : this.orderRows();
  /** The panel: null the list, false not matched, true accepted. */
  isAccessCode: boolean | null = null;
  scanWillCall = false;
  isShowScanError = false;
  txtScanError = '';

  /** The bags at the opening. The store may pack more. */
  private readonly packed = new Set(this.bags.map(({ id }) => id));
  /**
   * Whole texts, not masked ones. They keep one label from being accepted twice when another row
   * has the same last six characters.
   */
  private readonly barCodeValueAcssepts = new Set<string>();
  private readonly once = runOnce(this.loader);
  private isScanning = false;

  constructor(
    private readonly appService: AppService,
    private readonly jobService: JobService,
    private readonly scanner: BarcodeScannerService,
    private readonly loader: LoadingIndicatorService,
    private readonly page: PageContext,
  ) {
    // With nothing to scan the page opens on the accepted panel, whose button leads on.
    if (this.typeLoad && !this.isNextSacan) {
      this.isAccessCode = true;
      this.scanWillCall = !!this.openWillCall;
    }
  }

  get isNextSacan(): boolean {
    return this.barCodeNumberS.length > 0;
  }

  /** The panel's one button. */
  get button(): { label: string; color: 'grean' | 'blue'; tap: () => unknown } {
    // The order of the cases matters: rows that are left come before the will-call step, and that
    // comes before the pick-up.
    if (this.isAccessCode === null) return { label: 'START SCANNING', color: 'grean', tap: () => this.scanBarCode() };
    if (!this.isAccessCode) return { label: 'Scan barcode', color: 'blue', tap: () => this.bacToScaner() };
    if (this.isNextSacan) return { label: 'Scan next bar code', color: 'blue', tap: () => this.scanNextBarCode() };
    if (this.scanWillCall) return { label: 'next step', color: 'grean', tap: () => this.goScanWillcall() };
    return { label: 'CONFIRM PICKUP', color: 'grean', tap: () => this.confirm() };
  }

  async scanBarCode(): Promise<void> {
    if (this.isShowScanError || this.isScanning) return;
    // Before `once`, whose loader would lie over the camera.
    const text = await this.readCode();
    // An empty text means that the scan was aborted or failed, and the page may have been left
    // while the camera was open. Neither is a mismatch, so the panel stays as it is.
    if (!text || !this.page.inView) return;
    // Without a match the index is -1 and the row undefined, which shows the refusal without
    // asking the server.
    const row = this.barCodeNumberS[this.getIndexBCWpData(text)];
    if (row && !this.barCodeValueAcssepts.has(text)) await this.once(() => this.verify(row, text));
    else this.isAccessCode = false;
  }

  /** Back from the will-call scan none may be due any more: then the pick-up is the next step. */
  goScanWillcall(): Promise<unknown> {
    return this.confirm();
  }

  /** Bags that were packed meanwhile come first, then the will-call scan for as long as one is due. */
  confirm(): Promise<unknown> {
    return this.once(async () => {
      const { place } = this;
      // Has to come before the getters below are read, since it may bring new bags, a finished
      // will-call order or a closed load.
      if (this.isPickup) await place.catchUp();
      if (!this.page.inView) return;
      const willCall = this.openWillCall;
      if (this.isPickup && this.hasMoreBags) await place.open('pylo-check-bag-page', place.load?.way_points?.[0]);
      else if (willCall) await place.open('pylo-check-willcall-page', willCall);
      else await this.finish();
    });
  }

  bacToScaner(): void {
    this.isAccessCode = null;
  }

  scanNextBarCode(): void {
    this.bacToScaner();
  }

  onOk(): void {
    this.isShowScanError = false;
  }

  goPrev(): void {
    this.appService.goBack();
  }

  tabMessageBox(): void {
    void this.appService.goRoute(['pylo-chat'], null, false, { loadKey: '', wpKey: '' });
  }

  /**
   * Worked out at each read. If catchUp finds the load closed, confirm therefore skips the pick-up
   * and only hands back.
   */
  private get isPickup(): boolean {
    return !this.typeReturnToStock && this.place.loadKey >= 0 && isOpen(this.place.load!);
  }

  /** Those of the stock stop, which is a load's first. */
  private get bags(): StockBag[] {
    return this.place.load?.way_points?.[0]?.stock?.bags ?? [];
  }

  private get hasMoreBags(): boolean {
    // Bags known at the opening don't count. If bags 1 and 2 were there and bag 3 arrives at
    // status 10, confirm leads back to the bag scan until bag 3 is scanned.
    return this.bags.some(({ id, statusId }) => statusId < bagStatus.scanned && !this.packed.has(id));
  }

  private get openWillCall(): RouteWayPoint | undefined {
    const { load, loadKey } = this.place;
    if (!load || loadKey < 0 || !isOpen(load)) return undefined;
    // The job service gives an index into the stops. One that hits no stop yields undefined, which
    // means that no will-call order is due.
    return load.way_points?.[this.jobService.pyloCheckWillCall(loadKey)];
  }

  private bagRows(): Row[] {
    const bags = this.place.stop?.stock?.bags ?? [];
    return bags.filter((bag) => bag.statusId < bagStatus.scanned).map((bag) => ({ bag, bc: masked(bag.barcode6Last) }));
  }

  private orderRows(): Row[] {
    // Stops that are done are left out, so a page opened anew lists only the rest.
    return (this.place.load?.way_points ?? [])
      .filter((wp) => isOpen(wp) && (this.typeWillCall ? wp.quillet_order?.willcall : wp.isReturnWp))
      .map((wp) => ({ wp, bc: masked(wp.quillet_order?.barcode) }));
  }

  private async readCode(): Promise<string> {
    // Blocks a second tap while the camera is open. The callback given to the scanner lifts the
    // block, not the result.
    this.isScanning = true;
    try {
      return (await this.scanner.run(() => (this.isScanning = false))).text;
    } catch (error) {
      // Closing the scanner is the driver's own choice and needs no message. Either way the empty
      // text tells scanBarCode to leave the list alone.
      if (!(error instanceof ScanAborted)) new FeedbackNotifier().error(CAMERA_REFUSED);
      return '';
    }
  }

  private getIndexBCWpData(text: string): number {
    return this.barCodeNumberS.findIndex(({ bc }) => bc === masked(text));
  }

  private async finish(): Promise<void> {
    const { place } = this;
    if (this.isPickup) {
      // A load that is already picked up or further keeps its status, so confirming can't set it
      // back. The stock stop is closed in both cases.
      if (place.load!.statusId < loadStatus.pickedUp) await place.setLoadStatus(loadStatus.pickedUp);
      await place.closeStop({}, place.load!.way_points?.[0]);
    }
    await place.handBack();
  }

  /** A request that fails says nothing about the package: it leaves the list as it is. */
  private async verify(row: Row, text: string): Promise<void> {
    // An order in this status passes without a request. For the others a failed check has to
    // reject: an undefined answer would end below as not matched.
    const answer =
      row.wp?.quillet_order?.statusId === orderStatus.needsNoCheck ? ['ok'] : await this.checkBarCode(text);
    // The answer may be a list such as ['ok'], an object or nothing. Only an error with words
    // opens the message box; any other status except ok counts as not matched.
    const { status, message } = Array.isArray(answer) ? { status: answer[0], message: '' } : (answer ?? {});
    if (status === 'ok') {
      await this.accept(row, text);
    } else if (status === 'error' && message) {
      this.txtScanError = message;
      this.isShowScanError = true;
    } else {
      this.isAccessCode = false;
    }
  }

  private checkBarCode(text: string) {
    const { id } = this.place.load!;
    return this.place.send(
      this.typeLoad
        ? this.jobService.checkBagBarCode(id, text)
        : this.jobService.checkReturnToStockBagBarCode(id, text),
    );
  }

  private async accept(row: Row, text: string): Promise<void> {
    // Closing the stop comes first. If it fails, nothing below runs: the row stays and the same
    // text can be scanned again.
    if (row.wp) await this.complateWp(row.wp);
    if (row.bag) this.setBagAlreadyScan(row.bag);
    this.barCodeValueAcssepts.add(text);
    // Compared by identity, so that another row with the same masked code stays.
    this.barCodeNumberS = this.barCodeNumberS.filter((other) => other !== row);
    this.isAccessCode = true;
    if (this.typeLoad && this.isNextSacan) this.scanWillCall = !!this.openWillCall;
  }

  private setBagAlreadyScan({ id }: StockBag): void {
    // A reload may have replaced the row's record meanwhile.
    const bag = this.place.stop?.stock?.bags.find((one) => one.id === id);
    if (bag) bag.statusId = bagStatus.scanned;
  }

  private async complateWp(wp: RouteWayPoint): Promise<void> {
    await this.place.closeStop({}, wp);
    // Not reached when closing fails, so listeners hear only of stops that are closed.
    this.jobService.envPyloDriverWayPoint.emit();
  }
}
