import type { ChatParams } from '@core/models';
import { emptyTexts } from '../chat-message';
import type { ChatTab } from '../chat-tabs/chat-tabs.component';

/** 1 consumer and driver, 2 consumer and support, 3 driver and support, 4 helper and support, 5 driver and helper. */
export type JobChatId = 1 | 2 | 3 | 4 | 5;

export interface Conversation extends ChatTab {
  chatId: JobChatId;
  emptyText: string;
  /** Nothing where the user can only read. */
  receiverUuid?: string;
}

/** Other: the party that the opener names. */
type Receiver = 'other' | 'helper' | 'support';
type Row = [chatId: JobChatId, label: string, receiver: Receiver, emptyText: string];

const SUPPORT = 'support';
/** Completed and canceled. */
const CLOSED_STATUSES = [5, 6];

const tabsByRole: Record<ChatParams['typeAppChat'], Row[]> = {
  consumer: [
    [1, 'driver', 'other', emptyTexts.driver],
    [2, 'Support', 'support', emptyTexts.support],
  ],
  driver: [
    [1, 'customer', 'other', emptyTexts.customer],
    [5, 'Helper', 'helper', emptyTexts.helpers],
    [3, 'Support', 'support', emptyTexts.support],
  ],
  helper: [
    [5, 'driver', 'other', emptyTexts.driver],
    [4, 'Support', 'support', emptyTexts.support],
  ],
};

export function isSupportChat(chatId: number): boolean {
  return [2, 3, 4].includes(chatId);
}

/** The first tab, or support where the job lacks that party. */
export function startChatId([first, ...others]: readonly Conversation[]): JobChatId {
  return (first?.isDisabled ? others.at(-1) : first)?.chatId ?? 1;
}

/** The user's tabs from left to right. */
export function conversationsOf(params: ChatParams, userUuid: string | undefined): Conversation[] {
  const { typeAppChat, receiverUserUuid, receiverHelpers, jobStatus } = params;
  const hasNoDriver = typeAppChat === 'consumer' && !receiverUserUuid && !jobStatus;
  const receivers: Record<Receiver, string | undefined> = {
    other: hasNoDriver ? SUPPORT : receiverUserUuid || undefined,
    helper: receiverHelpers?.find(({ uuid }) => uuid !== userUuid)?.uuid,
    support: SUPPORT,
  };
  const disabled = { other: receivers.other === SUPPORT, helper: !receivers.helper, support: false };
  const isClosed = typeAppChat !== 'helper' && CLOSED_STATUSES.includes(Number(jobStatus));
  return tabsByRole[typeAppChat].map(([chatId, label, receiver, emptyText]) => ({
    chatId,
    label,
    emptyText,
    isDisabled: disabled[receiver],
    isUnread: false,
    receiverUuid: disabled[receiver] || (isClosed && receiver !== 'support') ? undefined : receivers[receiver],
  }));
}
