/*
 * Shows a network error as an alert card, with its text split into words that get a span each.
 */
import { ChangeDetectionStrategy, Component, Input } from '@angular/core';
import { SplitWordsPipe } from '../split-words/split-words.pipe';

@Component({
  selector: 'h-error-view-text',
  template: `
    <p class="card" role="alert">
      @for (word of ErrorText | splitWords; track $index) {
        <span>{{ word }}</span>
      }
    </p>
  `,
  styleUrl: './h-error-view-text.component.scss',
  imports: [SplitWordsPipe],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HErrorViewTextComponent {
  @Input() errorData?: { status?: number | string | null } | null;

  get ErrorText(): string {
    // A missing status, null and 0 all leave the number out; 503 gives "Network Error 503 - please
    // verify…".
    const status = this.errorData?.status || '';
    return `Network Error ${status} - please verify your network connection is working and try again`;
  }
}
