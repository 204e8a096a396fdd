/*
 * Lists the looks, colours and picture names from which the template builds the shared buttons,
 * check boxes and chat buttons, and keeps a tap count and a tick as their state.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ChatTabComponent } from '../h-btn-chat/chat-tab.component';
import { HBtnChatComponent } from '../h-btn-chat/h-btn-chat.component';
import { HButtonComponent } from '../h-button/h-button.component';
import { HCheckBoxComponent } from '../h-check-box/h-check-box.component';

@Component({
  selector: 'gallery-buttons',
  templateUrl: './gallery-buttons.component.html',
  styleUrl: './gallery-section.scss',
  imports: [ChatTabComponent, FormsModule, HBtnChatComponent, HButtonComponent, HCheckBoxComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class GalleryButtonsComponent {
  taps = 0;
  ticked = true;
  /**
   * Colours are listed per type because the sets differ: 'primary' stands only under
   * 'native-default', 'opacity' only under 'btn-style-v2'. 'grean' and 'read' are the same strings
   * that `buttonColors` returns, so a new spelling has to change in both places.
   */
  readonly looks = [
    { type: 'card_job', colors: ['default', 'grean', 'read', 'yellow', 'warning'] },
    {
      type: 'native-default',
      colors: ['default', 'grean', 'read', 'warning', 'primary', 'witered'],
    },
    { type: 'btn-style-v2', colors: ['default', 'grean', 'read', 'yellow', 'opacity'] },
  ];
  readonly pictures = ['next-btn', 'prev-btn', 'close-btn', 'close-btn-type2'];
  readonly checkBoxes = ['circle-default', 'square-grey', 'square-blue'];
}
