/*
 * Shows a band with a fixed heading and, below it, the review's text and stars, all read from the
 * event. The text keeps its line breaks through `white-space: pre-line`.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { StarsComponent } from '@shared/job/stars/stars.component';
import { EventBandComponent } from '../blocks/event-band.component';
import { EventCard } from './event-card';

/** The consumer's own review. */
@Component({
  selector: 'job-timeline-review-submitted',
  template: `
    @if (jobEvent) {
      <event-band [job]="jobData" heading="Review submitted!" />
      <h3 class="section">Your review:</h3>
      <section class="glass">
        @if (review.body) {
          <p>{{ review.body }}</p>
        }
        <rating-stars [rating]="review.rating" />
      </section>
    }
  `,
  styles: `
    event-band,
    .glass {
      text-align: center;
    }
    p {
      margin-bottom: 12px;
      white-space: pre-line;
    }
  `,
  imports: [StarsComponent, EventBandComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class JobTimelineReviewSubmittedComponent extends EventCard {
  get review(): { rating?: number | string | null; body?: string | null } {
    return this.jobEvent?.payload['review'] ?? { rating: 0 };
  }
}
