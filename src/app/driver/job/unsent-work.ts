import { Injectable } from '@angular/core';
import { filter, merge } from 'rxjs';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { SessionService } from '@core/services/session/session.service';

/**
 * What the driver has done at a step and not yet sent: photos, decisions, proofs. A tapped notice clears pages away, and
 * their work must not go with them. It stays until the step is sent, the driver goes back, or the job or session ends.
 */
@Injectable({ providedIn: 'root' })
export class UnsentWork {
  private readonly kept = new Map<string, { stepId: number; work: unknown }>();

  constructor(socket: WebSocketService, session: SessionService) {
    merge(
      socket.envJobCompleted,
      socket.envJobNewEvent.pipe(filter(({ eventName }) => eventName === 'jobCanceled')),
    ).subscribe(({ jobUuid }) => this.forget(jobUuid));
    session.envSessionWiped.subscribe(() => this.kept.clear());
  }

  /** Keeps what `begin` makes, which gets what an earlier page has left of the same step. */
  take<T>(jobUuid: string, stepId: number, begin: (left?: T) => T): T {
    const left = this.kept.get(jobUuid);
    const work = begin(left && left.stepId === stepId ? (left.work as T) : undefined);
    this.kept.set(jobUuid, { stepId, work });
    return work;
  }

  forget(jobUuid: string): void {
    this.kept.delete(jobUuid);
  }
}
