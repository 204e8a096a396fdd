import type { Draft } from '@core/services/chats/chat.service';
import { SentOnce } from '@core/services/session/sent-once';
import type { ChatMessage } from './chat-message';

export interface TimedMessage extends Pick<ChatMessage, 'body' | 'isOwn'> {
  /** In milliseconds, by the back end's clock; 0 where it isn't known. */
  sentAt: number;
}

/** Whether `text` has arrived since `before`: as her own, newer than all that stood there, and not one of those. */
export function hasOwnMessageSince(
  before: readonly TimedMessage[],
  now: readonly TimedMessage[],
  text: string,
): boolean {
  const newest = Math.max(0, ...before.map(({ sentAt }) => sentAt));
  // Times are whole seconds, so an equal one may be newer; one without a time has only just come.
  const isMeant = ({ isOwn, body, sentAt }: TimedMessage) =>
    isOwn && body.trim() === text.trim() && (!sentAt || sentAt >= newest);
  return now.filter(isMeant).length > before.filter(isMeant).length;
}

/** The phone's clock and the back end's may differ by that much. */
const CLOCKS_DIFFER_MS = 10_000;

interface Sending {
  text: string;
  startedAt: number;
  /** What stood there before; unknown while the first load is still on its way. */
  before?: readonly TimedMessage[];
  once: SentOnce;
  answer?: Promise<unknown>;
}

/** What is written into one conversation: after a lost answer the same words go out again only if they aren't there. */
export class MessageSender {
  /** `messages` tells what the conversation holds, if that is known, and `load` brings it up to date or rejects. */
  constructor(
    private readonly messages: () => readonly TimedMessage[] | undefined,
    private readonly load: () => Promise<unknown>,
    private readonly draft: Draft & { last?: Sending } = { text: '' },
  ) {}

  get text(): string {
    return this.draft.text;
  }

  /** After an emptied field the same words are another message. */
  set text(text: string) {
    this.draft.text = text;
    if (!text) this.draft.last = undefined;
  }

  /** Of the last try, which a chat that has closed since may have made. */
  get answer(): Promise<unknown> | undefined {
    return this.draft.last?.answer;
  }

  /** For each load, before it is shown: words that it brings as sent, by whatever chat, go from the field. */
  compare(loaded: readonly TimedMessage[]): void {
    const { text, last } = this.draft;
    if (last) this.learnBefore(last, loaded);
    const before = last?.before ?? this.messages();
    if (text && before && hasOwnMessageSince(before, loaded, text)) this.text = '';
  }

  /** Resolves once the message has arrived. When that was an earlier try, the load has brought it. */
  async send(text: string, request: () => Promise<unknown>): Promise<void> {
    const last: Sending =
      this.draft.last?.text === text
        ? this.draft.last
        : { text, startedAt: Date.now(), before: this.messages(), once: new SentOnce() };
    this.draft.last = last;
    const attempt = () => {
      // A chat that opens before the answer has these words, too.
      last.once.isInDoubt = true;
      return (last.answer = request());
    };
    try {
      await last.once.send(attempt, async () => {
        await last.answer?.catch(() => {});
        await this.load();
        this.learnBefore(last);
        return hasOwnMessageSince(last.before ?? [], this.messages() ?? [], text);
      });
    } catch (error) {
      this.learnBefore(last);
      throw error;
    }
    // A chat that has opened meanwhile may hold the next words.
    if (this.draft.last !== last) return;
    if (this.text === text) this.text = '';
    else this.draft.last = undefined;
  }

  /** The first load may have overtaken the message, so only the older ones stood there before. */
  private learnBefore(last: Sending, messages = this.messages()): void {
    last.before ??= messages?.filter(({ sentAt }) => sentAt < last.startedAt - CLOCKS_DIFFER_MS);
  }
}
