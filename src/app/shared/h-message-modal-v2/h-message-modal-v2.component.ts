/*
 * Reads the context it was opened with once, in the constructor, and turns it into texts, colours
 * and an optional first photo. The type then decides what OK means: 'upload-img' needs the photo
 * slot to be ready, while other types close at once. The slot is the shared state: the constructor
 * may fill it, onTapUploadImg takes a picture into it, onOk reads it and ngOnDestroy clears it.
 */
import { ChangeDetectionStrategy, Component, OnDestroy, ViewContainerRef } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { timer } from 'rxjs';
import { MessageLine, MessageModalV2Context, MessageModalV2Result } from '@core/models/dialogs';
import { DialogContext } from '@platform/dialogs';
import { DialogCardComponent } from '../dialog-card/dialog-card.component';
import { HButtonComponent } from '../h-button/h-button.component';
import { MessageTextComponent } from '../message-text/message-text.component';
import { PhotoAreaComponent } from '../photo-slot/photo-area.component';
import { PhotoSlot } from '../photo-slot/photo-slot';

/** A message with one button, or a confirmation that needs a photo. */
@Component({
  selector: 'h-message-modal-v2',
  templateUrl: './h-message-modal-v2.component.html',
  styleUrl: './h-message-modal-v2.component.scss',
  imports: [DialogCardComponent, HButtonComponent, MessageTextComponent, PhotoAreaComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HMessageModalV2Component implements OnDestroy {
  readonly title: string;
  readonly type: string;
  readonly okLabelBtn: string;
  readonly cancelLabelBtn: string;
  readonly messages: readonly MessageLine[];
  readonly colors: { ok: string; cancel: string };
  /** A loader would not show over this dialog, and could outlive it. */
  readonly photo = new PhotoSlot({ run: (upload) => upload() });
  renderView = false;
  isWarningUploadPhoto = false;

  constructor(
    private readonly dialog: DialogContext<MessageModalV2Context, MessageModalV2Result>,
    private readonly vcRef: ViewContainerRef,
  ) {
    // With no context the empty object lets each field fall to its default. The || below also
    // replaces an empty string, so a caller can't blank a button's label by passing ''.
    const context = dialog.context ?? {};
    this.title = context.title || '';
    this.type = context.type || 'default';
    this.okLabelBtn = context.okLabelBtn || 'YES CANCEL';
    this.cancelLabelBtn = context.cancelLabelBtn || 'BACK';
    // This dialog knows plain and bold words only.
    this.messages = (context.messages || []).map(({ style, message }) => ({
      style: style === 'bold' ? style : 'default',
      message,
    }));
    this.colors = context.typeColor === 'okWar' ? { ok: 'grean', cancel: 'read' } : { ok: 'default', cancel: 'yellow' };
    if (context.imgObj) this.photo.set(context.imgObj);
    // Without an argument takeUntilDestroyed needs an injection context, so this has to stay in
    // the constructor. A dialog that goes away within 300 ms leaves no timer behind to set the
    // flag.
    timer(300)
      .pipe(takeUntilDestroyed())
      .subscribe(() => (this.renderView = true));
  }

  ngOnDestroy(): void {
    this.photo.clear();
  }

  /**
   * Answers plain 'OK', or for 'upload-img' an object with the photo's url and base64. While that
   * photo isn't ready the dialog stays open and raises the warning instead.
   */
  onOk(): void {
    const { url, base64, state } = this.photo;
    if (this.type !== 'upload-img') this.dialog.close('OK');
    else if (state === 'ready') this.dialog.close({ btn: 'OK', imgObj: { url, base64 } });
    else this.isWarningUploadPhoto = true;
  }

  onCancel(): void {
    this.dialog.close('CANCEL');
  }

  /**
   * The warning goes once a take succeeds; after any other outcome it stays as it was.
   */
  async onTapUploadImg(): Promise<void> {
    if (await this.photo.take(this.vcRef)) this.isWarningUploadPhoto = false;
  }
}
