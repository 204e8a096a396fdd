import type { Job, User } from '../state.ts';

export type Part = 'consumer' | 'driver' | 'helper';

/** Who talks with whom in each of a job's conversations. */
const conversations = new Map<number, (Part | 'support')[]>([
  [1, ['consumer', 'driver']],
  [2, ['consumer', 'support']],
  [3, ['driver', 'support']],
  [4, ['helper', 'support']],
  [5, ['driver', 'helper']],
]);

export const uuidOf = (job: Job, part: Part | 'support'): string | null =>
  part === 'support' ? part : job[`${part}Uuid`];

const sidesOf = (job: Job, chatId: number) => (conversations.get(chatId) ?? []).map((side) => uuidOf(job, side));

export const chatsOf = (job: Job, user: User): number[] =>
  [...conversations.keys()].filter((chatId) => sidesOf(job, chatId).includes(user.uuid));

/** Who gets what the sender writes there; nobody when that side is vacant, or the sender is on neither. */
export function receiverOf(job: Job, chatId: number, senderUuid: string): string | null {
  const sides = sidesOf(job, chatId);
  return sides.includes(senderUuid) ? (sides.find((uuid) => uuid !== senderUuid) ?? null) : null;
}
