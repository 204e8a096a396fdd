import { Injectable } from '@angular/core';
import { Dialogs } from './dialogs';

export interface BarcodeScannerOptions {
  /** Names parted by ", ", as in "QR_CODE, EAN_13". */
  formats: string;
  cancelLabel: string;
  cancelLabelBackgroundColor: string;
  message: string;
  showFlipCameraButton: boolean;
  preferFrontCamera: boolean;
  showTorchButton: boolean;
  torchOn: boolean;
  beepOnScan: boolean;
  /** Milliseconds for which the text that was read stays on screen. */
  resultDisplayDuration: number;
  openSettingsIfPermissionWasPreviouslyDenied: boolean;
  closeCallback?: () => void;
}

export interface ScanResult {
  text: string;
  format: string;
}

/** The user has left the scanner. */
export class ScanAborted extends Error {
  constructor() {
    super('Scan aborted');
  }
}

@Injectable({ providedIn: 'root' })
export class BarcodeScanner {
  constructor(private readonly dialogs: Dialogs) {}

  /** Rejects with `ScanAborted` when the user leaves the scanner, and with another error when the camera fails. */
  async scan(options: BarcodeScannerOptions): Promise<ScanResult> {
    const load = () => import('./barcode-view.component').then((m) => m.BarcodeViewComponent);
    try {
      const result = await this.dialogs.open<BarcodeScannerOptions, ScanResult | Error>(load, {
        context: options,
        fullscreen: true,
        cancelable: true,
      });
      if (!result) throw new ScanAborted();
      if (result instanceof Error) throw result;
      return result;
    } finally {
      options.closeCallback?.();
    }
  }
}
