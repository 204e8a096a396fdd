/*
 * Edits one `LicenseForm`, normal or commercial, with the wording that belongs to its type. It
 * keeps two views of the states: the full list gives a stored state its name, the active ones are
 * the choice. The parent's `loadStates` can fetch that choice on demand.
 */
import { ChangeDetectionStrategy, Component, Input, OnChanges } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { addDays } from 'date-fns';
import { EnvironmentManagerService } from '@core/environment/environment-manager.service';
import type { State } from '@core/models';
import { SelectedModalOption } from '@core/models/dialogs';
import { HInputComponent } from '@shared/h-input/h-input.component';
import { PhotoSlotComponent } from '@shared/photo-slot/photo-slot.component';
import { ExpiryFieldComponent } from '../../pick-field/expiry-field.component';
import { WheelFieldComponent } from '../../pick-field/wheel-field.component';
import { LicenseForm } from './screening-form';

const WORDS = {
  normal: {
    number: 'Driver License',
    front: 'Upload a photo of your Driver License (Required) (front side)',
    frontCaption: 'Front side photo',
    back: 'Upload a photo of your Driver license (Required) (back side)',
    backCaption: 'Back side photo',
  },
  commercial: {
    number: 'License No.',
    front: "Upload a photo of your Commercial Driver's License (front side)",
    frontCaption: 'front side photo',
    back: "Upload a photo of your Commercial Driver's License (back side)",
    backCaption: 'back side photo',
  },
};

function activeOptions(states: readonly State[]): SelectedModalOption[] {
  // With Arizona active and Arkansas not, only Arizona is offered. A state without a name stays in
  // the list with an empty text.
  return states.filter(({ isActive }) => isActive).map(({ id, name }) => ({ value: id, text: name ?? '' }));
}

/** The four fields and two photos of a licence. */
@Component({
  selector: 'license-block',
  templateUrl: './license-block.component.html',
  host: { class: 'fields' },
  imports: [ExpiryFieldComponent, HInputComponent, PhotoSlotComponent, ReactiveFormsModule, WheelFieldComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class LicenseBlockComponent implements OnChanges {
  @Input({ required: true }) license!: LicenseForm;
  /** All states: one that isn't on offer may be stored. */
  @Input({ required: true }) states: readonly State[] = [];
  @Input({ required: true }) loadStates!: () => Promise<readonly State[]>;

  protected stateOptions: SelectedModalOption[] = [];
  /**
   * Reckoned once, when the block is created: on 1 March it gives 31 March.
   */
  protected readonly minDateExpiryDate = addDays(new Date(), 30);
  /**
   * Uses the same filter as `stateOptions`, so a late load offers the same choice.
   */
  protected readonly loadStateOptions = async () => activeOptions(await this.loadStates());

  constructor(protected readonly envService: EnvironmentManagerService) {}

  ngOnChanges(): void {
    // Kept in a field, so the template doesn't get a new array at each change detection.
    this.stateOptions = activeOptions(this.states);
  }

  protected get words() {
    return WORDS[this.license.type];
  }

  protected get stateName(): string | undefined {
    // Undefined while the list is empty or no state is chosen.
    return this.states.find(({ id }) => id === this.license.group.controls.stateId.value)?.name;
  }
}
