/*
 * Shows or hides one modal through a single flag, which three sources write: the geolocation
 * monitor, the host page through `show`, and the modal's own two buttons. OK opens the phone's
 * settings and hides the modal a little later, while cancel hides it at once and tells the host
 * page through `back`.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, EventEmitter, Input, Output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, timer } from 'rxjs';
import type { MessageLine } from '@core/models/dialogs';
import { AppService } from '@core/services/ui/app.service';
import { HMessageModalComponent } from '../h-message-modal/h-message-modal.component';

const SETTINGS_MS = 500;

/** Lies over a driver's page while the GPS monitor finds location switched off. */
@Component({
  selector: 'gps-dialog',
  template: `
    @if (isShowLocaleErrorModal) {
      <h-message-modal
        title="GPS ERROR"
        type="ok&cancel"
        btnCancelColor="yellow"
        okLabelBtn="click here to enable"
        [messages]="messages"
        (envOk)="onOkEnableGps()"
        (envCancel)="onCancelEnableGps()"
      />
    }
  `,
  styles: ':host { display: contents }',
  imports: [HMessageModalComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class GpsDialogComponent {
  /** False for a page that calls `show` itself, when it has found no position. */
  @Input() followsMonitor = true;
  /** The driver leaves location off; the page says where that leads. */
  @Output() readonly back = new EventEmitter<void>();

  protected isShowLocaleErrorModal = false;
  protected readonly messages: MessageLine[] = [
    { style: 'default', message: 'Vendaro application requires access to your GPS to function. Click here to enable.' },
  ];

  constructor(
    private readonly app: AppService,
    private readonly destroyRef: DestroyRef,
  ) {
    // Inputs aren't set yet in the constructor, so `followsMonitor` is read at each event and not
    // once here. An event with true also closes a modal that is open.
    app.envGeolocationMon
      .pipe(
        filter(() => this.followsMonitor),
        takeUntilDestroyed(),
      )
      .subscribe((isOn) => (this.isShowLocaleErrorModal = !isOn));
  }

  show(): void {
    this.isShowLocaleErrorModal = true;
  }

  protected onOkEnableGps(): void {
    this.app.goOpenGpsSettings();
    // A tap runs outside the injection context, so `takeUntilDestroyed` needs the `DestroyRef`
    // handed to it, unlike in the constructor. The modal goes after 500 ms whether or not location
    // was switched on; a later "off" event brings it back.
    timer(SETTINGS_MS)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(() => (this.isShowLocaleErrorModal = false));
  }

  protected onCancelEnableGps(): void {
    this.isShowLocaleErrorModal = false;
    this.back.emit();
  }
}
