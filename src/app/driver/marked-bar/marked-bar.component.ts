import { ChangeDetectionStrategy, Component, Input } from '@angular/core';

/** A white bar to tap, with its words in the middle and a mark at the right end. */
@Component({
  selector: 'button[marked-bar]',
  template: `
    <span class="label"><ng-content /></span>
    @if (mark) {
      <span class="fas" [class.complete]="mark === 'complete'" aria-hidden="true">{{ glyph }}</span>
      @if (mark !== 'warning') {
        <span class="visually-hidden">, {{ mark }}</span>
      }
    }
  `,
  styleUrl: './marked-bar.component.scss',
  host: { type: 'button' },
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class MarkedBarComponent {
  /** "warning" looks like "incomplete", but says nothing to a screen reader. */
  @Input() mark?: 'complete' | 'incomplete' | 'warning';

  protected get glyph(): string {
    return this.mark === 'complete' ? '\uf058' : '\uf06a';
  }
}
