/*
 * Shows the seven weekdays and lets the driver change one at a time. The stored week is read at
 * the start, and again before an edit if that reading failed. A tapped day opens in a full-screen
 * dialog, its answer goes into the row, and the whole week is sent. If sending fails, the row gets
 * its former hours back, so the page keeps showing what it last knew to be stored.
 */
import { ChangeDetectionStrategy, Component, OnInit, ViewContainerRef } from '@angular/core';
import { weekdayNames } from '@core/models';
import { DriverService, WorkHours } from '@core/services/drivers/driver.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { ModalService } from '@core/services/ui/modal.service';
import { runOnce } from '@core/services/ui/run-once';
import { PageContext } from '@platform/page-stack';
import { PageFrame } from '@shared/page-frame';
import { clockText, Interval, timesOf } from '../working-dey/day-hours';
import { WorkingDeyComponent, WorkingDeyContext } from '../working-dey/working-dey.component';

interface Weekday {
  label: string;
  /** The back end's number: Monday is 1, Sunday 7. */
  day: number;
  /** Only the first shows, but all go back with each save. */
  hours: readonly Interval[];
}

/** The driver's week. Each changed day is sent at once, as the whole week. */
@Component({
  selector: 'working-hours',
  templateUrl: './working-hours.component.html',
  styleUrl: './working-hours.component.scss',
  host: { class: 'scenery' },
  imports: [PageFrame],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class WorkingHoursComponent implements OnInit {
  readonly titlePage = 'availability';
  /**
   * Seven empty rows, so the page has its days before the answer arrives.
   */
  hours = weekOf([]);

  private readonly once = runOnce(this.loadingIndicatorService);
  private isLoaded = false;

  constructor(
    private readonly page: PageContext,
    private readonly appService: AppService,
    private readonly vcRef: ViewContainerRef,
    private readonly modalService: ModalService,
    private readonly driverService: DriverService,
    private readonly loadingIndicatorService: LoadingIndicatorService,
  ) {}

  ngOnInit(): void {
    void this.load();
  }

  /**
   * An empty list means a day off, not a missing answer.
   */
  getHoursView({ hours }: Weekday): string {
    if (!hours.length) return 'Not working';
    const { start, end } = timesOf(hours[0]);
    return `${clockText(start)} - ${clockText(end)}`;
  }

  async onTapDey(deyId: number): Promise<void> {
    await this.page.hold(() => this.editDay(deyId));
  }

  goPrev(): void {
    this.appService.goBack();
  }

  private async editDay(deyId: number): Promise<void> {
    // A save replaces the stored week, so one that was never read must not be edited.
    if (!this.isLoaded && !(await this.load())) return;
    // Taken after the load, which replaces the whole array; a row from before it would no longer
    // be the one shown or sent.
    const row = this.hours[deyId];
    const former = row.hours;
    // This is the row's index, where Sunday is 0, and not the back end's day number.
    const context: WorkingDeyContext = { hours: former, deyId };
    const hours = await this.modalService
      .showModalFullscreen<Interval[]>(this.vcRef, context, WorkingDeyComponent)
      .catch(() => undefined);
    // An empty array is truthy and goes on to be saved as a day off. Only undefined, from a
    // cancelled or failed dialog, stops here.
    if (!hours) return;
    row.hours = hours;
    // Anything but true counts as not saved. The former list was left untouched, so putting it
    // back is enough.
    if (!(await this.saveHours())) row.hours = former;
  }

  private load(): Promise<boolean | undefined> {
    return this.once(async () => {
      const answer = await this.driverService.getWorkHours();
      // An answer that is no array is taken as an empty week.
      this.hours = weekOf(Array.isArray(answer) ? answer : []);
      this.isLoaded = true;
      return true;
    });
  }

  private saveHours(): Promise<boolean | undefined> {
    return this.once(async () => {
      // A day off adds no entry, and a day with two intervals adds two. A week with only Monday
      // from 8:00 to 18:00 is sent as one entry with day 1.
      const week = this.hours.flatMap(({ day, hours }) => hours.map((interval) => ({ day, ...interval })));
      await this.driverService.setWorkHours(week);
      return true;
    });
  }
}

function weekOf(entries: readonly (WorkHours | null)[]): Weekday[] {
  // Null entries and those lacking a time are dropped here, so they are neither shown nor sent
  // back.
  const whole = entries.filter((entry): entry is WorkHours => !!entry?.startTime && !!entry.endTime);
  return weekdayNames.map((label, index) => {
    // The names start with Sunday at index 0, which becomes 7; Monday to Saturday keep 1 to 6.
    const day = index || 7;
    // Number lets a day that comes as text, such as '1', match as well.
    const ofDay = whole.filter((entry) => Number(entry.day) === day);
    // Only the two times are kept. A day left inside an interval would override the row's own when
    // the week is put together for saving.
    return { label, day, hours: ofDay.map(({ startTime, endTime }) => ({ startTime, endTime })) };
  });
}
