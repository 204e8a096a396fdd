/*
 * Edits the hours of one weekday and hands the result back through the dialog that opened it. The
 * times start from the first interval in the context, and each pick replaces them with a pair
 * fitted to the working bounds. Two flags remember whether something was set and whether a full
 * interval was wiped, and leaving by the arrow turns them into the answer. Without a dialog,
 * closing just goes back.
 */
import { ChangeDetectionStrategy, Component, Optional, ViewContainerRef } from '@angular/core';
import { EnvironmentManagerService } from '@core/environment/environment-manager.service';
import { weekdayNames } from '@core/models';
import { AppService } from '@core/services/ui/app.service';
import { ModalService } from '@core/services/ui/modal.service';
import { DialogContext } from '@platform/dialogs';
import { PageFrame } from '@shared/page-frame';
import { Bounds, clockText, DayTimes, Interval, intervalOf, timesOf, withEnd, withStart } from './day-hours';

export interface WorkingDeyContext {
  /**
   * Only the first is read, and an edited day answers with a single interval in place of the list.
   */
  hours: readonly Interval[];
  /** 0 is Sunday. */
  deyId: number;
}

/**
 * The same for both pickers, whatever times are held. The bounds come in only after the pick.
 */
const WHEELS_OPEN_AT = { startTimeHour: 8, startTimeMinute: 0, endTimeHour: 20, endTimeMinute: 0 };

/** One weekday's hours. It answers with one interval, with none for a day off, or with nothing for no change. */
@Component({
  selector: 'working-dey',
  templateUrl: './working-dey.component.html',
  styleUrl: './working-dey.component.scss',
  host: { class: 'scenery' },
  imports: [PageFrame],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class WorkingDeyComponent {
  readonly titlePage: string;

  private readonly bounds: Bounds;
  private times: DayTimes;
  private isEdited = false;
  /**
   * Set only when a complete interval was wiped, so clearing a day that was already empty counts
   * as no change.
   */
  private isClear = false;
  private isPicking = false;

  constructor(
    @Optional() private readonly dialog: DialogContext<WorkingDeyContext, Interval[]> | null,
    envService: EnvironmentManagerService,
    private readonly appService: AppService,
    private readonly modalService: ModalService,
    private readonly vcRef: ViewContainerRef,
  ) {
    // Without a dialog the index is -1, which finds no name and leaves 'DAY'.
    this.titlePage = weekdayNames[dialog?.context.deyId ?? -1] ?? 'DAY';
    this.times = timesOf(dialog?.context.hours[0]);
    // The environment gives whole hours and the times count minutes: 6 becomes 360.
    this.bounds = { start: envService.driverWorkStart * 60, end: envService.driverWorkEnd * 60 };
  }

  get viewTimeStart(): string {
    return clockText(this.times.start);
  }

  get viewTimeEnd(): string {
    return clockText(this.times.end);
  }

  onTapStartTime(): Promise<void> {
    return this.pick('start-time', withStart);
  }

  onTapEndTime(): Promise<void> {
    return this.pick('end-time', withEnd);
  }

  toFullDey(): void {
    // Sharing the object is fine because times is replaced as a whole and never changed in place.
    this.times = this.bounds;
    this.isEdited = true;
  }

  toClear(): void {
    // Has to look before the next line empties the times.
    if (intervalOf(this.times)) this.isClear = true;
    this.times = { start: null, end: null };
  }

  /** The arrow saves, like the button. */
  goPrev(): void {
    // A half-set day gives no interval. After a clear, picking only a start therefore still
    // answers with a day off; on a day that was empty from the beginning it answers with no
    // change.
    const interval = this.isEdited && intervalOf(this.times);
    if (interval) this.close([interval]);
    else this.close(this.isClear ? [] : undefined);
  }

  goClose(): void {
    this.close();
  }

  private async pick(selectPickBottomType: 'start-time' | 'end-time', apply: typeof withStart): Promise<void> {
    // A second tap while the picker is open is dropped. A rejected picker is turned into undefined
    // below, so the flag is lowered in that case too.
    if (this.isPicking) return;
    this.isPicking = true;
    const answer = await this.modalService
      .openSelectPickV2(this.vcRef, { selectPickBottomType, ...WHEELS_OPEN_AT })
      .catch(() => undefined);
    this.isPicking = false;
    const time = answer?.status === 'OK' && answer.selectTimePick;
    if (!time) return;
    this.times = apply(this.times, time.getHours() * 60 + time.getMinutes(), this.bounds);
    this.isEdited = true;
  }

  private close(hours?: Interval[]): void {
    if (this.dialog) this.dialog.close(hours);
    else this.appService.goBack();
  }
}
