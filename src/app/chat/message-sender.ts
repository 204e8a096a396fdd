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

/** What is written into one conversation: after a lost answer the same words go out again only if they aren't there. */
export class MessageSender {
  private last?: { text: string; before?: readonly TimedMessage[]; once: SentOnce };

  /** `messages` tells what the conversation holds, if that is known, and `load` brings it up to date or rejects. */
  constructor(
    private readonly messages: () => readonly TimedMessage[] | undefined,
    private readonly load: () => Promise<unknown>,
  ) {}

  /** Resolves once the message has arrived. When that was an earlier try, the load has brought it. */
  async send(text: string, request: () => Promise<unknown>): Promise<void> {
    const last = this.last?.text === text ? this.last : { text, before: this.messages(), once: new SentOnce() };
    this.last = last;
    try {
      await last.once.send(request, async () => {
        await this.load();
        // Of what stood there unseen, the same words of another day may be all that is found.
        return !!last.before && hasOwnMessageSince(last.before, this.messages() ?? [], text);
      });
    } catch (error) {
      // Sent while the first load was still on its way: what that has brought stood there before.
      last.before ??= this.messages();
      throw error;
    }
    this.last = undefined;
  }
}
