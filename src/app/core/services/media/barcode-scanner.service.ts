/*
 * Opens the barcode scanner with one fixed set of options, to which each run adds its caller's
 * close callback.
 */
import { Injectable } from '@angular/core';
import { BarcodeScanner, BarcodeScannerOptions, ScanResult } from '@platform/barcode';

export const scannerOptions: BarcodeScannerOptions = {
  formats: 'QR_CODE, EAN_13, CODE_39, CODE_93, CODE_128',
  cancelLabel: 'EXIT. Also, try the volume buttons!',
  cancelLabelBackgroundColor: '#333333',
  message: 'Use the volume buttons for extra light',
  showFlipCameraButton: false,
  preferFrontCamera: false,
  showTorchButton: true,
  torchOn: false,
  beepOnScan: true,
  resultDisplayDuration: 500,
  openSettingsIfPermissionWasPreviouslyDenied: true,
};

@Injectable({ providedIn: 'root' })
export class BarcodeScannerService {
  constructor(private readonly scanner: BarcodeScanner) {}

  /** Rejects as `BarcodeScanner.scan` does. */
  run(closeCallback: () => void): Promise<ScanResult> {
    // A fresh object per run: the shared `scannerOptions` stays unchanged, and one caller's
    // callback isn't carried into the next scan.
    return this.scanner.scan({ ...scannerOptions, closeCallback });
  }
}
