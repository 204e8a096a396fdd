/*
 * Fetches a stretch of the news list and keeps the latest one in memory, from which the details of
 * a single post are built without a further request.
 */
import { Injectable } from '@angular/core';
import { EnvironmentManagerService } from '../../environment/environment-manager.service';
import { Json } from '../../models/json';
import { NewsPost, NewsPostDetail } from '../../models/news-post';
import { HttpService } from '../session/http.service';

@Injectable({ providedIn: 'root' })
export class NewsService {
  newsArray: NewsPost[] = [];

  constructor(
    private readonly http: HttpService,
    private readonly envService: EnvironmentManagerService,
  ) {}

  async getNews(count = 10, offset = 0): Promise<NewsPost[]> {
    const posts = await this.http.getForeign<Json[]>(`${this.envService.env.apiNewsUrl}/${count}/${offset}`);
    // The list from before stays in `newsArray`, so its posts can still be found.
    if (!Array.isArray(posts)) return [];
    // Replaces the list: after `getNews(10, 10)` the first ten are gone.
    this.newsArray = posts.map((post) => new NewsPost(post));
    return this.newsArray;
  }

  /** Only among the posts of the last list; rejects when it isn't there. */
  async getNewsById(id: string): Promise<NewsPostDetail> {
    // Compared as text, so an id of 7 matches '7'.
    const post = this.newsArray.find((one) => String(one.id) === id);
    if (!post) throw new Error('This post is not in the list.');
    return new NewsPostDetail(post);
  }
}
