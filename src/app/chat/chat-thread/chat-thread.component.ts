import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Input,
  OnChanges,
  SimpleChanges,
  ViewChild,
} from '@angular/core';
import { appPicture } from '@core/services/chats/job-chat-records';
import { TopFirstPipe } from '@shared/top-first/top-first.pipe';
import type { ChatMessage } from '../chat-message';

/** The messages of one conversation. A new list takes the reader to its end; a change within the list doesn't. */
@Component({
  selector: 'chat-thread',
  templateUrl: './chat-thread.component.html',
  styleUrl: './chat-thread.component.scss',
  host: { '(window:resize)': 'followKeyboard()' },
  imports: [TopFirstPipe],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class ChatThreadComponent implements OnChanges {
  @Input({ required: true }) messages: readonly ChatMessage[] = [];
  /** The senders' pictures by their paths, as far as they have come. */
  @Input() pictures: Readonly<Record<string, string>> = {};
  @Input() emptyText = '';
  /** Every message has a name and a face, one's own too, and neither time nor tick. */
  @Input() isTranscript = false;

  @ViewChild('scroller', { static: true }) private scroller!: ElementRef<HTMLElement>;

  ngOnChanges({ messages }: SimpleChanges): void {
    if (messages && !messages.firstChange) this.scrollToEnd();
  }

  /** The scroller runs from the bottom up: 0 is its end, also for messages that are still to be drawn. */
  scrollToEnd(): void {
    this.scroller.nativeElement.scrollTop = 0;
  }

  protected followKeyboard(): void {
    if (!this.scroller.nativeElement.closest('[inert]')) this.scrollToEnd();
  }

  protected getBase64Sender(path: string | null): string | undefined {
    return path === appPicture ? path : this.pictures[path ?? ''];
  }
}
