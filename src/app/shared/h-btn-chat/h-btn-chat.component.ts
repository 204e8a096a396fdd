import { ChangeDetectionStrategy, Component, EventEmitter, Input, Output } from '@angular/core';
import { JobService } from '@core/services/jobs/job.service';
import { MessagesService } from '@core/services/chats/messages.service';
import { LiveContent, LiveLoad } from '@core/services/live/live-content';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { SessionService } from '@core/services/session/session.service';
import { PageContext } from '@platform/page-stack';
import { ChatTabComponent } from './chat-tab.component';

interface Unread {
  uuid: string;
  count: number;
}

/** The chat button of a job, with the number of messages that the user hasn't read. The screen opens the chat. */
@Component({
  selector: 'h-btn-chat',
  template: '<chat-tab [count]="noReadMess" [top]="marginTopBtn" (tapped)="tabBtn()" />',
  styles: ':host { display: contents; }',
  imports: [ChatTabComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HBtnChatComponent {
  @Input() marginTopBtn = '25%';
  @Output() readonly envOnTap = new EventEmitter<void>();

  private uuid = '';
  private readonly live = new LiveContent({
    load: (load) => this.count(load),
    show: (unread) => this.write(unread),
    // Leaving counts as news, so that every return counts again.
    news: [this.webSocketService.envJobEventMessage, this.page.left],
  });

  constructor(
    private readonly jobService: JobService,
    private readonly messagesService: MessagesService,
    private readonly sessionService: SessionService,
    private readonly webSocketService: WebSocketService,
    private readonly page: PageContext,
  ) {}

  @Input() set jobUuid(uuid: string | null | undefined) {
    this.uuid = uuid ?? '';
    this.initLngNoReadMess();
  }

  /** The shared count may be that of another job's page. */
  get noReadMess(): number {
    return this.jobService.noReadMessJobUuid === this.uuid ? this.jobService.lngNoReadMess : 0;
  }

  tabBtn(): void {
    this.envOnTap.emit();
  }

  private initLngNoReadMess(): void {
    this.write({ uuid: this.uuid, count: this.noReadMess });
    void this.live.reload();
  }

  private async count(load: LiveLoad): Promise<Unread> {
    // The chat that was just closed may still be telling what has been read.
    await this.messagesService.readMarksSent;
    const { uuid } = this;
    const chats = uuid && this.page.inView ? await load.call(() => this.messagesService.getJobMessages(uuid)) : null;
    const me = this.sessionService.currentUser?.uuid;
    const messages = Object.values(chats ?? {}).flatMap((chat) => chat?.messages ?? []);
    return { uuid, count: messages.filter(({ isRead, receiver }) => isRead === false && receiver?.uuid === me).length };
  }

  private write({ uuid, count }: Unread): void {
    if (uuid !== this.uuid || !this.page.inView) return;
    this.jobService.noReadMessJobUuid = uuid;
    this.jobService.lngNoReadMess = count;
  }
}
