/*
 * Runs UnsentWork against fake storage and fake timers to see what it writes and when.
 */
import { ApplicationRef } from '@angular/core';
import { AuthToken } from '@core/models/auth-token';
import { SessionService } from '@core/services/session/session.service';
import { fakeCore } from '@testing/fakes';
import { UnsentWork } from './unsent-work';

it('stores each change once, and neither what is forgotten nor anything of an ended session', async () => {
  vi.useFakeTimers();
  const { get, storage } = fakeCore();
  const session = get(SessionService);
  session.startSession(new AuthToken({ token_type: 'Bearer', access_token: 'token', expires_in: 86400 }));
  const unsentWork = get(UnsentWork);
  const write = vi.spyOn(storage, 'set');
  const storedAfter = async (change: () => void) => {
    change();
    // Each tick renders, which triggers a look for changes, and a second of fake time outlasts the
    // pause between two looks. Three rounds show that unchanged work is not written again.
    for (let draws = 0; draws < 3; draws++) {
      get(ApplicationRef).tick();
      await vi.advanceTimersByTimeAsync(1000);
    }
    return storage.get('unsentWork');
  };

  const work = { decided: 0 };
  // `begin` returns the same `work` object each time, so raising `decided` in place changes what
  // is stored without another `take`.
  const begin = () => void unsentWork.take('job', 1, () => work, { outlivesApp: true });
  // Without `outlivesApp` the work stays in memory, so storage still has no entry.
  expect(await storedAfter(() => unsentWork.take('other', 1, () => ({ photo: 'large' })))).toBeNull();
  expect(await storedAfter(begin)).toContain('"decided":0');
  expect(await storedAfter(() => work.decided++)).toContain('"decided":1');
  // One write for the first `take` and one for the raised number, despite six draws.
  expect(write).toHaveBeenCalledTimes(2);
  expect(await storedAfter(() => unsentWork.forget('job'))).not.toContain('decided');
  // Puts work back first, so that ending the session has something to remove.
  await storedAfter(begin);
  expect(await storedAfter(() => session.removeSession())).toBeNull();
});
