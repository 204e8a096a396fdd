import { Injectable } from '@angular/core';
import { EnvironmentManagerService } from '../../environment/environment-manager.service';
import { HttpService } from '../session/http.service';
import { readUtc, utcText } from '../../models';
import { SessionService } from '../session/session.service';
import { isFromDriver } from './route-chats';

export interface ChatPerson {
  uuid: string;
  firstName?: string;
  lastName?: string;
  /** Live messages carry this in place of the two names. */
  name?: string;
  profileImage?: string | null;
  gender?: string | null;
}

export interface JobMessage {
  body: string;
  isRead: boolean;
  chatId: number;
  sender: ChatPerson;
  receiver: ChatPerson;
  created_at: string;
  updated_at: string;
}

/** A job's chats by number: 1 consumer and driver, 2 consumer and support, 3 driver and support, 4 helper and support, 5 driver and helper. */
export type JobChats = Record<string, { chatId: number; messages: JobMessage[] }>;

export interface PyloChatMessage {
  message: string;
  isRead: boolean;
  created_at: string;
  updated_at: string;
  sender: { position?: string; firstName?: string; lastName?: string; profileImagePath?: string | null };
}

export interface PyloChat {
  id: number;
  type: 'support-driver' | 'customer-driver';
  order: { id: number } | null;
  messages: PyloChatMessage[];
}

@Injectable({ providedIn: 'root' })
export class MessagesService {
  /** The retail-route driver's chats. */
  pyloChatMessages: PyloChat[] = [];
  /** Resolves when no read mark is on its way any more. */
  readMarksSent = Promise.resolve();

  constructor(
    readonly envService: EnvironmentManagerService,
    readonly http: HttpService,
    sessionService: SessionService,
  ) {
    sessionService.envSessionWiped.subscribe(() => (this.pyloChatMessages = []));
  }

  sendJobMessage(
    jobUuid: string,
    body: { message: string; chatId: number; receiverUuid: string },
  ): Promise<JobMessage | null> {
    return this.http.post(`${this.envService.env.apiUrl}message/job/${encodeURIComponent(jobUuid)}`, body);
  }

  getJobMessages(jobUuid: string): Promise<JobChats | null> {
    return this.http.get(`${this.envService.env.apiUrl}jobs/${encodeURIComponent(jobUuid)}/messages`);
  }

  messagesAreRead(jobUuid: string, body: { chatId: number; readUntil: string }): Promise<unknown> {
    const mark = this.http.post(
      `${this.envService.env.apiUrl}message/job/${encodeURIComponent(jobUuid)}/mark-is-read`,
      body,
    );
    return this.noteReadMark(mark);
  }

  /** The receiver is -1 for support, else the customer of the stop's order. */
  sendPyloMessage(body: { message: string; receiverId: number; orderId: number | null }): Promise<unknown> {
    return this.http.post(`${this.envService.env.apiPyloUrl}auth-driver/chats`, body);
  }

  /** After an empty answer the old list stays. */
  async initPyloChat(): Promise<void> {
    const chats = await this.http.get<PyloChat[] | null>(`${this.envService.env.apiPyloUrl}auth-driver/chats`);
    if (Array.isArray(chats) && chats.length) this.pyloChatMessages = chats;
  }

  /** Counts as read in the kept list at once, and for the back end up to the newest message there. */
  async chatPyloMarkAsRead(chatId: number): Promise<void> {
    const url = `${this.envService.env.apiPyloUrl}auth-driver/chats/${encodeURIComponent(chatId)}/mark-as-read`;
    const messages = this.pyloChatMessages.find(({ id }) => id === chatId)?.messages ?? [];
    for (const message of messages) message.isRead ||= !isFromDriver(message);
    const times = messages.map(({ created_at }) => readUtc(created_at)?.getTime() ?? 0);
    const readUntil = utcText(new Date(Math.max(Date.now(), ...times)));
    await this.noteReadMark(this.http.post(url, { readUntil })).catch(() => null);
  }

  private noteReadMark(mark: Promise<unknown>): Promise<unknown> {
    this.readMarksSent = Promise.allSettled([this.readMarksSent, mark]).then(() => {});
    return mark;
  }
}
