import { ViewContainerRef } from '@angular/core';
import { confirm } from '@shared/confirm/confirm';

/** The last question before a stop is reported as done or as missed. */
export function confirmReport(vcRef: ViewContainerRef, message: string): Promise<boolean> {
  return confirm(vcRef, {
    title: 'Notice',
    type: 'ok&cancel',
    okLabelBtn: 'Confirm',
    btnCancelColor: 'yellow',
    messages: [{ style: 'default', message }],
  });
}
