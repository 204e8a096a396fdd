import { inject } from '@angular/core';
import { LiveContent } from '@core/services/live/live-content';
import { AppService } from '@core/services/ui/app.service';
import { PageContext } from '@platform/page-stack';
import { RouteNews } from './route-news';
import { RoutePlace } from './route-place';

/** What the pages that show one stop have in common. */
export abstract class StopPage {
  protected readonly app = inject(AppService);
  protected abstract readonly place: RoutePlace;
  protected readonly live = new LiveContent({
    load: () => this.place.readNews(),
    show: (_, load) => load.whenInView(() => this.place.leaveGone()),
    news: [inject(RouteNews).envOld, inject(PageContext).entered],
  });

  /** The stock's name, or the parcel's number. */
  protected get stopName(): string {
    const { stop } = this.place;
    return stop?.stock ? `STOCK-${stop.stock.name ?? ''}` : (stop?.quillet_order?.trackingNumber ?? '');
  }

  goPrev(): void {
    this.app.goBack();
  }
}

/** A page that only shows, and so stays when its keys name nothing. */
export abstract class StopViewPage extends StopPage {
  protected readonly place = new RoutePlace({ stays: true });

  get titlePage(): string {
    return this.place.stop ? this.stopName.toUpperCase() : 'DETAIL WAIT POINT';
  }
}
