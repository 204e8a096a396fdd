import { Injectable } from '@angular/core';
import { SessionService } from '../session/session.service';

/** What the driver information screens share. */
@Injectable({ providedIn: 'root' })
export class VehicleEditorService {
  /** The back end has the driver's mailing address. */
  isAcceptShippingAddress = false;
  /** The back end has the driver's screening data. */
  isAcceptBackgroundCheck = false;

  constructor(sessionService: SessionService) {
    sessionService.envSessionWiped.subscribe(() => {
      this.isAcceptShippingAddress = false;
      this.isAcceptBackgroundCheck = false;
    });
  }
}
