import { ReactiveFormsModule } from '@angular/forms';
import { HInputComponent } from '@shared/h-input/h-input.component';
import { PhotoSlotComponent } from '@shared/photo-slot/photo-slot.component';
import { ExpiryFieldComponent } from '../../pick-field/expiry-field.component';
import { WheelFieldComponent } from '../../pick-field/wheel-field.component';
import { VehicleFormFrameComponent } from './vehicle-form-frame.component';

/** What the vehicle forms are made of. */
export const FormParts = [
  VehicleFormFrameComponent,
  ReactiveFormsModule,
  HInputComponent,
  WheelFieldComponent,
  ExpiryFieldComponent,
  PhotoSlotComponent,
] as const;
