/*
 * Turns records of the news feed into posts for a list and, from such a post, into the detail
 * shown on its own. Missing texts become empty strings, and both classes write their date through
 * the same function, so list and detail agree.
 */
import { format, isValid, parseISO } from 'date-fns';
import type { Json } from './json';

const PREVIEW_LENGTH = 400;

/** One post of the news feed. `description` is outside HTML. */
export class NewsPost {
  id: number;
  title: string;
  description: string;
  image: string;
  imageDetail: string;
  date: Date;
  author = '';
  /** The small picture has come or will not come. */
  imageLoad = false;
  image_base64: string | null = null;

  constructor(json: Json) {
    this.id = json['post_ID'] || 0;
    this.title = json['post_title'] || '';
    this.description = json['post_content'] || '';
    this.image = json['post_thumbnail'] || '';
    this.imageDetail = json['post_image'] || '';
    const date = parseISO(String(json['post_date'] ?? ''));
    // format throws on an invalid date, so a missing or unreadable one is replaced by the current
    // time.
    this.date = isValid(date) ? date : new Date();
  }

  get viewDate(): string {
    return viewDate(this.date);
  }

  get previewDescription(): string {
    const { description } = this;
    // The limit counts characters of the HTML source, tags included.
    return description.length < PREVIEW_LENGTH ? description : `${description.slice(0, PREVIEW_LENGTH)}...`;
  }
}

export class NewsPostDetail {
  readonly author: string;
  readonly content: string;
  readonly id: number;
  readonly image: string;
  readonly title: string;
  readonly date: Date;

  /**
   * Takes the large picture rather than the thumbnail. The values are copied once, so an author
   * set on the post later doesn't arrive here.
   */
  constructor(post: NewsPost) {
    this.author = post.author;
    this.content = post.description;
    this.id = post.id;
    this.image = post.imageDetail;
    this.title = post.title;
    this.date = post.date;
  }

  get viewDate(): string {
    return viewDate(this.date);
  }
}

function viewDate(date: Date): string {
  return format(date, 'd MMMM yyyy');
}
