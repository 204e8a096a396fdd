/*
 * Shows the posts of the news feed and leads to each one in full. The list is fetched through once
 * and appears as soon as it is there; the pictures follow one by one, each written into its own
 * post by loadImg.
 */
import { ChangeDetectionStrategy, Component, OnInit } from '@angular/core';
import { NewsPost } from '@core/models/news-post';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { NewsService } from '@core/services/live/news.service';
import { runOnce } from '@core/services/ui/run-once';
import { HttpRequests } from '@platform/http';
import { decodePicture, jpegDataUrl } from '@platform/images';
import { HActionBarComponent } from '@shared/h-action-bar/h-action-bar.component';
import { VersionAppPageComponent } from '@shared/version-label/version-label.component';

/**
 * Applies to each picture by itself, so a slow one gives up after ten seconds without holding back
 * the others.
 */
const PICTURE_TIMEOUT_MS = 10000;

/** The latest posts of the news feed. */
@Component({
  selector: 'news-page',
  templateUrl: './news-page.component.html',
  styleUrl: './news-page.component.scss',
  host: { class: 'scenery' },
  imports: [HActionBarComponent, VersionAppPageComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class NewsPageComponent implements OnInit {
  newsItem: NewsPost[] = [];
  private readonly once = runOnce(this.loadingIndicator);

  constructor(
    private readonly newsService: NewsService,
    private readonly appService: AppService,
    private readonly loadingIndicator: LoadingIndicatorService,
    private readonly requests: HttpRequests,
  ) {}

  ngOnInit(): void {
    void this.once(async () => {
      this.newsItem = await this.newsService.getNews();
      // The downloads start together and are not awaited, so the work given to once ends with the
      // list. They need no catch here because loadImg handles its own failures.
      for (const post of this.newsItem) void this.loadImg(post);
    });
  }

  /** Ends in any case: a card without a picture gives its room to the text. */
  async loadImg(post: NewsPost): Promise<void> {
    try {
      // Thrown only to reach the catch below, so that a missing picture ends like one that failed
      // to load or decode.
      if (!post.image) throw new Error('There is no picture.');
      const picture = await this.requests.getBlob(post.image, {}, PICTURE_TIMEOUT_MS);
      post.image_base64 = jpegDataUrl(await decodePicture(picture), 100);
    } catch {
      post.image_base64 = null;
    }
    // Set after success and failure alike: true together with a null image_base64 means that no
    // picture will come, while an unset flag means it is still loading.
    post.imageLoad = true;
  }

  onTappedFun(id: number): void {
    void this.appService.goRoute(['news-details', id]);
  }

  goBack(): void {
    this.appService.goBack();
  }
}
