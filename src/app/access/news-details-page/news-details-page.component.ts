import { ChangeDetectionStrategy, Component, OnInit } from '@angular/core';
import { EnvironmentManagerService } from '@core/environment/environment-manager.service';
import { NewsPostDetail } from '@core/models/news-post';
import { AppService } from '@core/services/ui/app.service';
import { NewsService } from '@core/services/live/news.service';
import { Links } from '@platform/links';
import { PageContext } from '@platform/page-stack';
import { HActionBarComponent } from '@shared/h-action-bar/h-action-bar.component';
import { VersionAppPageComponent } from '@shared/version-label/version-label.component';

/** One post in full. */
@Component({
  selector: 'news-details-page',
  templateUrl: './news-details-page.component.html',
  styleUrl: './news-details-page.component.scss',
  host: { '(click)': 'openLink($event)' },
  imports: [HActionBarComponent, VersionAppPageComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class NewsDetailsPageComponent implements OnInit {
  newsDetailItem?: NewsPostDetail;
  hasImage = true;

  constructor(
    private readonly page: PageContext,
    private readonly newsService: NewsService,
    private readonly appService: AppService,
    private readonly envService: EnvironmentManagerService,
    private readonly links: Links,
  ) {}

  ngOnInit(): void {
    this.newsService.getNewsById(this.page.params['id']).then(
      (post) => (this.newsDetailItem = post),
      () => {}, // The list is gone: the page stays empty.
    );
  }

  goBack(): void {
    this.appService.goBack();
  }

  /** A link of a post never replaces the app: web pages, letters and calls open outside, anything else does nothing. */
  openLink(event: Event): void {
    const link = (event.target as Element).closest('a, area');
    if (!link) return;
    event.preventDefault();
    const address = link.getAttribute('href') ?? '';
    const url = URL.canParse(address, this.envService.env.apiNewsUrl)
      ? new URL(address, this.envService.env.apiNewsUrl)
      : null;
    if (!url || address.startsWith('#')) return;
    if (url.protocol === 'mailto:') this.links.mail(decoded(url.pathname));
    else if (url.protocol === 'tel:') this.links.dial(decoded(url.pathname));
    else void this.links.web(url.href);
  }
}

/** A stray percent sign leaves the text as it is. */
function decoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}
