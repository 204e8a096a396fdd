import { firstValueFrom, timer } from 'rxjs';

export async function wait(ms: number): Promise<void> {
  await firstValueFrom(timer(ms));
}
