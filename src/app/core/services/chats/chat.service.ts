import { Injectable } from '@angular/core';
import type { ChatParams } from '../../models';
import { SessionService } from '../session/session.service';

/** What is typed into a conversation, until it has been sent. */
export interface Draft {
  text: string;
}

/** What a screen leaves for the chat that it opens next. */
@Injectable({ providedIn: 'root' })
export class ChatService {
  params: ChatParams | null = null;
  pyloParams: { order: unknown; typeAppChat: string } | null = null;
  isChatOpen = false;
  private openChats = 0;
  private readonly drafts = new Map<string, Draft>();

  constructor(sessionService: SessionService) {
    sessionService.envSessionWiped.subscribe(() => {
      this.params = null;
      this.pyloParams = null;
      this.drafts.clear();
    });
  }

  /** One for all chats of a conversation. */
  draftFor(conversation: string): Draft {
    const draft = this.drafts.get(conversation) ?? { text: '' };
    this.drafts.set(conversation, draft);
    return draft;
  }

  /** Sets `isChatOpen` for one chat. Returns what to call at its end; the flag goes with the last one. */
  markOpen(): () => void {
    this.openChats++;
    this.isChatOpen = true;
    return () => (this.isChatOpen = --this.openChats > 0);
  }
}
