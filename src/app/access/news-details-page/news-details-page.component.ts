/*
 * Shows a single news post, found by the id in the page's path. The post is asked for when the
 * page starts and arrives later, so the template has to cope without it at first. Going back is
 * left to AppService.
 */
import { ChangeDetectionStrategy, Component, OnInit } from '@angular/core';
import { EnvironmentManagerService } from '@core/environment/environment-manager.service';
import { NewsPostDetail } from '@core/models/news-post';
import { AppService } from '@core/services/ui/app.service';
import { NewsService } from '@core/services/live/news.service';
import { PageContext } from '@platform/page-stack';
import { HActionBarComponent } from '@shared/h-action-bar/h-action-bar.component';
import { OutsideHtmlComponent } from '@shared/outside-html/outside-html.component';
import { VersionAppPageComponent } from '@shared/version-label/version-label.component';

/** One post in full. */
@Component({
  selector: 'news-details-page',
  templateUrl: './news-details-page.component.html',
  styleUrl: './news-details-page.component.scss',
  imports: [HActionBarComponent, OutsideHtmlComponent, VersionAppPageComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class NewsDetailsPageComponent implements OnInit {
  /**
   * Undefined until the post arrives, and for good if it cannot be had.
   */
  newsDetailItem?: NewsPostDetail;
  hasImage = true;
  readonly newsUrl = this.envService.env.apiNewsUrl;

  constructor(
    private readonly page: PageContext,
    private readonly newsService: NewsService,
    private readonly appService: AppService,
    private readonly envService: EnvironmentManagerService,
  ) {}

  ngOnInit(): void {
    // The second argument handles only a failed lookup. Without it the rejection would go
    // unhandled, though an empty page is an accepted outcome here.
    this.newsService.getNewsById(this.page.params['id']).then(
      (post) => (this.newsDetailItem = post),
      () => {}, // The list is gone: the page stays empty.
    );
  }

  goBack(): void {
    this.appService.goBack();
  }
}
