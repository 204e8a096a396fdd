import { ChangeDetectionStrategy, Component, EventEmitter, Input, OnInit, Output } from '@angular/core';
import type { RouteWayPoint } from '@core/models';
import { MessagesService } from '@core/services/chats/messages.service';
import { customerChats, isFromDriver, supportChats } from '@core/services/chats/route-chats';
import { LiveContent, LiveLoad } from '@core/services/live/live-content';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { SessionService } from '@core/services/session/session.service';
import { PageContext } from '@platform/page-stack';
import { ChatTabComponent } from '@shared/h-btn-chat/chat-tab.component';

/** The chat button of a route, with the number of unread messages that a tap would show. The screen opens the chat. */
@Component({
  selector: 'pylo-btn-chat',
  template: '<chat-tab [count]="noReadMess" [top]="marginTopBtn" (tapped)="tabBtn()" />',
  styles: ':host { display: contents; }',
  imports: [ChatTabComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class PyloBtnChatComponent implements OnInit {
  @Input() marginTopBtn = '25%';
  /** The stop for which the screen opens the chat. */
  @Input() wayPoint?: RouteWayPoint | null;
  @Output() readonly envOnTap = new EventEmitter<void>();

  private readonly live = new LiveContent({
    load: (load) => this.loadChats(load),
    // Leaving counts as news, so that every return loads again.
    news: [this.webSocketService.envPyloMessage, this.page.left],
  });

  constructor(
    private readonly messagesService: MessagesService,
    private readonly sessionService: SessionService,
    private readonly webSocketService: WebSocketService,
    private readonly page: PageContext,
  ) {}

  get noReadMess(): number {
    const chats = this.messagesService.pyloChatMessages;
    return [supportChats(chats), customerChats(chats, this.wayPoint)]
      .flatMap(([first]) => first?.messages ?? [])
      .filter((message) => !message.isRead && !isFromDriver(message)).length;
  }

  ngOnInit(): void {
    void this.live.reload();
  }

  tabBtn(): void {
    this.envOnTap.emit();
  }

  private async loadChats(load: LiveLoad): Promise<void> {
    // The chat that was just closed may still be telling what has been read.
    await this.messagesService.readMarksSent;
    if (this.page.inView && this.sessionService.token) await load.call(() => this.messagesService.initPyloChat());
  }
}
