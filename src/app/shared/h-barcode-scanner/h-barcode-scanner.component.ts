/*
 * Starts a scan on request and writes the result to the console, without passing it on. The page
 * leaves by one path, `onClose`, which the phone's back key also reaches; this screen has to
 * listen for the key itself.
 */
import { ChangeDetectionStrategy, Component, DestroyRef } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AppService } from '@core/services/ui/app.service';
import { scannerOptions } from '@core/services/media/barcode-scanner.service';
import { BarcodeScanner } from '@platform/barcode';
import { PageContext } from '@platform/page-stack';
import { HButtonComponent } from '../h-button/h-button.component';

/** A test page: it only logs what the scanner reads. */
@Component({
  selector: 'h-barcode-scanner',
  templateUrl: './h-barcode-scanner.component.html',
  styles: ':host { justify-content: center; gap: 20px; }',
  imports: [HButtonComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HBarcodeScannerComponent {
  constructor(
    private readonly appService: AppService,
    private readonly scanner: BarcodeScanner,
    page: PageContext,
    destroyRef: DestroyRef,
  ) {
    page.backPressed.pipe(takeUntilDestroyed(destroyRef)).subscribe(() => this.onClose());
  }

  onClose(): void {
    this.appService.goBack();
  }

  async onScan(): Promise<void> {
    try {
      // The spread makes a new object, so the shared `scannerOptions` stay as they are, and the
      // later key wins if both name it.
      const { format, text } = await this.scanner.scan({ ...scannerOptions, showFlipCameraButton: true });
      console.info('Scanned:', format, text);
    } catch (error) {
      // A rejected scan ends here, so the page stays open for another try.
      console.info('No scan:', error);
    }
  }
}
