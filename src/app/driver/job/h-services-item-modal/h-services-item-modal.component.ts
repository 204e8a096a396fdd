/*
 * Builds a list of tickable services for a job and emits the ticked ones on confirm. The list
 * comes from what DriverService holds for the job's kind and is made once, at init. From then on
 * `addons` carries the state of each tick until `onConfirm` filters it.
 */
import { ChangeDetectionStrategy, Component, EventEmitter, Input, OnInit, Output } from '@angular/core';
import type { Job, JobAddon } from '@core/models';
import { DriverService } from '@core/services/drivers/driver.service';
import { DialogCardComponent } from '@shared/dialog-card/dialog-card.component';
import { HButtonComponent } from '@shared/h-button/h-button.component';
import { HCheckBoxComponent } from '@shared/h-check-box/h-check-box.component';
import { InlineDialogDirective } from '@shared/inline-dialog/inline-dialog.directive';
import { offeredServices } from './offered-services';

/** The check list of extra services. The back key closes it without an answer. */
@Component({
  selector: 'h-services-item-modal',
  templateUrl: './h-services-item-modal.component.html',
  styleUrl: './h-services-item-modal.component.scss',
  imports: [DialogCardComponent, HButtonComponent, HCheckBoxComponent, InlineDialogDirective],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HServicesItemModalComponent implements OnInit {
  @Input({ required: true }) servicesItemArray!: { job: Job; services: readonly JobAddon[] };
  /** The names of those that the job has already: they stay ticked. */
  @Input() sent: readonly string[] = [];
  @Output() readonly envHide = new EventEmitter<void>();

  addons: (JobAddon & { value: boolean; isSent: boolean })[] = [];

  constructor(private readonly driverService: DriverService) {}

  ngOnInit(): void {
    const { job, services } = this.servicesItemArray;
    // Uses only `list` and does not call `load`, so services that arrive after init do not appear.
    this.addons = offeredServices(this.driverService, job).list.map((addon) => {
      const isSent = this.sent.includes(addon.name);
      // Sent services are matched by name, chosen ones by id. If `sent` holds the name of addon 4,
      // it starts ticked even when `services` is empty. The spread makes a new object, so ticking
      // leaves the entry in DriverService alone.
      return { ...addon, isSent, value: isSent || services.some(({ id }) => id === addon.id) };
    });
  }

  onConfirm(): void {
    // Sent services are ticked too, so they are part of the answer and can be told by `isSent`.
    // With no ticks the answer is an empty array, not null.
    this.driverService.envServicesItemModalHide.emit(this.addons.filter(({ value }) => value));
    this.envHide.emit();
  }
}
