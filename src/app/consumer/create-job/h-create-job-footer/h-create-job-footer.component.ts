import { ChangeDetectionStrategy, Component, Input } from '@angular/core';

/** The flags of a step that is the `reached`th of `all`. */
export function stepPoints(reached: number, all: number): boolean[] {
  return Array.from({ length: all }, (_, index) => index < reached);
}

/** The dots that tell how far the customer has come. */
@Component({
  selector: 'h-create-job-footer',
  template: `
    @for (isReached of points; track $index) {
      <i [class.active]="isReached"></i>
    }
  `,
  styleUrl: './h-create-job-footer.component.scss',
  host: { role: 'img', '[attr.aria-label]': 'progress' },
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HCreateJobFooterComponent {
  @Input() points: readonly boolean[] = [true];

  protected get progress(): string {
    return `Step ${this.points.filter(Boolean).length} of ${this.points.length}`;
  }
}
