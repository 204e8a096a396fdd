import { expect, type Locator } from '@playwright/test';
import { jobUuid } from '../../backend/state.ts';
import type { Phone } from '../phone.ts';

/** The bubbles of the conversation on screen, oldest first. */
export const bubbles = (phone: Phone): Locator => phone.page.getByRole('log').locator('article p');

export const messageField = (phone: Phone): Locator => phone.page.getByRole('textbox', { name: 'Write message' });

export function chatButton(phone: Phone, unread = 0): Locator {
  return phone.page.getByRole('button', { name: unread ? `Chat, ${unread} unread` : 'Chat', exact: true });
}

/** From any screen with the job's chat tab. */
export async function openChat(phone: Phone): Promise<void> {
  await phone.tap(/^Chat(, \d+ unread)?$/);
  await phone.seePage('h-chat');
}

export async function closeChat(phone: Phone): Promise<void> {
  await phone.tap(/^Close$/);
  await expect(phone.page.locator('chat-thread')).toHaveCount(0);
}

/** Taps the notification of a message; unless told otherwise, the driver that of his customer's. */
export async function tapNotice(phone: Phone, job: string, { role = 'driver', chatId = '1' } = {}): Promise<void> {
  await phone.tapPush({
    type: `job.${role}.newMessage`,
    role: role === 'driver' ? 'driver' : 'customer',
    jobUuid: jobUuid(job),
    chatId,
  });
}

/** The same, and then closes the chat that it has led to. */
export async function lookAtNotice(phone: Phone, job: string): Promise<void> {
  await tapNotice(phone, job);
  await phone.seePage('h-chat');
  await phone.rest();
  await closeChat(phone);
}

/** Writes into the open conversation, and waits until the message stands there. */
export async function say(phone: Phone, text: string): Promise<void> {
  await messageField(phone).fill(text);
  await phone.tap(/^Send$/);
  await expect(bubbles(phone).last()).toHaveText(text);
}

/** Both begin and end on a screen of their job that has the chat tab. */
export async function askAndAnswer(asking: Phone, answering: Phone, question: string, answer: string): Promise<void> {
  await openChat(asking);
  await say(asking, question);
  await expect(chatButton(answering, 1)).toBeVisible();
  await openChat(answering);
  await expect(bubbles(answering).last()).toHaveText(question);
  await expect(asking.page.locator('article.current').last().getByRole('img', { name: 'Read' })).toBeVisible();
  await say(answering, answer);
  await expect(bubbles(asking).last()).toHaveText(answer);
  await closeChat(answering);
  await closeChat(asking);
}
