import { fateOf, type Late, type LateRequest } from './http.service';

/** One request that must not be carried out twice: after a lost answer the next try first looks whether it has arrived. */
export class SentOnce {
  /** It has got no answer, and nobody knows yet whether it has arrived or still will. */
  isInDoubt = false;
  /** When it went out last. */
  sentAt = 0;
  /** Set by a request that was sent with `postOnce` and goes on after its time-out. */
  private open?: LateRequest;

  /** Resolves once the request is carried out, by this call or by one before it. */
  async send(request: (late: Late) => Promise<unknown>, hasArrived: () => Promise<boolean>): Promise<void> {
    if (await this.clearDoubt(hasArrived)) return;
    this.sentAt = Date.now();
    try {
      await request((open) => {
        this.open = open;
        // Its failure is no news: the next try asks for its end.
        open.answer.catch(() => {});
      });
    } catch (error) {
      // A refusal needs no look: nothing has happened.
      this.isInDoubt = ['failed', 'lost'].includes(fateOf(error));
      throw error;
    }
  }

  /** Only looks: true if a request without an answer was carried out after all. One that is still open is waited for. */
  async clearDoubt(hasArrived: () => Promise<boolean>): Promise<boolean> {
    const { isInDoubt, open } = this;
    const isDone = isInDoubt && ((await hasArrived()) || (!!open && ((await open.end()) || (await hasArrived()))));
    this.isInDoubt = false;
    this.open = undefined;
    return isDone;
  }
}

/** For requests that differ: only the same one is looked for or waited for. Another one goes out at once. */
export class SameSentOnce<T> {
  private last?: { text: string; once: SentOnce; made?: T };

  /** Resolves with what the request has made. `find` looks for that after a lost answer. */
  async send(
    about: unknown,
    request: (late: Late<T>) => Promise<T>,
    find: () => Promise<T | null | undefined>,
  ): Promise<T | undefined> {
    const text = JSON.stringify(about);
    if (this.last?.text !== text) this.last = { text, once: new SentOnce() };
    const { last } = this;
    const keep = (made: T) => (last.made = made);
    await last.once.send(
      (late) => request(({ answer, end }) => late({ answer: answer.then(keep), end })).then(keep),
      async () => {
        // Its late answer may have come while it was looked for in vain.
        const found = await find();
        return !!found && !!keep(found);
      },
    );
    return last.made;
  }

  forget(): void {
    this.last = undefined;
  }
}
