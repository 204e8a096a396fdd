import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ChatService } from '@core/services/chats/chat.service';
import { JobService } from '@core/services/jobs/job.service';
import { LiveContent, type LiveLoad } from '@core/services/live/live-content';
import { HttpService } from '@core/services/session/http.service';
import { AppService } from '@core/services/ui/app.service';
import { PageContext } from '@platform/page-stack';

export interface ChatSource<T> {
  /** An answer without content counts as a failure. */
  load(load: LiveLoad): Promise<T | null>;
  show(answer: T): void;
  failed?(load: LiveLoad, error: unknown): void;
  scrollToEnd(): void;
  /** Its requests are quiet. */
  sendReadMarks(): void;
}

/**
 * What both chats do while they are open: they load again when they may have missed something, and tell what has been
 * read only when somebody can see all of it. Make it in a field of the page.
 */
export class LiveChat<T> {
  private readonly page = inject(PageContext);
  private readonly app = inject(AppService);
  private readonly http = inject(HttpService);

  private state: 'new' | 'loading' | 'complete' | 'behind' = 'new';
  readonly content = new LiveContent<T>({
    load: async (load) => {
      this.state = 'loading';
      return (await this.source.load(load)) ?? Promise.reject();
    },
    show: (answer) => {
      this.state = 'complete';
      this.source.show(answer);
      this.markRead();
    },
    failed: (load, error) => {
      this.state = 'behind';
      this.source.failed?.(load, error);
    },
    // No frame tells what the user writes or reads in a second chat above this one, so every return loads again.
    news: [this.page.left],
  });

  constructor(private readonly source: ChatSource<T>) {
    inject(JobService).lngNoReadMess = 0;
    inject(DestroyRef).onDestroy(inject(ChatService).markOpen());
    // The read mark follows the load that a return brings, as it does after the app's resume.
    this.page.entered.pipe(takeUntilDestroyed()).subscribe(() => source.scrollToEnd());
  }

  get isLoading(): boolean {
    return this.state === 'loading';
  }

  /** Brings the messages up to date for something that the user has tapped. Rejects when that fails, which is told. */
  async refresh(): Promise<void> {
    if ((await this.content.refresh({ loader: false })) !== 'loaded') await Promise.reject();
  }

  /** A mark covers all earlier messages too, so it waits for the load that brings those still missing. */
  markRead(): void {
    if (!this.page.inView || this.app.statusApp === 'suspendEvent') return;
    if (this.state === 'complete') this.http.quietly(() => this.source.sendReadMarks());
    else if (this.state === 'behind') void this.content.reload();
  }
}
