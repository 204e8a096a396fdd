/*
 * Presents the day and the times that its parent passes in, and changes none of them itself. A tap
 * on a field emits an event, on which the parent is to pick a value and pass it back. OK goes out
 * only when a day and a start are there.
 */
import { ChangeDetectionStrategy, Component, ElementRef, EventEmitter, Input, Output } from '@angular/core';
import { format } from 'date-fns';
import { jobDayPattern } from '@core/services/jobs/job-form';
import { DialogNameDirective } from '@shared/dialog-card/dialog-name.directive';
import { checkForm } from '@shared/field-warning/field-warning';
import { HButtonComponent } from '@shared/h-button/h-button.component';
import { InlineDialogDirective } from '@shared/inline-dialog/inline-dialog.directive';
import { windowWarnings } from './time-window';

/** Shows a job's new day and window, and what speaks against them. The warnings never hold OK back. */
@Component({
  selector: 'h-modal-reschesule-the-job',
  templateUrl: './h-modal-reschesule-the-job.component.html',
  styleUrl: './h-modal-reschesule-the-job.component.scss',
  imports: [DialogNameDirective, HButtonComponent, InlineDialogDirective],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HModalReschesuleTheJobComponent {
  @Input() date: Date | null = null;
  /** Of both times only the time of day counts. */
  @Input() startTime: Date | null = null;
  @Input() endTime: Date | null = null;
  @Input({ required: true }) jobId = '';

  @Output() readonly envTapStartDate = new EventEmitter<void>();
  @Output() readonly envTapStartTime = new EventEmitter<void>();
  @Output() readonly envTapEndTime = new EventEmitter<void>();
  @Output() readonly envCancel = new EventEmitter<void>();
  @Output() readonly envOk = new EventEmitter<void>();

  constructor(private readonly element: ElementRef<HTMLElement>) {}

  get viewDate(): string {
    return shown(this.date, jobDayPattern);
  }

  /**
   * A start at 16:15 reads "4:15 PM".
   */
  get viewTimeStart(): string {
    return shown(this.startTime, 'h:mm a');
  }

  get viewTimeEnd(): string {
    return shown(this.endTime, 'h:mm a');
  }

  /**
   * Worked out against the clock at each read, so a start can slip into the past while the dialog
   * is open.
   */
  get warnings(): string[] {
    return windowWarnings(this.date, this.startTime, this.endTime);
  }

  /**
   * A missing day or start holds envOk back. The end has no check of its own, because
   * RescheduleFlow derives it from the start and so has both or neither.
   */
  onOk(): void {
    const checks = [
      { at: 'date', fails: !this.date, text: 'Fill in the input' },
      { at: 'start', fails: !this.startTime, text: 'Fill in the input' },
    ];
    if (checkForm(this.element.nativeElement, checks)) this.envOk.emit();
  }
}

/**
 * A value that is not chosen yet gives an empty text, as format would throw on null.
 */
function shown(date: Date | null, pattern: string): string {
  return date ? format(date, pattern) : '';
}
