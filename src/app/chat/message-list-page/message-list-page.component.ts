/*
 * Turns the timeline records that the job service holds into chat messages for a transcript
 * thread. The list starts as a snapshot taken when the page is made, and a subscription then
 * appends the records that the service emits until the page is destroyed. Both ways go through the
 * same mapping. The input and the send button are plain disabled elements, so going back is the
 * one action left.
 */
import { ChangeDetectionStrategy, Component, OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ChatRecord } from '@core/services/chats/job-chat-records';
import { JobService } from '@core/services/jobs/job.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { PageFrame } from '@shared/page-frame';
import { chatExit } from '../chat-exit';
import type { ChatMessage } from '../chat-message';
import { ChatThreadComponent } from '../chat-thread/chat-thread.component';

/** The messages of the job on the timeline, to be read only. */
@Component({
  selector: 'message-list-page',
  template: `
    <h1 class="visually-hidden">Messages</h1>
    <chat-thread
      [messages]="messagesArrayTimeline"
      [pictures]="jobService.senderProfileImageBase64"
      [isTranscript]="true"
    />
    <div class="write">
      <input aria-label="Write message" disabled />
      <button type="button" class="send" disabled>SEND</button>
      <button type="button" class="back" aria-label="Back" (click)="tabMessageBox()">
        <span class="fas" aria-hidden="true">&#xf4ad;</span>
      </button>
    </div>
    <version-app-page />
  `,
  styleUrl: './message-list-page.component.scss',
  host: { class: 'scenery' },
  imports: [PageFrame, ChatThreadComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class MessageListPageComponent implements OnInit {
  /**
   * Reads an injected constructor parameter, so parameter properties must be assigned before field
   * initializers run.
   */
  messagesArrayTimeline = this.jobService.messagesArrayTimeline.map((record) => this.shown(record));

  private readonly exit = chatExit();

  constructor(
    protected readonly jobService: JobService,
    private readonly loadingIndicatorService: LoadingIndicatorService,
  ) {
    // Appends by making a new array, so the thread's input gets a new reference.
    // takeUntilDestroyed() without an argument needs the injection context that the constructor
    // gives.
    jobService.envRunMessage
      .pipe(takeUntilDestroyed())
      .subscribe((record) => (this.messagesArrayTimeline = [...this.messagesArrayTimeline, this.shown(record)]));
  }

  ngOnInit(): void {
    this.loadingIndicatorService.hideIdleLoader();
  }

  tabMessageBox(): void {
    this.exit.close();
  }

  /**
   * Read state and time are fixed here: isRead is false and created_at is empty, whatever the
   * record holds.
   */
  private shown(record: ChatRecord): ChatMessage {
    return {
      body: record.body,
      isOwn: this.jobService.isCurrentMessgaeUser(record),
      isRead: false,
      senderName: record.consumerDisplayName,
      senderProfileImage: record.senderProfileImagePath,
      created_at: '',
    };
  }
}
