import { Injectable } from '@angular/core';
import { delay, filter, merge } from 'rxjs';
import { LoaderOverlay } from '@platform/loader';
import { PageContext, PageStack } from '@platform/page-stack';
import { AppService } from './app.service';

/** Work that runs behind the loader. */
interface Hold {
  /** The page that was on top when it began. */
  page?: PageContext;
  /** Another page has called `showLoader` since, and will hide it. */
  isTakenOver: boolean;
}

@Injectable({ providedIn: 'root' })
export class LoadingIndicatorService {
  isIndicatorShow = false;
  private readonly holds = new Set<Hold>();

  constructor(
    private readonly appService: AppService,
    private readonly overlay: LoaderOverlay,
    private readonly pages: PageStack,
  ) {
    // A warning takes the loader away, and tells its end just before it goes. Work that still runs gets it back.
    merge(
      appService.envCloseWarningNetworkMonitoring,
      appService.envCloseWarningTimeout,
      appService.envCloseWarning5xEerror,
      appService.envCloseSessionDeleted,
    )
      .pipe(
        delay(0),
        filter(() => this.holds.size > 0),
      )
      .subscribe(() => this.show());
  }

  /** Does nothing over a dialog or the camera, nor once the app is outdated. */
  showLoader(): void {
    for (const hold of this.holds) hold.isTakenOver ||= hold.page !== this.pages.current;
    this.show();
  }

  /** Takes the loader away whoever has asked for it, but for that of the log-out. */
  hideLoader(): void {
    if (this.appService.isLoggingOut) return;
    for (const hold of this.holds) hold.isTakenOver = false;
    this.isIndicatorShow = false;
    this.overlay.hide();
  }

  /** Leaves the loader of work that is still running. */
  hideIdleLoader(): void {
    if (!this.holds.size) this.hideLoader();
  }

  /** Shows the loader until the returned function is called, which leaves it to others who still need it. */
  hold(): () => void {
    const hold = { page: this.pages.current, isTakenOver: false };
    this.holds.add(hold);
    this.show();
    return () => {
      if (this.holds.delete(hold) && !hold.isTakenOver) this.hideIdleLoader();
    };
  }

  async during<T>(work: () => Promise<T>): Promise<T> {
    const release = this.hold();
    try {
      return await work();
    } finally {
      release();
    }
  }

  private show(): void {
    const { isNewAppVersion, isModalShowed, isCameraModalV2Showed } = this.appService;
    if (isNewAppVersion || isModalShowed || isCameraModalV2Showed || this.isIndicatorShow) return;
    this.isIndicatorShow = true;
    this.overlay.show('Processing ... please wait');
  }
}
