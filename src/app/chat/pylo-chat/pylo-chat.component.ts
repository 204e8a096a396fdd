import { ChangeDetectionStrategy, Component, OnInit, QueryList, ViewChildren } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { RouteWayPoint } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { MessagesService, type PyloChat } from '@core/services/chats/messages.service';
import { customerChats, isCustomerStop, isFromDriver, supportChats } from '@core/services/chats/route-chats';
import type { LiveLoad } from '@core/services/live/live-content';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { AppService } from '@core/services/ui/app.service';
import { PageContext } from '@platform/page-stack';
import { HActionBarComponent } from '@shared/h-action-bar/h-action-bar.component';
import { chatExit } from '../chat-exit';
import { ChatInputComponent } from '../chat-input/chat-input.component';
import { ChatTabsComponent } from '../chat-tabs/chat-tabs.component';
import { ChatThreadComponent } from '../chat-thread/chat-thread.component';
import { LiveChat } from '../live-chat';
import { CUSTOMER_TAB, type NewMessage, RouteConversation, SUPPORT_TAB } from './route-conversation';

const SUPPORT_RECEIVER = -1;

/** A route driver's chat with support, and with the customer of the stop that `loadKey` and `wpKey` name. */
@Component({
  selector: 'pylo-chat-component',
  templateUrl: './pylo-chat.component.html',
  styleUrl: './pylo-chat.component.scss',
  host: { class: 'scenery' },
  imports: [HActionBarComponent, ChatInputComponent, ChatTabsComponent, ChatThreadComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class PyloChatComponent implements OnInit {
  private readonly selectedWayPoint = this.findStop();
  private readonly catchUp = () => this.live.refresh();
  private readonly customer = new RouteConversation(CUSTOMER_TAB, this.catchUp, !isCustomerStop(this.selectedWayPoint));
  private readonly support = new RouteConversation(SUPPORT_TAB, this.catchUp);

  readonly conversations = [this.customer, this.support];
  currentChatId = SUPPORT_TAB;
  isRunMessage = false;
  /** By the first list of chats, or by the driver's tapping or typing. */
  protected isTabChosen = false;

  @ViewChildren(ChatThreadComponent) private threads?: QueryList<ChatThreadComponent>;
  /** A message was added after the running load had left. */
  private isOvertaken = false;
  private readonly exit = chatExit('driver');
  private readonly live = new LiveChat<PyloChat[]>({
    load: (load) => this.loadChats(load),
    show: (chats) => {
      this.initMessages(chats);
      for (const conversation of this.conversations) conversation.isKnown = true;
    },
    scrollToEnd: () => this.threads?.forEach((thread) => thread.scrollToEnd()),
    sendReadMarks: () => {
      for (const { id } of this.conversations) if (id !== undefined) void this.messagesService.chatPyloMarkAsRead(id);
    },
  });

  constructor(
    private readonly appService: AppService,
    private readonly jobService: JobService,
    private readonly messagesService: MessagesService,
    private readonly page: PageContext,
    webSocketService: WebSocketService,
  ) {
    webSocketService.envPyloMessage.pipe(takeUntilDestroyed()).subscribe(({ payload }) => {
      if (payload) this.addEnvMessage(payload);
    });
  }

  ngOnInit(): void {
    this.initMessages(this.messagesService.pyloChatMessages);
    void this.live.content.reload();
  }

  onTapBtn(chatId: number): void {
    this.isTabChosen = true;
    this.currentChatId = chatId;
    for (const conversation of this.conversations) conversation.isUnread &&= conversation.chatId !== chatId;
  }

  async onSendMessage(conversation: RouteConversation): Promise<void> {
    const { text: message } = conversation.sender;
    if (!message || this.isRunMessage) return;
    this.isRunMessage = true;
    this.appService.hideKeyboard();
    const stop = this.selectedWayPoint;
    const receiverId = conversation.isSupport ? SUPPORT_RECEIVER : stop!.quillet_order!.customerId!;
    try {
      await conversation.sender.send(message, async () => {
        const shown = conversation.count(message, true);
        await this.messagesService.sendPyloMessage({ message, receiverId, orderId: stop?.orderId ?? null });
        // A load may have brought it meanwhile.
        if (conversation.count(message, true) === shown)
          this.add(conversation, { message, sender: { position: 'driver' } });
      });
      if (conversation.id === undefined) void this.live.content.reload();
    } catch {
      // The client has told the failure, and the text stays for another try.
    } finally {
      this.isRunMessage = false;
    }
  }

  /** The chat button beneath loads the list anew, once the read marks have gone. */
  onTapCloseBtn(): void {
    this.exit.close();
  }

  private findStop(): RouteWayPoint | undefined {
    // A reload may have changed the keys while the page was coming.
    if (this.page.query['stop']) return this.page.query['stop'] as RouteWayPoint;
    const [loadKey, wpKey] = ['loadKey', 'wpKey'].map((name) => parseInt(String(this.page.query[name]), 10));
    return this.jobService.pylo_loads[loadKey]?.way_points?.[wpKey];
  }

  /** Frames carry neither id nor time, so a list that may lack one can't be mended: it is asked for again. */
  private async loadChats({ call }: LiveLoad): Promise<PyloChat[]> {
    do {
      this.isOvertaken = false;
      await call(() => this.messagesService.initPyloChat());
    } while (this.isOvertaken && !this.exit.isClosing);
    return this.messagesService.pyloChatMessages;
  }

  private initMessages(chats: readonly PyloChat[]): void {
    if (!chats.length) return;
    if (!this.isTabChosen) this.onTapBtn(this.customer.isDisabled ? SUPPORT_TAB : CUSTOMER_TAB);
    if (this.support.fill(supportChats(chats))) this.setUnread(this.support);
    if (this.customer.fill(customerChats(chats, this.selectedWayPoint))) this.setUnread(this.customer);
  }

  private addEnvMessage(payload: NewMessage & { chatId: unknown }): void {
    const conversation = this.conversations.find(({ id }) => id !== undefined && `${id}` === `${payload.chatId}`);
    // Only the list knows whose chat a new one is, and whether words that show already were written once more.
    if (conversation && !conversation.count(payload.message, isFromDriver(payload))) {
      this.add(conversation, payload);
      this.setUnread(conversation);
    }
    // It also has the time up to which all is read.
    void this.live.content.reload();
  }

  private add(conversation: RouteConversation, message: NewMessage): void {
    conversation.addNewMessgeToList(message);
    this.isOvertaken = true;
  }

  private setUnread(conversation: RouteConversation): void {
    conversation.isUnread = conversation.chatId !== this.currentChatId;
  }
}
