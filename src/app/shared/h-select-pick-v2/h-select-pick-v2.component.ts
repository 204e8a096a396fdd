import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SelectPickContext, SelectPickResult } from '../../core/models/dialogs';
import { DialogContext } from '../../platform/dialogs';

/** A list, time or date wheel at the foot of the screen. */
@Component({
  selector: 'h-select-pick-v2',
  template: '',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HSelectPickV2Component {
  constructor(private readonly dialog: DialogContext<SelectPickContext, SelectPickResult>) {}
}
