/*
 * Shows the conversations of one job and keeps them up to date from three sides: loads through
 * `live`, socket frames, and the answers to the user's own sends. The three meet in `setMessages`,
 * which stores a thread, makes its tab usable and asks for missing pictures. Beside that, `driver`
 * reads the job to learn who should get the answers in the first tab, and `onSendMessage` waits
 * for a read that is under way. Each tab has its own `MessageSender`, which holds the text being
 * written.
 */
import { ChangeDetectionStrategy, Component, OnInit, ViewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, merge } from 'rxjs';
import { Job, type Json, utcText } from '@core/models';
import { ChatService } from '@core/services/chats/chat.service';
import { appPicture } from '@core/services/chats/job-chat-records';
import { isOpenJob } from '@core/services/jobs/job-events';
import { JobService } from '@core/services/jobs/job.service';
import { type JobChats, type JobMessage, MessagesService } from '@core/services/chats/messages.service';
import { LiveContent } from '@core/services/live/live-content';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { MediaService } from '@core/services/media/media.service';
import { fateOf } from '@core/services/session/http.service';
import { SessionService } from '@core/services/session/session.service';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { PageContext } from '@platform/page-stack';
import { wait } from '@platform/time';
import { HActionBarComponent } from '@shared/h-action-bar/h-action-bar.component';
import { chatExit } from '../chat-exit';
import { ChatInputComponent } from '../chat-input/chat-input.component';
import { ChatTabsComponent } from '../chat-tabs/chat-tabs.component';
import { ChatThreadComponent } from '../chat-thread/chat-thread.component';
import { LiveChat } from '../live-chat';
import { MessageSender } from '../message-sender';
import { type Conversation, conversationsOf, isSupportChat, type JobChatId, startChatId } from './conversations';
import { type JobChatMessage, readMessage, withMessages } from './job-messages';

/** A back end may tell of a driver a moment before the job names him. */
const AFTER_NEWS_MS = 1000;

/** The conversations of a job in which the user takes part. The opener leaves its `params` in `ChatService`. */
@Component({
  selector: 'h-chat-component',
  templateUrl: './h-chat.component.html',
  styles: '.last { margin-bottom: var(--safe-bottom); }',
  host: { class: 'scenery' },
  imports: [HActionBarComponent, ChatInputComponent, ChatTabsComponent, ChatThreadComponent],
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class HChatComponent implements OnInit {
  /**
   * Read once, when the page is created. The fields below build on it and on each other, from
   * `conversations` to `currentChatId` and `senders`, so their order matters.
   */
  private readonly params = this.chatService.params;
  private readonly jobUuid = this.params?.jobUuid ?? '';
  private readonly userUuid = this.sessionService.currentUser?.uuid;

  /**
   * Changed in place as messages and drivers come. The first entry has to stay the one with the
   * job's other party, as `answerTo` and `messageOfAnother` take it by position.
   */
  readonly conversations = this.params ? conversationsOf(this.params, this.userUuid) : [];
  readonly currentChatMessagesArray: Record<JobChatId, JobChatMessage[]> = { 1: [], 2: [], 3: [], 4: [], 5: [] };
  readonly senderProfileImageBase64: Record<string, string> = {};
  currentChatId: JobChatId = startChatId(this.conversations);
  isRunMessage = false;

  @ViewChild(ChatThreadComponent) private thread?: ChatThreadComponent;
  private hasLoaded = false;
  /** The user has written something, which must not go with the chat. */
  protected isTouched = false;
  /**
   * Paths that need no request: the app's own picture from the start, others once asked for. A
   * failed one stays in here and isn't tried again by this page.
   */
  private readonly askedPictures = new Set([appPicture]);
  private readonly exit = chatExit(this.params?.typeAppChat);
  private readonly live = new LiveChat<JobChats>({
    load: async () => (this.params ? this.messagesService.getJobMessages(this.jobUuid) : {}),
    show: (chats) => this.show(chats),
    failed: ({ isFirst }, error) => {
      // A failed first load leaves nothing to show, so the page closes, unless a text would be
      // lost and the failure was no refusal. Later failures keep what is there.
      if (isFirst && (!this.isTouched || fateOf(error) === 'refused')) this.onTapCloseBtn();
    },
    scrollToEnd: () => this.thread?.scrollToEnd(),
    sendReadMarks: () => this.sendReadMark(),
  });
  /**
   * One sender per tab, with its draft under a key such as `j 1`. It gets `undefined` before the
   * first load, so that an unknown thread isn't taken for an empty one.
   */
  private readonly senders = new Map(
    this.conversations.map(({ chatId }) => [
      chatId,
      new MessageSender(
        () => (this.hasLoaded ? this.currentChatMessagesArray[chatId] : undefined),
        () => this.live.refresh(),
        this.chatService.draftFor(`${this.jobUuid} ${chatId}`),
      ),
    ]),
  );
  /** The last message for which the job was read, to learn who drives it now. */
  private checkedMessage?: string;
  /** Who drives the job now. It also looks when a frame about that may have been lost. */
  private readonly driver = new LiveContent({
    // The message is noted before the request starts. One that arrives during the read is then not
    // taken as checked, and leads to a read of its own.
    load: async () => {
      if (!this.followsDriver) return null;
      const { messageOfAnother: message } = this;
      return { message, json: await this.jobService.getJobDetail(this.jobUuid) };
    },
    // A read that no message prompted leaves the last checked one in place.
    show: (answer) => {
      this.checkedMessage = answer?.message ?? this.checkedMessage;
      if (answer?.json) this.answerTo(new Job(answer.json));
    },
  });
  /** Ends when the last news of him has been looked into. */
  private driverNews?: Promise<unknown>;

  constructor(
    private readonly sessionService: SessionService,
    private readonly mediaService: MediaService,
    private readonly messagesService: MessagesService,
    private readonly loadingIndicatorService: LoadingIndicatorService,
    private readonly appService: AppService,
    private readonly chatService: ChatService,
    private readonly jobService: JobService,
    private readonly page: PageContext,
    webSocketService: WebSocketService,
  ) {
    const isOfThisJob = (frame: Json) => frame['jobUuid'] === this.jobUuid;
    const unassigned = webSocketService.envJobNewEvent.pipe(
      filter(({ eventName }) => eventName === 'driverUnassigned'),
    );
    // Either news can change the receiver. The job is read at once and again after
    // `AFTER_NEWS_MS`; `driverNews` stands for the later read, so a send in between waits for the
    // more reliable answer.
    merge(sessionService.envDriverAssigned, unassigned)
      .pipe(
        filter((frame) => this.followsDriver && isOfThisJob(frame)),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        void this.driver.reload();
        this.driverNews = wait(AFTER_NEWS_MS).then(() => this.driver.reload());
      });
    webSocketService.envJobEventMessage
      .pipe(filter(isOfThisJob), takeUntilDestroyed())
      .subscribe((frame) => this.addMessage(frame['jobEvent']?.payload));
    webSocketService.envJobEventMessageSeen
      .pipe(filter(isOfThisJob), takeUntilDestroyed())
      .subscribe((frame) => this.markAsRead(frame['chatId']));
    // Several chats may be open, and only the one in view obeys. It reports the step as ended even
    // if `onTapBtn` has refused the tab.
    appService.envGoItemRobot.pipe(takeUntilDestroyed()).subscribe((step) => {
      if (step.type !== 'selectTabChat' || !page.inView) return;
      this.onTapBtn(appService.onlyNumber(step.chatId));
      appService.envEndItemRobot.emit({ type: 'selectTabChat' });
    });
  }

  get messageInputValue(): string {
    return this.senders.get(this.currentChatId)?.text ?? '';
  }

  /**
   * Needs a sender for the current tab, and there is none when the page was opened without
   * parameters.
   */
  set messageInputValue(text: string) {
    this.senders.get(this.currentChatId)!.text = text;
  }

  /**
   * Stays blank until the first load is in, as the chat can't be called empty before that.
   */
  get textNullChat(): string {
    return (this.hasLoaded && this.conversation(this.currentChatId)?.emptyText) || '';
  }

  get canUserChat(): boolean {
    return !!this.conversation(this.currentChatId)?.receiverUuid;
  }

  /**
   * Drafts are looked at before the load starts, because `failed` needs `isTouched` to decide
   * whether the page may close.
   */
  ngOnInit(): void {
    for (const { text, answer } of this.senders.values()) {
      this.isTouched ||= !!text;
      // What a closed chat is still sending shows once it has arrived.
      void answer?.catch(() => {}).then(() => this.live.content.reload());
    }
    // A covered page leaves the loader to the page above it, but still reports `openChat`.
    void this.live.content.refresh({ loader: false }).then(() => {
      if (this.page.inView) this.loadingIndicatorService.hideIdleLoader();
      this.appService.envEndItemRobot.emit({ type: 'openChat' });
    });
  }

  /**
   * Takes `null` as well: `Number(null)` is 0, which no conversation has, so nothing happens.
   */
  onTapBtn(chatId: number | null): void {
    const conversation = this.conversation(chatId);
    if (!conversation || conversation.isDisabled || chatId === this.currentChatId) return;
    this.currentChatId = conversation.chatId;
    conversation.isUnread = false;
    this.live.markRead();
  }

  /**
   * Text and tab are taken down first, since the user can change tabs while the send waits.
   * `isRunMessage` counts for the whole page: a send in one tab blocks the others too.
   */
  async onSendMessage(): Promise<void> {
    const { messageInputValue: message, currentChatId: chatId } = this;
    const conversation = this.conversation(chatId);
    if (!message || !conversation?.receiverUuid || this.isRunMessage) return;
    this.isRunMessage = true;
    this.appService.hideKeyboard();
    try {
      // The request is passed as a function, so the sender can do without it when an earlier try
      // turns out to have arrived.
      await this.senders.get(chatId)!.send(message, async () => {
        // Another driver may just have taken the job, or nobody may drive it now.
        if (!isSupportChat(chatId) && this.driverNews) {
          await this.driverNews;
          // A chat that was closed or covered meanwhile has not looked.
          const json = this.page.inView ? null : await this.jobService.getJobDetail(this.jobUuid);
          if (json) this.answerTo(new Job(json));
        }
        // Read only now, as `answerTo` may have changed it during the wait. Without a receiver the
        // rejection ends in the `catch` below and no request goes out.
        const { receiverUuid } = conversation;
        if (!receiverUuid) return Promise.reject();
        const stored = await this.messagesService.sendJobMessage(this.jobUuid, { message, chatId, receiverUuid });
        if (stored?.body) this.append(chatId, stored);
        else void this.live.content.reload();
      });
    } catch {
      // The client has told the failure, and the text stays for another try.
    } finally {
      this.isRunMessage = false;
    }
  }

  onTapCloseBtn(): void {
    this.exit.close();
  }

  /** The user writes to whoever drives the job. A closed one takes no answers. */
  private get followsDriver(): boolean {
    // A driver writes to the customer, whom a change of driver doesn't affect.
    return !!this.params && this.params.typeAppChat !== 'driver' && !this.params.jobStatus;
  }

  /** The newest message from a driver who isn't the one that gets the answers. */
  private get messageOfAnother(): string | undefined {
    // With `dan` as receiver and a newest message from `hank`, this gives that message's key and
    // so prompts a read of the job. Once read, the key equals `checkedMessage` and the result is
    // `undefined`; otherwise each later change of the thread would read the job again.
    if (!this.followsDriver) return undefined;
    const [{ chatId, receiverUuid }] = this.conversations;
    const newest = this.currentChatMessagesArray[chatId].findLast(({ isOwn }) => !isOwn);
    return newest?.senderUuid === receiverUuid || newest?.key === this.checkedMessage ? undefined : newest?.key;
  }

  /**
   * Puts the job's driver through `conversationsOf`, so the rules are those of opening the chat.
   * An open job with `hank` gives `hank`; one with status 6, or with no driver, gives no receiver,
   * and the tab becomes read only. It never disables a tab, as its messages should stay within
   * reach.
   */
  private answerTo(job: Job): void {
    const receiverUserUuid = job.driverUuid || job.driver?.uuid;
    const [conversation] = this.conversations;
    // The same driver can be written to for as long as the chat stays open, also when the job is over by now.
    if (receiverUserUuid && receiverUserUuid === conversation.receiverUuid) return;
    const jobStatus = isOpenJob(job) ? undefined : job.status?.id;
    const [{ receiverUuid }] = conversationsOf({ ...this.params!, receiverUserUuid, jobStatus }, this.userUuid);
    conversation.receiverUuid = receiverUuid;
    if (receiverUuid) conversation.isDisabled = false;
  }

  /**
   * Ids from frames may be text: `'2'` finds chat 2, while a missing id becomes `NaN` and finds
   * nothing.
   */
  private conversation(chatId: unknown): Conversation | undefined {
    return this.conversations.find((one) => one.chatId === Number(chatId));
  }

  private show(chats: JobChats): void {
    for (const conversation of this.conversations) {
      const { chatId } = conversation;
      const loaded = (chats[chatId]?.messages ?? []).map((message) => readMessage(message, chatId, this.userUuid));
      // The sender compares with the server's list alone, before messages from frames are mixed
      // in.
      this.senders.get(chatId)!.compare(loaded);
      // Messages that came by frame during the load may be absent from its answer, so the present
      // list is merged in and not replaced.
      const messages = withMessages(loaded, this.currentChatMessagesArray[chatId]);
      this.setMessages(chatId, messages);
      conversation.isUnread = chatId !== this.currentChatId && messages.some((one) => one.isForUser && !one.isRead);
    }
    // Set after the loop, when each thread is filled, because the senders and the empty text rely
    // on it.
    this.hasLoaded = true;
  }

  /**
   * The user's own messages aren't taken from frames; `onSendMessage` adds those written here.
   */
  private addMessage(message: JobMessage | undefined): void {
    const conversation = this.conversation(message?.chatId);
    if (!message || !conversation) return;
    if (message.sender?.uuid !== this.userUuid) this.append(conversation.chatId, message);
    if (conversation.chatId === this.currentChatId) this.live.markRead();
    else conversation.isUnread = true;
  }

  private markAsRead(chatId: unknown): void {
    const conversation = this.conversation(chatId);
    if (!conversation) return;
    // Only own messages get the tick, and `||=` never takes one back.
    for (const message of this.currentChatMessagesArray[conversation.chatId]) message.isRead ||= message.isOwn;
    // The notice may have overtaken an answer that still calls its message unread.
    if (this.isRunMessage || this.live.isLoading) void this.live.content.reload();
  }

  private append(chatId: JobChatId, message: JobMessage): void {
    const record = readMessage(message, chatId, this.userUuid);
    this.setMessages(chatId, withMessages(this.currentChatMessagesArray[chatId], [record]));
  }

  private setMessages(chatId: JobChatId, messages: JobChatMessage[]): void {
    this.currentChatMessagesArray[chatId] = messages;
    // What is there can be read, whoever has left the job.
    if (messages.length) this.conversation(chatId)!.isDisabled = false;
    // Comes after the list is stored, since `messageOfAnother` reads it. Earlier news is joined
    // and not replaced, so a send waits for both.
    if (this.messageOfAnother) this.driverNews = Promise.all([this.driverNews, this.driver.reload()]);
    for (const { isOwn, senderProfileImage: path } of messages) {
      if (!isOwn && path && !this.askedPictures.has(path)) void this.loadBase64Sender(path);
    }
  }

  /**
   * The path is noted before the request, or a second message from the same sender would ask again
   * while the first is loading.
   */
  private async loadBase64Sender(path: string): Promise<void> {
    this.askedPictures.add(path);
    const picture = await this.mediaService.transportWebV2(`chat_${path}`, path, 'thumbnail').catch(() => null);
    if (picture) this.senderProfileImageBase64[path] = picture;
  }

  /**
   * Takes the last entry as the newest, so it relies on threads in order of time. An empty thread
   * sends nothing, and a failed mark is dropped without a word to the user.
   */
  private sendReadMark(): void {
    const chatId = this.currentChatId;
    const newest = this.currentChatMessagesArray[chatId].at(-1);
    if (!newest) return;
    // By a clock that is a second slow the newest message would stay unread.
    const readUntil = utcText(new Date(Math.max(Date.now(), newest.sentAt)));
    this.messagesService.messagesAreRead(this.jobUuid, { chatId, readUntil }).catch(() => {});
  }
}
