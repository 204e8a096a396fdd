import { firstValueFrom, timer } from 'rxjs';

export async function wait(ms: number): Promise<void> {
  await firstValueFrom(timer(ms));
}

/** Milliseconds until something that has failed so often is tried again: 2 s at first, then ever longer. */
export function retryDelay(failures: number, longest = 30_000): number {
  return Math.min(2000 * 2 ** failures, longest);
}

/** Until the phone has nothing else to do, or for `timeout` at most. iPhones can't tell, and get a pause instead. */
export function idle(timeout?: number): Promise<unknown> {
  if (typeof requestIdleCallback !== 'function') return wait(50);
  return new Promise((done) => requestIdleCallback(done, { timeout }));
}

/** Until what stands in the document now is on the screen. */
export async function painted(): Promise<void> {
  await new Promise(requestAnimationFrame);
  await wait(0);
}

/** For what may follow a page's first picture. The frame between leaves room for what has waited, such as a tap. */
export async function afterPaint(): Promise<void> {
  await painted();
  await painted();
}
