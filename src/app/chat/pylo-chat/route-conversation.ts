import { readUtc } from '@core/models';
import { appPicture } from '@core/services/chats/job-chat-records';
import type { PyloChat, PyloChatMessage } from '@core/services/chats/messages.service';
import { isFromDriver } from '@core/services/chats/route-chats';
import { type ChatMessage, dateToLocal, emptyTexts, fullName, supportName } from '../chat-message';
import type { ChatTab } from '../chat-tabs/chat-tabs.component';
import { MessageSender, type TimedMessage } from '../message-sender';

export const CUSTOMER_TAB = 1;
export const SUPPORT_TAB = 2;

/** A message that has come by a frame, or was just sent. */
export type NewMessage = Pick<PyloChatMessage, 'message' | 'sender'>;

/** One tab of the route chat, with what is typed in it. */
export class RouteConversation implements ChatTab {
  readonly isSupport = this.chatId === SUPPORT_TAB;
  readonly label = this.isSupport ? 'Support' : 'customer';
  readonly textNullChat = this.isSupport ? emptyTexts.support : emptyTexts.customer;
  messages: (ChatMessage & TimedMessage)[] = [];
  isUnread = false;
  /** Of its first chat on the route API, which has none until somebody has written. */
  id?: number;
  /** Once a list has come, also one that has no chat for it. */
  isKnown = false;
  readonly sender = new MessageSender(() => (this.isKnown ? this.messages : undefined), this.load);

  /** `load` brings it up to date, or rejects. */
  constructor(
    readonly chatId: number,
    private readonly load: () => Promise<unknown>,
    readonly isDisabled = false,
  ) {}

  /** Tells whether that has brought an unread message. */
  fill(chats: readonly PyloChat[]): boolean {
    const incoming = () => this.messages.filter(({ isOwn }) => !isOwn);
    const known = incoming().length;
    this.id = chats[0]?.id;
    this.messages = chats
      .flatMap(({ messages }) => messages ?? [])
      .map((message) => this.record(message, message.isRead, readUtc(message.created_at)));
    return incoming()
      .slice(known)
      .some(({ isRead }) => !isRead);
  }

  addNewMessgeToList(message: NewMessage): void {
    this.messages = [...this.messages, this.record(message)];
  }

  count(text: string, isOwn: boolean): number {
    return this.messages.filter((one) => one.isOwn === isOwn && one.body === text).length;
  }

  /** Without its time it has only just come. */
  private record(message: NewMessage, isRead = false, time?: Date | null): ChatMessage & TimedMessage {
    return {
      body: message.message,
      isOwn: isFromDriver(message),
      isRead,
      senderName: this.isSupport ? supportName : fullName(message.sender),
      senderProfileImage: this.isSupport ? appPicture : null,
      created_at: dateToLocal(time === undefined ? new Date() : time),
      sentAt: time?.getTime() ?? 0,
    };
  }
}
