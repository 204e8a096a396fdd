/*
 * Keeps one push channel open for the signed-in user and turns its frames into events. `init`
 * opens the socket; a loss or a long sleep leads back to it through `reopen`, and a cleared or
 * wiped session ends it through `destroy`. Frames go to `read`, which lets a few kinds straight
 * through and asks `reactionTo` about the rest, then drops a reaction whose key equals the one in
 * `typePysh`. `mySocket` decides which socket counts: the message and close handlers of a replaced
 * one do nothing.
 */
import { EventEmitter, Injectable } from '@angular/core';
import { Subscription, timer } from 'rxjs';
import { Sockets } from '@platform/socket';
import { EnvironmentManagerService } from '../../environment/environment-manager.service';
import type { Json } from '../../models';
import { AppService } from '../ui/app.service';
import { JobNotice, SessionService } from '../session/session.service';

const REOPEN_MS = 500;
const REPEAT_MS = 1000;
/** A phone that has slept for longer may have cut the channel without a word. */
const SHORT_SLEEP_MS = 60_000;
const MESSAGES_SEEN = 6101;
const LOAD_CHANGED = 16200;
const JOB_EVENT = 6200;
/**
 * Frames that raise `envJobEventChanged`, whatever else they set off, and even when they are
 * dropped as repeats.
 */
const JOB_FRAMES = [MESSAGES_SEEN, 6007, 6008, JOB_EVENT];

/** What one kind of frame sets off. Frames of the same kind that repeat each other count once. */
interface Reaction {
  /**
   * Becomes part of the repeat key through `JSON.stringify`, so it holds what makes two frames
   * differ: a name, or a name with the message content.
   */
  kind: unknown;
  raise: () => unknown;
}

/** The signed-in user's channel of live news. Screens listen to its events and reload what they show. */
@Injectable({ providedIn: 'root' })
export class WebSocketService {
  readonly envJobEventMessage = new EventEmitter<Json>();
  readonly envJobEventMessageSeen = new EventEmitter<Json>();
  readonly envPyloLoadUpdate = new EventEmitter<Json>();
  readonly envPyloMessage = new EventEmitter<Json>();
  /**
   * Job events without a case of their own, and on the consumer's side also `driverAssigned`.
   */
  readonly envJobNewEvent = new EventEmitter<JobNotice>();
  readonly envJobEventChanged = new EventEmitter<void>();
  readonly envJobUpdated = new EventEmitter<JobNotice>();
  readonly envJobCreated = new EventEmitter<JobNotice>();
  readonly envJobCompleted = new EventEmitter<JobNotice>();
  readonly envAddonsAdded = new EventEmitter<JobNotice>();
  readonly envReviewSubmitted = new EventEmitter<JobNotice>();
  readonly envJobUnassigned = new EventEmitter<JobNotice>();
  readonly envJobAssigned = new EventEmitter<JobNotice>();
  /** The channel was cut and is open again: what was sent meanwhile is lost. */
  readonly envReopened = new EventEmitter<void>();

  /**
   * Still refers to a lost socket until the reopening replaces it; undefined once `close` has run.
   */
  mySocket?: WebSocket;
  isDestroySocket = false;
  /** The frame passed on last, until its second is over. */
  typePysh = '';
  private reopening?: Subscription;
  private leftAt = 0;

  constructor(
    private readonly envService: EnvironmentManagerService,
    private readonly sessionService: SessionService,
    private readonly appService: AppService,
    private readonly sockets: Sockets,
  ) {
    sessionService.envClearSession.subscribe(() => this.destroy());
    sessionService.envSessionWiped.subscribe(() => this.destroy());
    appService.envApplicationSuspendEvent.subscribe(() => (this.leftAt = Date.now()));
    appService.envApplicationResumeEvent.subscribe(() => {
      // After `destroy` there is no socket, so waking up doesn't open one.
      if (this.mySocket && Date.now() - this.leftAt > SHORT_SLEEP_MS) this.reopen();
    });
  }

  /** Opens the signed-in user's channel, in place of any that is open. */
  init(): void {
    // Comes before the sign-in check, so that a signed-out app is left without a channel; it also
    // cancels a pending reopening.
    this.close();
    this.isDestroySocket = false;
    const { token, currentUser } = this.sessionService;
    if (!token || !currentUser?.channelId) return;
    try {
      const socket = this.sockets.open(this.envService.env.wssUrl + currentUser.channelId);
      this.mySocket = socket;
      socket.addEventListener('message', ({ data }) => socket === this.mySocket && this.read(data));
      socket.addEventListener('close', () => {
        // A socket closed by `close` is no longer current by now, so just an unexpected loss
        // starts the timer. If the next socket is lost too, its own listener repeats this.
        if (socket === this.mySocket) this.reopening = timer(REOPEN_MS).subscribe(() => this.reopen());
      });
    } catch {
      console.warn('The push stream does not open.');
    }
  }

  /** Closes the channel for good: until the next `init`. */
  destroy(): void {
    this.isDestroySocket = true;
    this.close();
  }

  clearTypePysh(): void {
    timer(REPEAT_MS).subscribe(() => (this.typePysh = ''));
  }

  private reopen(): void {
    this.init();
    // Added here and not in `init`, so that a first opening doesn't announce lost news. A
    // WebSocket reports `open` asynchronously, so the listener is in time.
    this.mySocket?.addEventListener('open', () => this.envReopened.emit());
  }

  private close(): void {
    this.reopening?.unsubscribe();
    const socket = this.mySocket;
    // First, so that its last events find it gone.
    this.mySocket = undefined;
    socket?.close();
  }

  private read(text: string): void {
    if (this.appService.isNewAppVersion || !this.sessionService.token) return;
    const data = parseData(text);
    if (!data) return;
    // Ahead of the repeat check: two equal `jobUpdated` frames in a row emit this twice but
    // `envJobUpdated` once.
    if (JOB_FRAMES.includes(data['type'])) this.envJobEventChanged.emit();
    if (data['type'] === MESSAGES_SEEN) {
      this.envJobEventMessageSeen.emit(data);
      return;
    }
    // Two of these look alike, but tell of two changes.
    if (data['type'] === LOAD_CHANGED) return this.envPyloLoadUpdate.emit(data);
    const reaction = this.reactionTo(data);
    if (!reaction) return;
    // For `isPriceConfirmed` on job a this gives `["jobUpdated","a"]`. A frame without `jobUuid`
    // has null in that place.
    const key = JSON.stringify([reaction.kind, data['jobUuid']]);
    if (key === this.typePysh) return;
    this.typePysh = key;
    this.clearTypePysh();
    reaction.raise();
  }

  private reactionTo(data: Json): Reaction | undefined {
    const notice = data as JobNotice;
    const { sessionService: session, appService: app } = this;
    switch (data['type']) {
      case 16100:
        // The payload is part of the kind, so two different messages in quick succession both get
        // through.
        return { kind: ['messagePylo', data['payload']], raise: () => this.envPyloMessage.emit(data) };
      case 6100:
        return { kind: ['message', data['jobEvent']], raise: () => this.envJobEventMessage.emit(data) };
      case 6007:
        return { kind: 'JobUnassigned', raise: () => emitAll(notice, this.envJobUnassigned, session.envJobUnassigned) };
      case 6008:
        return { kind: 'JobAssigned', raise: () => emitAll(notice, this.envJobAssigned, session.envJobAssigned) };
      case 6010:
        return { kind: 'validationForSupportDone', raise: () => app.envOpenModerateInformation.emit() };
      case JOB_EVENT:
        return this.reactionToJobEvent(notice);
      default:
        return undefined;
    }
  }

  private reactionToJobEvent(notice: JobNotice): Reaction {
    const { appService: app } = this;
    const kind = notice['eventName'];
    switch (kind) {
      case 'addonsAdded':
        return { kind, raise: () => this.envAddonsAdded.emit(notice) };
      case 'driverAssigned':
        return { kind, raise: () => this.driverAssigned(notice) };
      case 'isPriceConfirmed':
      // One kind for both, so that a frame of each for the same job, back to back, counts as one.
      case 'jobUpdated':
        return { kind: 'jobUpdated', raise: () => this.envJobUpdated.emit(notice) };
      case 'jobCreated':
        return { kind, raise: () => this.envJobCreated.emit(notice) };
      case 'jobCompleted':
        return { kind, raise: () => this.envJobCompleted.emit(notice) };
      case 'reviewSubmitted':
        return { kind, raise: () => this.envReviewSubmitted.emit(notice) };
      case 'contactlessCloseJobRequest':
        return { kind, raise: () => app.envContactlessCloseJobRequest.emit(notice) };
      case 'contactlessCloseResponse':
        return { kind, raise: () => app.envContactlessCloseResponse.emit(notice) };
      default:
        // The name stays in the kind, so different unlisted events don't hide each other.
        return { kind, raise: () => this.envJobNewEvent.emit(notice) };
    }
  }

  private async driverAssigned(notice: JobNotice): Promise<void> {
    // Emitted at once, while `envJobNewEvent` follows after the await, when `read` has already
    // returned.
    this.sessionService.envDriverAssigned.emit(notice);
    if ((await this.sessionService.getTypeLogin()) === 'consumer') this.envJobNewEvent.emit(notice);
  }
}

function emitAll(notice: JobNotice, ...events: EventEmitter<JobNotice>[]): void {
  for (const event of events) event.emit(notice);
}

function parseData(text: string): Json | undefined {
  try {
    // The `?.` covers the text `null`, which is valid JSON; a broken text lands in the catch.
    const data = JSON.parse(text)?.data;
    return data && typeof data === 'object' ? data : undefined;
  } catch {
    return undefined;
  }
}
