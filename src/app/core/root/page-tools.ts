import { Injectable } from '@angular/core';
import { AppService } from '../services/ui/app.service';
import { LoadingIndicatorService } from '../services/ui/loading-indicator.service';
import { ModalService } from '../services/ui/modal.service';
import { runOnce } from '../services/ui/run-once';

/** What other pages inject. The first page asks for it at a tap, so that it is drawn without all this code. */
@Injectable({ providedIn: 'root' })
export class PageTools {
  readonly once = runOnce(this.loadingIndicator);

  constructor(
    readonly appService: AppService,
    readonly modalService: ModalService,
    private readonly loadingIndicator: LoadingIndicatorService,
  ) {}
}
