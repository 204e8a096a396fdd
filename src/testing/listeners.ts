import { DestroyRef, EnvironmentInjector, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Observable, Subject, Subscription } from 'rxjs';

type Listening = Parameters<EventTarget['addEventListener']>;

/**
 * Notes who begins to listen to a service, the window or the document while `isCounted` says so. What a service
 * subscribes to when it is made is meant to stay.
 */
export function watchListeners(isCounted: () => boolean) {
  const root = TestBed.inject(EnvironmentInjector);
  const counts = () => isCounted() && !isMakingService(root);
  const subscriptions: [unknown, Subscription][] = [];
  let listeners: [EventTarget, ...Listening][] = [];

  const { subscribe } = Observable.prototype;
  const spies: { mockRestore(): void }[] = [
    vi.spyOn(Observable.prototype, 'subscribe').mockImplementation(function (this: Observable<unknown>, ...given) {
      const subscription = subscribe.apply(this, given);
      if (this instanceof Subject && counts()) subscriptions.push([this, subscription]);
      return subscription;
    }),
  ];
  for (const target of [window, document] as EventTarget[]) {
    const [add, remove] = [target.addEventListener.bind(target), target.removeEventListener.bind(target)];
    spies.push(
      vi.spyOn(target, 'addEventListener').mockImplementation((...given) => {
        if (counts()) listeners.push([target, ...given]);
        add(...given);
      }),
      vi.spyOn(target, 'removeEventListener').mockImplementation((...given) => {
        listeners = listeners.filter(([on, type, call]) => on !== target || type !== given[0] || call !== given[1]);
        remove(...given);
      }),
    );
  }

  return {
    /** The names of the events that are still listened to. */
    left(): string[] {
      const names = eventNames(root);
      return [
        ...subscriptions.flatMap(([event, { closed }]) => (closed ? [] : (names.get(event) ?? []))),
        ...listeners.flatMap(([, type, , options]) =>
          typeof options === 'object' && options.signal?.aborted ? [] : type,
        ),
      ];
    },
    stop: () => spies.forEach((spy) => spy.mockRestore()),
  };
}

function isMakingService(root: EnvironmentInjector): boolean {
  try {
    return (inject(DestroyRef) as unknown) === root;
  } catch {
    return false;
  }
}

/** Angular has no public way to list the services that it has made. */
function eventNames(root: EnvironmentInjector): Map<unknown, string> {
  const { records } = root as unknown as { records: Map<unknown, { value: unknown } | null> };
  const members = [...records.values()].flatMap((record) => Object.entries(record?.value ?? {}));
  return new Map(members.filter(([, member]) => member instanceof Subject).map(([name, event]) => [event, name]));
}
