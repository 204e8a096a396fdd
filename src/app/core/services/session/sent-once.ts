import { fateOf } from './http.service';

/** One request that must not be carried out twice: after a lost answer the next try first looks whether it has arrived. */
export class SentOnce {
  /** It has got no answer, and nobody has looked since. */
  isInDoubt = false;

  /** Resolves once the request is carried out, by this call or by one before it. */
  async send(request: () => Promise<unknown>, hasArrived: () => Promise<boolean>): Promise<void> {
    if (await this.clearDoubt(hasArrived)) return;
    try {
      await request();
    } catch (error) {
      // A refusal needs no look: nothing has happened.
      this.isInDoubt = ['failed', 'lost'].includes(fateOf(error));
      throw error;
    }
  }

  /** Only looks: true if a request without an answer was carried out after all. */
  async clearDoubt(hasArrived: () => Promise<boolean>): Promise<boolean> {
    const isDone = this.isInDoubt && (await hasArrived());
    this.isInDoubt = false;
    return isDone;
  }
}
