import { differenceInHours, format } from 'date-fns';

/** A message as a thread shows it. */
export interface ChatMessage {
  /** With it a message stays in its element when older ones come above it. */
  key?: string;
  body: string;
  isOwn: boolean;
  isRead: boolean;
  senderName: string;
  senderProfileImage: string | null;
  /** In local time, ready to be shown. */
  created_at: string;
}

export const supportName = 'Vendaro';
export const emptyTexts = {
  customer: 'Chat with the customer',
  driver: 'Chat with the driver',
  helpers: 'Chat with the helpers',
  support: 'Chat with the Vendaro support',
};

/** The date shows from 25 full hours on. */
export function dateToLocal(time: Date | null): string {
  if (!time) return '';
  return format(time, differenceInHours(Date.now(), time) > 24 ? 'd MMM, h:mm aaa' : 'h:mm aaa');
}

export function fullName(person?: { name?: string; firstName?: string; lastName?: string } | null): string {
  return [person?.firstName, person?.lastName].filter(Boolean).join(' ') || (person?.name ?? '');
}
