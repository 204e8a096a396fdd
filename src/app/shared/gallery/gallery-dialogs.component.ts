/*
 * Offers sample dialogs in named groups and shows what the last one answered. The entries are
 * functions, so nothing opens until `open` calls one, waits for its result and turns that into
 * text. Most go through `ModalService` or `confirm`, which return a promise themselves. The inline
 * pickers instead talk through two emitters of `AppService`, and `select` wraps that exchange in a
 * promise so that `open` can treat them like the rest.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, ViewContainerRef } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { take } from 'rxjs';
import { MessageLine, SelectedModalOptions } from '@core/models/dialogs';
import { AppService } from '@core/services/ui/app.service';
import { CameraService } from '@core/services/media/camera.service';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';
import { ModalService } from '@core/services/ui/modal.service';
import { confirm } from '../confirm/confirm';
import { HSelectedModalComponent } from '../h-selected-modal/h-selected-modal.component';
import { HWarning5xxErrorComponent } from '../warnings/warning-5xx-error.component';
import { HWarningNetworkMonitoringComponent } from '../warnings/warning-network-monitoring.component';
import { HWarningSessionDeletedComponent } from '../warnings/warning-session-deleted.component';
import { HWarningTimeoutComponent } from '../warnings/warning-timeout.component';

/**
 * A style belongs to a whole entry, so the sentence is cut in three to have one red word in it.
 */
const REJECTED: MessageLine[] = [
  { style: 'default', message: 'Customer has' },
  { style: 'red', message: 'REJECTED.' },
  { style: 'default', message: 'Please use other option to close job or contact Support.' },
];
const LINES: MessageLine[] = [
  { style: 'bold', message: 'Your job is on its way' },
  { style: 'empty-line', message: '-' },
  { style: 'default', message: 'The driver arrives between 2:00 PM and 4:00 PM.', marginTop: 10 },
];
/**
 * Thirty numbered lines, meant to be more text than a dialog shows at once.
 */
const LONG: MessageLine[] = Array.from({ length: 30 }, (_, i) => ({
  style: 'default',
  message: `${i + 1}. Please have the items ready at the door, and keep the driveway free.`,
}));
/**
 * Values count from 1: Yes is 1, No is 2, Other is 3. The list picker's `selectedValue: 2`
 * therefore starts on No.
 */
const ELEVATOR = ['Yes', 'No', 'Other'].map((text, value) => ({ text, value: value + 1 }));
/**
 * March 15, since months count from 0, in the year that lies `years` from now. `day(-18)` is the
 * latest birth date offered, and it is worked out anew each time that dialog opens.
 */
const day = (years: number) => new Date(new Date().getFullYear() + years, 2, 15);

/** A button for every dialog in each of its kinds, and the answer that came last. */
@Component({
  selector: 'gallery-dialogs',
  templateUrl: './gallery-dialogs.component.html',
  styleUrl: './gallery-dialogs.component.scss',
  imports: [HSelectedModalComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class GalleryDialogsComponent {
  answer = '';
  /**
   * Templates cannot reach the global `Object`, so its function is handed to them as a member. The
   * type argument keeps the values callable.
   */
  protected readonly entries = Object.entries<() => unknown>;

  /**
   * The arrow functions read `this.modal`, `this.vcRef` and the others only when called, which is
   * after the constructor has set them. Answers differ by entry: a `confirm` gives true or false,
   * the one with a text field gives the text or null, and 'Dialog over a layer' gives an array
   * once both of its dialogs have closed.
   */
  readonly groups: { title: string; dialogs: Record<string, () => unknown> }[] = [
    {
      title: 'Notices',
      dialogs: {
        'One button': () =>
          this.native({
            title: 'Contactless Delivery',
            messages: REJECTED,
            cancelLabelBtn: 'ok',
            btnCancelColor: 'yellow',
          }),
        'Two buttons': () =>
          this.native({ title: 'Cancel job', type: 'ok&cancel', typeColor: 'okWar', messages: REJECTED }),
        'Lines, no close icon': () =>
          this.native({ title: 'Delivery', messages: LINES, replyFromNewLine: true, hideCloseBtn: true }),
        'Long text': () => this.native({ title: 'Before the driver comes', messages: LONG, replyFromNewLine: true }),
        'New terms': () =>
          this.native({ title: 'Terms of use', isAccerpNewTermsDriver: true, cancelLabelBtn: 'Accept' }),
        'On black': () => this.native({ title: 'Screening', messages: LINES, isBacgroundBlack: true }),
      },
    },
    {
      title: 'Messages',
      dialogs: {
        'Plain message': () => this.message(),
        'Toasts over a dialog': async () => {
          // The toasts are not waited for, so they are started just before the dialog opens over
          // the same screen. The answer is the dialog's alone.
          const notifier = new FeedbackNotifier();
          notifier.info('You have available job');
          notifier.warning('The photo could not be uploaded.');
          return this.message();
        },
        'Photo confirmation': () =>
          this.modal.showImageConfirmModalV2(this.vcRef, 'Confirm', [], { type: 'upload-img', okLabelBtn: 'OK' }),
      },
    },
    {
      title: 'Inside the screen',
      dialogs: {
        'Inline, one button': () => confirm(this.vcRef, { title: 'Location', messages: LINES }),
        'Inline, two buttons': () =>
          confirm(this.vcRef, { title: 'Delete card', type: 'ok&cancel', typeColor: 'okWar', messages: REJECTED }),
        'Inline, with text': () =>
          confirm(this.vcRef, {
            title: 'Decline',
            type: 'ok&cancel',
            isTextField: true,
            textFieldLabel: 'Reason',
            okLabelBtn: 'OK',
            messages: LINES,
          }),
        'Inline, confirm word': () =>
          confirm(this.vcRef, {
            title: 'Delete account',
            type: 'ok&cancel',
            btnOkColor: 'read',
            okLabelBtn: 'Delete',
            keyBlockOkButton: 'DELETE',
            messages: LINES,
            replyFromNewLine: true,
          }),
        'Inline, fixed': () => confirm(this.vcRef, { title: 'No back key', messages: LINES, fixed: true }),
        'Dialog over a layer': () =>
          Promise.all([confirm(this.vcRef, { title: 'Location', messages: LINES }), this.message()]),
        'Inline list picker': () =>
          this.select({ type: 'ListPicker', listPicker: { options: ELEVATOR, selectedValue: 2 } }),
        'Inline time picker': () => this.select({ type: 'TimePicker', timePicker: { hour: 14, minute: 30 } }),
      },
    },
    {
      title: 'Pickers',
      dialogs: {
        'List picker': () => this.pick({ items: ['Today', 'Tomorrow', 'Monday', 'Tuesday'], selectedIndex: 1 }),
        'Time picker': () => this.pick({ selectPickBottomType: 'start-time', startTimeHour: 9, startTimeMinute: 30 }),
        'Date of birth': () => this.pick({ selectPickBottomType: 'date-original', maxDate: day(-18) }),
        'Expiry date': () => this.pick({ selectPickBottomType: 'date-original', minDate: new Date() }),
      },
    },
    {
      title: 'Warnings',
      dialogs: {
        'No connection': () => this.modal.showFixedModal(this.vcRef, {}, HWarningNetworkMonitoringComponent),
        'Time-out': () => this.modal.showFixedModal(this.vcRef, {}, HWarningTimeoutComponent),
        'Session ended': () => this.modal.showFixedModal(this.vcRef, {}, HWarningSessionDeletedComponent),
        'Server error': () => this.modal.showFixedModal(this.vcRef, {}, HWarning5xxErrorComponent),
      },
    },
    { title: 'Others', dialogs: { Camera: () => this.camera.takePictureV2(this.vcRef) } },
  ];

  constructor(
    private readonly vcRef: ViewContainerRef,
    private readonly modal: ModalService,
    private readonly camera: CameraService,
    private readonly app: AppService,
    private readonly destroyRef: DestroyRef,
  ) {}

  /**
   * The old answer is cleared first, so an empty text means that the dialog is still open. `await`
   * also takes an entry that returns a plain value. If the dialog's promise rejects, the answer
   * stays empty and the rejection passes to the caller.
   */
  async open(dialog: () => unknown): Promise<void> {
    this.answer = '';
    const answer = await dialog();
    // A canvas would turn into '{}' as JSON, so its size is shown instead, such as '640 × 480'.
    // JSON keeps the other answers apart: the text "false" has quotes, the boolean has none.
    this.answer = answer instanceof HTMLCanvasElement ? `${answer.width} × ${answer.height}` : JSON.stringify(answer);
  }

  /**
   * The context type is taken from the service's second parameter, so a change there shows up as a
   * type error in the entries above.
   */
  private native(context: Parameters<ModalService['showMessageModalNativeModal']>[1]) {
    return this.modal.showMessageModalNativeModal(this.vcRef, context);
  }

  private pick(context: Parameters<ModalService['openSelectPickV2']>[1]) {
    return this.modal.openSelectPickV2(this.vcRef, context);
  }

  private message() {
    const messages: MessageLine[] = [{ style: 'default', message: 'Your request has been received.' }];
    return this.modal.showMessageModalV2(this.vcRef, 'Password recovery', messages, { okLabelBtn: 'OK' });
  }

  /**
   * Resolves with whatever the close emitter sends next. That emitter is shared and carries no id,
   * so two pickers waiting at once would both take the first answer.
   */
  private select(options: SelectedModalOptions): Promise<unknown> {
    return new Promise((resolve) => {
      // Subscribed before the options are emitted, so that even an answer given during the emit is
      // caught. `take(1)` ends the subscription after one answer. `destroyRef` is passed because
      // this runs outside an injection context. If the component goes first, the stream completes
      // without a value and the promise stays pending.
      this.app.envCloseSelectedModal.pipe(take(1), takeUntilDestroyed(this.destroyRef)).subscribe(resolve);
      this.app.envOpenSelectedModal.emit(options);
    });
  }
}
