/*
 * Turns a rating into five images and a spoken label. Both rest on `count`, so the picture and the
 * label can't disagree.
 */
import { ChangeDetectionStrategy, Component, Input } from '@angular/core';

/** A rating as five stars, each `--size` wide. There are no half ones: 4.7 fills four. */
@Component({
  selector: 'rating-stars',
  template: `
    @for (star of stars; track star) {
      <img loading="lazy" [src]="star <= count ? filled : empty" alt="" />
    }
  `,
  styles: `
    img {
      width: var(--size, 36px);
      min-width: 0;
      aspect-ratio: 1;
      object-fit: contain;
    }
  `,
  host: { class: 'stars', role: 'img', '[attr.aria-label]': 'count + " of 5 stars"' },
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class StarsComponent {
  @Input({ required: true }) rating?: number | string | null;
  @Input() filled = 'assets/img/job-completed/rate-point-try.png';
  @Input() empty = 'assets/img/job-completed/rate-point.png';

  protected readonly stars = [1, 2, 3, 4, 5];

  protected get count(): number {
    // Counts the stars that the rating reaches: '4.7' passes 1 to 4 and gives 4. Null becomes 0
    // and undefined NaN, which reach none.
    return this.stars.filter((star) => Number(this.rating) >= star).length;
  }
}
