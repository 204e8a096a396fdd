import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { AppService } from '@core/services/ui/app.service';
import { PageContext, Query } from '@platform/page-stack';
import { hideLoaderOnEntry } from '@shared/hide-loader-on-entry';
import { PageFrame } from '@shared/page-frame';

/** Bar, column and NEXT STEP of a page that only tells something. Without `next` the page brings its own `.foot`. */
@Component({
  selector: 'info-frame',
  templateUrl: './info-frame.component.html',
  styleUrl: './info-frame.component.scss',
  imports: [PageFrame],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class InfoFrameComponent {
  @Input({ required: true }) label!: string;
  @Input() isLabelRed = false;
  @Input() next?: string;
  @Input() nextQuery?: Query;
  /** The page that back opens with the history cleared, in place of the one beneath. */
  @Input() backTo?: string;

  constructor(
    private readonly appService: AppService,
    private readonly page: PageContext,
  ) {
    hideLoaderOnEntry();
  }

  async onGoNext(): Promise<void> {
    await this.page.hold(() => this.appService.goRoute([this.next!], null, false, this.nextQuery));
  }

  goPrev(): void {
    if (this.backTo === undefined) this.appService.goBack();
    else void this.appService.goRoute([this.backTo], null, true);
  }
}
