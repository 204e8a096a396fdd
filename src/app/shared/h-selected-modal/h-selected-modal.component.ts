/*
 * Waits inside a screen for an open event, shows the configured list or time picker, and sends one
 * answer back through the same service. open lays down all the state for a round, the wheels
 * change the index or the time, and onDone or onCancel hides the picker and emits. As the events
 * are shared by the whole service, a picker on a covered page has to ignore them.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, Optional } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { SelectedModalOption, SelectedModalOptions } from '@core/models/dialogs';
import { AppService } from '@core/services/ui/app.service';
import { PageContext } from '@platform/page-stack';
import { InlineDialogDirective } from '../inline-dialog/inline-dialog.directive';
import { PickerPanelComponent } from '../picker-panel/picker-panel.component';
import { TimeWheelComponent, timeOfToday } from '../time-wheel/time-wheel.component';
import { WheelComponent } from '../wheel/wheel.component';

/** A picker that a screen places over itself: `envOpenSelectedModal` shows it, `envCloseSelectedModal` answers. */
@Component({
  selector: 'h-selected-modal',
  templateUrl: './h-selected-modal.component.html',
  styleUrl: './h-selected-modal.component.scss',
  imports: [InlineDialogDirective, PickerPanelComponent, TimeWheelComponent, WheelComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HSelectedModalComponent {
  isView = false;
  optionObj?: SelectedModalOptions;
  listPickerOptions: string[] = [];
  selectedIndex = 0;
  /**
   * Set on each opening and by the time wheel, and read when DONE is tapped.
   */
  private selectTime?: Date;

  constructor(
    private readonly app: AppService,
    destroyRef: DestroyRef,
    @Optional() page: PageContext | null,
  ) {
    // The explicit DestroyRef ends the subscription with the component; otherwise a destroyed
    // picker would go on reacting to the service. Without a page context the picker opens on each
    // event.
    app.envOpenSelectedModal.pipe(takeUntilDestroyed(destroyRef)).subscribe((options) => {
      // Covered screens hold a picker, too, and would still show it when the user comes back.
      if (!page || page.inView) this.open(options);
    });
  }

  /**
   * Empty unless the current configuration is a list, so the code below needs no check for a time
   * picker.
   */
  private get options(): readonly SelectedModalOption[] {
    return (this.optionObj?.type === 'ListPicker' && this.optionObj.listPicker?.options) || [];
  }

  onCancel(): void {
    this.isView = false;
    this.app.envCloseSelectedModal.emit(undefined);
  }

  onDone(): void {
    // Hidden before the answer goes out, so a listener that opens the next picker straight away
    // isn't undone by this line.
    this.isView = false;
    const isTime = this.optionObj?.type === 'TimePicker';
    this.app.envCloseSelectedModal.emit(
      isTime ? { selectTime: this.selectTime } : { selectedPicker: this.options[this.selectedIndex] },
    );
  }

  onTime(time: Date): void {
    this.selectTime = time;
  }

  private open(options: SelectedModalOptions): void {
    // Must come first, because the options getter used in the next steps reads it.
    this.optionObj = options;
    this.listPickerOptions = this.options.map((option) => option.text);
    const { selectedIndex = 0, selectedValue } = options.listPicker ?? {};
    // A truthy value is searched for among the options; 0, '' or a missing one falls back to the
    // given position, which is 0 by default.
    this.selectedIndex = selectedValue
      ? this.options.findIndex((option) => option.value === selectedValue)
      : selectedIndex;
    const { hour = 0, minute = 0 } = options.timePicker ?? {};
    // Prepared even for a list, so a time from an earlier round can't linger. DONE without turning
    // the wheel then answers this time, for example 14:30 for hour 14 and minute 30.
    this.selectTime = timeOfToday(hour, minute);
    this.isView = true;
  }
}
