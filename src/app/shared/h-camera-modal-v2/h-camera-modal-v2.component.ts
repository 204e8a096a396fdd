import { ChangeDetectionStrategy, Component } from '@angular/core';
import { DialogContext } from '../../platform/dialogs';
import { Picture } from '../../platform/images';

/** Takes a photo or picks one from the library. Answers null when the picture can't be read, nothing when closed. */
@Component({
  selector: 'h-camera-modal-v2',
  template: '',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class CameraModalV2Component {
  constructor(private readonly dialog: DialogContext<unknown, Picture | null>) {}
}
