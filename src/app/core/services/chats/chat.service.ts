import { Injectable } from '@angular/core';
import type { PageContext } from '@platform/page-stack';
import type { ChatParams } from '../../models';
import { SessionService } from '../session/session.service';

/** What is typed into a conversation, until it has been sent. */
export interface Draft {
  text: string;
  /** The last message that has gone out from there. */
  sent?: string;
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

  /** Begins with what the chat before has left there. Each has its own: one may lie under another. */
  draftFor(page: PageContext, conversation: string): Draft {
    const draft = { text: '', ...this.drafts.get(conversation) };
    this.drafts.set(conversation, draft);
    page.entered.subscribe(() => {
      // On a return, that of the chat above. It began with the words of this one, and may have gone on with them.
      const above = this.drafts.get(conversation);
      if (above?.text || above?.sent?.startsWith(draft.text)) Object.assign(draft, above);
      this.drafts.set(conversation, draft);
    });
    return draft;
  }

  /** Sets `isChatOpen` for one chat. Returns what to call at its end; the flag goes with the last one. */
  markOpen(): () => void {
    this.openChats++;
    this.isChatOpen = true;
    return () => (this.isChatOpen = --this.openChats > 0);
  }
}
