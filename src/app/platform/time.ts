import { firstValueFrom, timer } from 'rxjs';

export async function wait(ms: number): Promise<void> {
  await firstValueFrom(timer(ms));
}

/** Until the phone has nothing else to do. iPhones can't tell, and get a pause instead. */
export function idle(): Promise<unknown> {
  return typeof requestIdleCallback === 'function' ? new Promise((done) => requestIdleCallback(done)) : wait(50);
}

/** Until what stands in the document now is on the screen. */
export async function painted(): Promise<void> {
  await new Promise(requestAnimationFrame);
  await wait(0);
}
