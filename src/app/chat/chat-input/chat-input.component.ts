/*
 * Shows a text that the parent owns: typing emits the new value, and the parent hands it back
 * through `text`. Submitting cancels the browser's own form request and emits `send` without the
 * text, which the parent already has.
 */
import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';

/** Where a message is written, at the foot of a chat. */
@Component({
  selector: 'chat-input',
  template: `
    <form [inert]="isBusy" (submit)="$event.preventDefault(); send.emit()">
      <input
        #field
        placeholder="Write message"
        aria-label="Write message"
        autocomplete="off"
        enterkeyhint="send"
        [value]="text"
        (input)="textChange.emit(field.value)"
      />
      <button type="submit" aria-label="Send"><img src="assets/img/msg_send_btn.png" alt="" /></button>
    </form>
    @if (isBusy) {
      <div class="busy" role="status" aria-label="Sending"><span class="loader-ring"></span></div>
    }
  `,
  styleUrl: './chat-input.component.scss',
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class ChatInputComponent {
  @Input() text = '';
  /**
   * Makes the form inert, so neither typing nor a second submit gets through.
   */
  @Input() isBusy = false;
  @Output() readonly textChange = new EventEmitter<string>();
  @Output() readonly send = new EventEmitter<void>();
}
