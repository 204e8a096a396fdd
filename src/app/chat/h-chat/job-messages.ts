import { readUtc } from '@core/models';
import { appPicture } from '@core/services/chats/job-chat-records';
import type { JobMessage } from '@core/services/chats/messages.service';
import { type ChatMessage, dateToLocal, fullName, supportName } from '../chat-message';
import { isSupportChat } from './conversations';

export interface JobChatMessage extends ChatMessage {
  /** Messages carry no id; within a conversation this tells them apart. */
  key: string;
  /** In milliseconds; 0 when the time can't be read. */
  sentAt: number;
  isForUser: boolean;
  senderUuid?: string;
}

export function readMessage(message: JobMessage, chatId: number, userUuid: string | undefined): JobChatMessage {
  const { sender, receiver, body } = message;
  const time = readUtc(message.created_at);
  const sentAt = time?.getTime() ?? 0;
  const isSupport = isSupportChat(chatId);
  return {
    key: `${sender?.uuid} ${sentAt} ${body}`,
    body,
    sentAt,
    created_at: dateToLocal(time),
    isOwn: sender?.uuid === userUuid,
    isForUser: receiver?.uuid === userUuid,
    senderUuid: sender?.uuid,
    isRead: !!message.isRead,
    senderName: isSupport ? supportName : fullName(sender),
    senderProfileImage: isSupport ? appPicture : (sender?.profileImage ?? null),
  };
}

/** The list with those of the others that it lacks, each at its time: frames and answers overtake each other. */
export function withMessages(list: JobChatMessage[], others: readonly JobChatMessage[]): JobChatMessage[] {
  const keys = new Set(list.map(({ key }) => key));
  const missing = others.filter(({ key }) => !keys.has(key));
  if (!missing.length) return list;
  const joined = [...list];
  for (const message of missing) {
    let place = joined.length;
    while (place && message.sentAt && joined[place - 1].sentAt > message.sentAt) place--;
    joined.splice(place, 0, message);
  }
  return joined;
}
