import { afterEveryRender, Injectable } from '@angular/core';
import { filter, merge, Subject, throttle } from 'rxjs';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { SessionService } from '@core/services/session/session.service';
import { AppService } from '@core/services/ui/app.service';
import { SecureStorage } from '@platform/storage';
import { wait } from '@platform/time';

interface Kept {
  stepId: number;
  work: unknown;
  outlivesApp?: boolean;
}

const KEY = 'unsentWork';
/** Jobs that were given away leave theirs behind, and each start of the app reads the whole storage. */
const MOST_STORED = 10;
/** Between two looks for changes: a signature is long, and a page is drawn with every letter that is typed. */
const PAUSE_MS = 100;

/**
 * What the driver has done at a step and not yet sent: photos, decisions, proofs. A tapped notice clears pages away, and
 * their work must not go with them. It stays until the step is sent, the driver goes back, or the job or session ends.
 */
@Injectable({ providedIn: 'root' })
export class UnsentWork {
  private readonly kept: Map<string, Kept>;

  constructor(
    socket: WebSocketService,
    private readonly session: SessionService,
    app: AppService,
    private readonly storage: SecureStorage,
  ) {
    this.kept = readStored(storage.get(KEY));
    merge(
      socket.envJobCompleted,
      socket.envJobNewEvent.pipe(filter(({ eventName }) => eventName === 'jobCanceled')),
    ).subscribe(({ jobUuid }) => this.forget(jobUuid));
    session.envSessionWiped.subscribe(() => this.kept.clear());
    app.envApplicationSuspendEvent.subscribe(() => this.store());
    // An empty battery tells nobody. What changes while the keystore still writes is written together.
    const drawn = new Subject<void>();
    afterEveryRender(() => drawn.next());
    drawn.pipe(throttle(() => Promise.all([this.store(), wait(PAUSE_MS)]), { trailing: true })).subscribe();
  }

  /**
   * Keeps what `begin` makes, which gets what an earlier page has left of the same step. With `outlivesApp` that may be
   * a page of an earlier run of the app: the work is then what its JSON says, which has to be small.
   */
  take<T extends Left, Left = T>(
    jobUuid: string,
    stepId: number,
    begin: (left?: Left) => T,
    { outlivesApp = false } = {},
  ): T {
    let work: T;
    try {
      work = begin(this.find<Left>(jobUuid, stepId));
    } catch {
      // An earlier version of the app may have stored it in another form.
      work = begin();
    }
    this.kept.set(jobUuid, { stepId, work, outlivesApp });
    return work;
  }

  /** What an earlier page has left of this step. */
  find<Left>(jobUuid: string, stepId: number): Left | undefined {
    const left = this.kept.get(jobUuid);
    return left?.stepId === stepId ? (left.work as Left) : undefined;
  }

  forget(jobUuid: string): void {
    this.kept.delete(jobUuid);
  }

  /** Writes what has changed. A session that has ended leaves nothing to the next user. */
  private async store(): Promise<void> {
    if (!this.session.token) return;
    const lasting = [...this.kept].filter(([, { outlivesApp }]) => outlivesApp);
    const text = JSON.stringify(lasting.slice(-MOST_STORED));
    if (text !== (this.storage.get(KEY) ?? '[]')) await this.storage.set(KEY, text);
  }
}

/** What can't be read counts as nothing. */
function readStored(text: string | null): Map<string, Kept> {
  try {
    return new Map(JSON.parse(text ?? '[]'));
  } catch {
    return new Map();
  }
}
