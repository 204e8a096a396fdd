/*
 * Holds the state behind the reschedule dialog, from open to close. The window has a fixed length
 * for each job, so start and end are never set apart: both sheets end in setStart, which derives
 * the end. A sheet that is closed without OK leaves everything as it was.
 */
import { inject, ViewContainerRef } from '@angular/core';
import { addDays, format } from 'date-fns';
import type { Job } from '@core/models';
import { readUtc, utcText } from '@core/models/dates';
import type { SelectPickContext, SelectPickDone } from '@core/models/dialogs';
import { jobDayPattern } from '@core/services/jobs/job-form';
import { ModalService } from '@core/services/ui/modal.service';
import { hoursLater, onDay } from './time-window';

const DAYS = 30;

/** What the reschedule dialog shows, and the sheets that change it. Make it in a field of the page. */
export class RescheduleFlow {
  /**
   * inject works only in an injection context, which is why the flow has to be made in a field.
   */
  private readonly modalService = inject(ModalService);
  private readonly vcRef = inject(ViewContainerRef);

  /** The dialog is open while there is one. */
  jobReschedule: Job | null = null;
  date: Date | null = null;
  startTime: Date | null = null;
  endTime: Date | null = null;
  private timeJob = 4;
  private days: Date[] = [];
  private selectDatePickIndex = 0;

  open(job: Job): void {
    this.jobReschedule = job;
    // The length of the window in hours, set before setStart below, which needs it.
    this.timeJob = job.typeHours ? 2 : 4;
    // Today and the 29 days after it, counted anew at each opening.
    this.days = Array.from({ length: DAYS }, (_, index) => addDays(Date.now(), index));
    this.date = readUtc(job.scheduledTime);
    this.setStart(readUtc(job.consumerTimePreference));
  }

  close(): void {
    this.jobReschedule = null;
  }

  /** The chosen start as it is sent, in UTC and without seconds. */
  get scheduledTime(): string | null {
    // Null as long as the day or the start is missing.
    return this.date && this.startTime && utcText(onDay(this.date, this.startTime)).slice(0, 16);
  }

  async pickDate(): Promise<void> {
    const items = this.days.map((day) => format(day, jobDayPattern));
    const picked = await this.pick({ selectPickBottomType: 'date', items, selectedIndex: this.selectDatePickIndex });
    if (!picked) return;
    this.selectDatePickIndex = picked.selectDatePickIndex;
    // The items were made from days in the same order, so the index fits both.
    this.date = this.days[this.selectDatePickIndex];
  }

  async pickStart(): Promise<void> {
    const start = (await this.pick({ selectPickBottomType: 'start-time', startTimeHour: 8 }))?.selectTimePick;
    if (start) this.setStart(start);
  }

  async pickEnd(): Promise<void> {
    const end = (await this.pick({ selectPickBottomType: 'end-time', endTimeHour: 12 }))?.selectTimePick;
    // An end of 12:00 with a window of 4 hours gives a start of 8:00, from which setStart gets
    // 12:00 again.
    if (end) this.setStart(hoursLater(end, -this.timeJob));
  }

  private setStart(start: Date | null): void {
    this.startTime = start;
    this.endTime = start && hoursLater(start, this.timeJob);
  }

  private async pick(context: SelectPickContext): Promise<SelectPickDone | null> {
    const result = await this.modalService.openSelectPickV2(this.vcRef, { ...context, cancelLabel: 'CLOSE' });
    return result?.status === 'OK' ? result : null;
  }
}
