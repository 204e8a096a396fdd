/*
 * Lets the customer choose the service, the day and the time window of a job, and keeps the
 * choices in the form that `JobService` holds. A change of the day or of `isLongTime` runs through
 * `initStartTimeValues`, which asks `applyWindowRule` for the days on offer and a fitting start;
 * `setStart` then derives the end. A start is either a default, which follows the clock, or a
 * pick, which is kept while it fits. `nextStep` validates everything, loads the reference data
 * that the next page needs and only then navigates.
 */
import { ChangeDetectionStrategy, Component, ElementRef, ViewContainerRef } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { format, startOfSecond } from 'date-fns';
import { filter } from 'rxjs';
import { EnvironmentManagerService } from '@core/environment/environment-manager.service';
import type { Job, JobCreationData } from '@core/models';
import { readUtc } from '@core/models/dates';
import type { SelectPickContext, SelectPickDone } from '@core/models/dialogs';
import { type GoodsKind, goodsOfType } from '@core/models/job-goods';
import { jobDayPattern } from '@core/services/jobs/job-form';
import { JobService } from '@core/services/jobs/job.service';
import { AppService } from '@core/services/ui/app.service';
import { ModalService } from '@core/services/ui/modal.service';
import { PageContext } from '@platform/page-stack';
import { checkForm } from '@shared/field-warning/field-warning';
import { HButtonComponent } from '@shared/h-button/h-button.component';
import { HCheckBoxComponent } from '@shared/h-check-box/h-check-box.component';
import { stepPoints } from '../h-create-job-footer/h-create-job-footer.component';
import {
  SelectTypeJobModalComponent,
  type SelectTypeResult,
} from '../select-type-job-modal/select-type-job-modal.component';
import { typeCards } from '../select-type-job-modal/type-cards';
import { StepFrameComponent } from '../step-frame/step-frame.component';
import {
  applyWindowRule,
  atMinute,
  minuteOfDay,
  pullIntoLimits,
  sevenDays,
  windowFaults,
  type WindowRule,
} from './time-window';

/**
 * Where each kind of goods goes next. `needs` names the part of the creation data that `nextStep`
 * waits for before it opens that page; without it the page opens at once.
 */
const nextSteps: Record<GoodsKind, { path: string; needs?: keyof JobCreationData }> = {
  used: { path: 'items_list_consumer_create_job', needs: 'storeManagements' },
  new: { path: 'new_items_consumer_create_job', needs: 'storeManagements' },
  debris: { path: 'adr_from_consumer_create_job', needs: 'jobWasteBag' },
  donation: { path: 'adr_from_consumer_create_job' },
};

/**
 * An empty time stays empty text, since `format` throws on an invalid date. A start at 14:05 reads
 * "2:05 PM".
 */
const timeText = (time: Date | ''): string => time && format(time, 'h:mm a');

/** The second step of job creation: the service, its day and its time window. */
@Component({
  selector: 'consumer-create-job-first-slide',
  templateUrl: './consumer-create-job-first-slide.component.html',
  styleUrl: './consumer-create-job-first-slide.component.scss',
  host: { class: 'scenery' },
  imports: [HButtonComponent, HCheckBoxComponent, ReactiveFormsModule, StepFrameComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class ConsumerCreateJobFirstSlideComponent {
  readonly pointsPage = stepPoints(2, 6);
  readonly form = this.jobService.selectJobForm.controls;
  /** The summary has asked for another time, and waits beneath with all the rest. */
  private readonly isForTime = !!this.page.query['isForTime'];
  /** The type stays. */
  readonly isEditReshim = !!this.jobService.selectEditJob || this.isForTime;
  protected readonly typeCards = typeCards;
  /**
   * The picker answers with an index into this list. It begins with today here, and
   * `initStartTimeValues` replaces it with one that begins tomorrow once today has no room left.
   */
  dateOptons = sevenDays(new Date());
  /** The customer has picked the start, which then stays for as long as it fits the day. */
  isInitStartTimeValues = false;
  /** A minute of the day. */
  private earliestStart = this.envService.tooEarlyHouse * 60;

  /**
   * An edited job brings its own values, unless only the time was asked for. Otherwise a missing
   * or default start is calculated anew, because the clock has moved on, and a start that was
   * picked earlier is marked as picked so that the next recalculation tries to keep it.
   */
  constructor(
    private readonly page: PageContext,
    private readonly appService: AppService,
    private readonly jobService: JobService,
    private readonly envService: EnvironmentManagerService,
    private readonly modalService: ModalService,
    private readonly vcRef: ViewContainerRef,
    private readonly element: ElementRef<HTMLElement>,
  ) {
    // The form belongs to `JobService` and may change while another page covers this one. Only a
    // change made in view may recalculate the window.
    const isSeen = filter(() => this.page.inView);
    this.form.isLongTime.valueChanges.pipe(isSeen, takeUntilDestroyed()).subscribe(() => this.initStartTimeValues());
    if (jobService.selectEditJob && !this.isForTime) this.initEditValues(jobService.selectEditJob);
    else if (!this.form.timeStart.value || this.form.hasDefaultStart.value) this.initStartTimeValues();
    else this.isInitStartTimeValues = true;
  }

  get selectJobType(): string | null {
    return this.form.type.value;
  }

  /** Small jobs are always expedited. */
  get isSmall(): boolean {
    return goodsOfType(this.selectJobType).size === 'small';
  }

  get selectDate(): string {
    return this.form.dateTime.value || 'PLEASE SELECT DATE';
  }

  get viewTimeStart(): string {
    return timeText(this.form.timeStart.value);
  }

  get viewTimeEnd(): string {
    return timeText(this.form.timeEnd.value);
  }

  /** The window's length in hours. */
  get timeJob(): number {
    const env = this.envService;
    // The expedited length outranks whatever the type would give.
    if (this.form.isLongTime.value) return env.minTimeExpeditedJob;
    if (!this.isSmall) return env.minTimeJob;
    return goodsOfType(this.selectJobType).kind === 'new' ? env.minTimeNewSmallJob : env.minTimeUsedSmallJob;
  }

  /**
   * Built anew at each reading, because the length follows the type and `isLongTime`.
   */
  private get rule(): WindowRule {
    return { opens: this.envService.tooEarlyHouse, closes: this.envService.tooLateHouse, length: this.timeJob };
  }

  async tabGoTypeJob(kind: 'items' | 'debris'): Promise<void> {
    if (this.isEditReshim) return;
    const type = kind === 'items' ? await this.openModalItems() : kind;
    if (!type || type === 'CANCEL') return;
    // The type must be set first: `isSmall` reads it from the form. Setting `isLongTime` then
    // recalculates the window through the subscription in the constructor.
    this.form.type.setValue(type);
    if (this.isSmall) this.form.isLongTime.setValue(true);
  }

  deleteSelectType(): void {
    if (this.isEditReshim) return;
    this.form.type.setValue(null);
    this.form.isLongTime.setValue(false);
  }

  async openPick(): Promise<void> {
    // Keeps the list that the dialog shows. `dateOptons` may be replaced while the dialog is open,
    // and the index would then point at another day.
    const days = this.dateOptons;
    const picked = await this.pick('date');
    if (!picked) return;
    this.form.dateTime.setValue(days[picked.selectDatePickIndex]);
    this.initStartTimeValues();
  }

  onTapStartTime(): Promise<void> {
    return this.pickTime('start-time', 0);
  }

  onTapEndTime(): Promise<void> {
    return this.pickTime('end-time', this.timeJob);
  }

  nextStep(): Promise<void> {
    return this.page.hold(async () => {
      if (!this.check()) return;
      // The summary lies beneath, so going back returns to it with the new time already in the
      // shared form.
      if (this.isForTime) return this.appService.goBack();
      // `check` has refused an empty type by now, hence the assertion on `kind`.
      const { path, needs } = nextSteps[goodsOfType(this.selectJobType).kind!];
      if (needs) await this.jobService.ensureCreationData(needs);
      // Loading takes time, and the customer may have left this page meanwhile.
      if (this.page.inView) await this.appService.goRoute([path], 'slide');
    });
  }

  private check(): boolean {
    let now = new Date();
    if (this.form.hasDefaultStart.value) {
      // Today's default is the very earliest start, and is sent in whole seconds: any later reading would refuse it.
      now = startOfSecond(now);
      // This must precede the reading of the form below. It can also empty the day, when today has
      // dropped off the list since the page opened, and the day's own check then reports that.
      this.initStartTimeValues(now);
    }
    const { form, rule } = this;
    const faults = windowFaults(now, rule, form.dateTime.value, form.timeStart.value);
    const hourText = (hour: number) => timeText(atMinute(now, hour * 60));
    const { minTimeExpeditedJob, minTimeJob } = this.envService;
    const lead = form.isLongTime.value ? `expedited job ${minTimeExpeditedJob}` : `job ${minTimeJob}`;
    return checkForm(
      this.element.nativeElement,
      [
        { at: 'type', fails: !this.selectJobType, text: 'Please select a service' },
        { at: 'day', fails: !form.dateTime.value, text: 'Please select date' },
        { at: 'start', fails: faults.isTooSoon, text: `You can schedule ${lead} hours or more from now.` },
        {
          at: 'start',
          fails: faults.isTooEarly,
          text: `Our service is available as early as ${hourText(rule.opens)}.`,
        },
        {
          at: 'end',
          fails: faults.isTooLate,
          text: `Our service is available as late as ${hourText(rule.closes)}. You can post a job on the next day instead.`,
        },
        {
          at: 'hazardous',
          fails: !form.notHazardousMaterials.value,
          text: 'Please confirm that you do not have hazardous materials in this job.',
        },
      ],
      100,
    );
  }

  /**
   * Copies a stored job into the form. A subtype that `jobTypes` doesn't know leaves the form as
   * it is. The start comes last, because its end depends on the type and `isLongTime`, and because
   * setting `isLongTime` may itself put a default start in place.
   */
  private initEditValues(job: Job): void {
    const type = this.envService.jobTypes.find(({ value }) => value === job.subtype);
    if (!type) return;
    const start = readUtc(job.consumerTimePreference);
    this.form.type.setValue(type.idValue);
    this.form.dateTime.setValue(start ? format(start, jobDayPattern) : '');
    this.form.isLongTime.setValue(job.typeHours);
    if (start) this.setStart(start);
  }

  /**
   * Passes a start on only if the customer picked it; null makes `applyWindowRule` produce a
   * default. With service from 8 to 20 and a 4-hour window, at 9:20 today a picked 13:00 stays,
   * while 12:59 gives way to the default 13:20.
   */
  private initStartTimeValues(now = new Date()): void {
    const picked = (this.isInitStartTimeValues && this.form.timeStart.value) || null;
    const { days, day, start, isDefault, earliest } = applyWindowRule(now, this.rule, this.form.dateTime.value, picked);
    this.dateOptons = days;
    // No limit comes back when a pick is kept without a valid day, so the former one goes on
    // applying.
    this.earliestStart = earliest ?? this.earliestStart;
    this.isInitStartTimeValues = !isDefault;
    this.form.dateTime.setValue(day);
    this.setStart(start, isDefault);
  }

  /**
   * The one place that writes start, end and default flag, which keeps them in step. A start at
   * 8:00 with 4 hours ends at minute 480 + 240 = 720, which is 12:00.
   */
  private setStart(start: Date, isDefault = false): void {
    this.form.hasDefaultStart.setValue(isDefault);
    this.form.timeStart.setValue(start);
    this.form.timeEnd.setValue(atMinute(start, minuteOfDay(start) + this.timeJob * 60));
  }

  /**
   * Either end of the window can be picked, but the start is what gets stored. With 4 hours, an
   * end of 15:00 means minute 900 - 240 = 660, so 11:00. If the service opens at 8 and that is the
   * earliest start, an end of 10:00 would mean 6:00; it is pulled up to 8:00, and the end becomes
   * 12:00.
   */
  private async pickTime(kind: 'start-time' | 'end-time', hoursAfterStart: number): Promise<void> {
    const time = (await this.pick(kind))?.selectTimePick;
    if (!time) return;
    this.isInitStartTimeValues = true;
    this.setStart(
      atMinute(time, pullIntoLimits(minuteOfDay(time) - hoursAfterStart * 60, this.earliestStart, this.rule)),
    );
  }

  // The dialogs of this page are refused once the app is outdated: the tap then does nothing.

  private openModalItems(): Promise<SelectTypeResult | undefined> {
    return this.modalService
      .showModal<SelectTypeResult>(this.vcRef, {}, SelectTypeJobModalComponent)
      .catch(() => undefined);
  }

  private async pick(kind: SelectPickContext['selectPickBottomType']): Promise<SelectPickDone | undefined> {
    // Without a time in the form the dialog opens at the earliest start and at the end that
    // belongs to it.
    const start = this.form.timeStart.value || atMinute(new Date(), this.earliestStart);
    const end = this.form.timeEnd.value || atMinute(start, this.earliestStart + this.timeJob * 60);
    const context: SelectPickContext = {
      selectPickBottomType: kind,
      items: this.dateOptons,
      selectedIndex: Math.max(0, this.dateOptons.indexOf(this.form.dateTime.value)),
      startTimeHour: start.getHours(),
      startTimeMinute: start.getMinutes(),
      endTimeHour: end.getHours(),
      endTimeMinute: end.getMinutes(),
    };
    const result = await this.modalService.openSelectPickV2(this.vcRef, context).catch(() => undefined);
    return result?.status === 'OK' ? result : undefined;
  }
}
