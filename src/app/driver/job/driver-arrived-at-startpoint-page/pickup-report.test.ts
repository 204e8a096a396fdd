/*
 * Drives `PickupReport` against a small fake back end and checks that services, rows and event
 * take effect once, however often "Complete" is tried. `pickUp` holds the job as plain data that
 * the fake requests change, and each `visit` builds a report from a copy of it, as a reopened
 * screen would. A test spoils one request through `mishap`, sends again from the same report or
 * from a later visit, and then compares `done`, the list of what was carried out. The last two
 * tests pass job data directly and look at which decisions outlive a reload.
 */
import { Job, JobAddon, type Json } from '@core/models';
import type { Late } from '@core/services/session/http.service';
import { wait } from '@platform/time';
import { addedEntry, collect, reject } from './entries';
import { PickupReport, type PickupWork } from './pickup-report';

type Part = 'services' | 'rows' | 'event';
const assembly = new JobAddon({ id: 3, name: 'Assembly' });
const unpacking = new JobAddon({ id: 2, name: 'Unpacking' });
const photo = { url: 'photo', base64: null };

/** A back end that carries out what reaches it; `mishap` spoils the next request of one kind. */
function pickUp(jobAddons: Json[] = [], items: Json[] = [{ id: 1, name: 'Sofa' }]) {
  // `items` and `jobAddons` stay shared with this object, so what a request pushes shows in the
  // next read. The readers below clone it, because a report must keep the state from before its
  // requests to tell what is new.
  const json = { uuid: 'j1', jobContentItems: items, jobEvents: [] as Json[], paymentDetails: { jobAddons } };
  const done: string[] = [];
  const mishap: Partial<Record<Part, 'lost' | 'unanswered' | 'slow'>> = {};
  let id = 100;
  // A lost request leaves no trace, an unanswered one is carried out and fails, and a slow one is
  // carried out after 12 s and then fails. The mishap is deleted first, so the retry of the same
  // part succeeds.
  const take = async (part: Part, told: string, work: () => unknown, late?: Late) => {
    const fate = mishap[part];
    delete mishap[part];
    if (fate === 'slow') await wait(12000);
    if (fate !== 'lost') {
      done.push(told);
      work();
    }
    // As on a phone, where it goes on after its time-out.
    if (fate === 'unanswered') late?.({ answer: Promise.resolve(), end: async () => true });
    if (fate) return Promise.reject({ message: 'timeout' });
  };
  const nameOf = (addonId: number) => [assembly, unpacking].find((addon) => addon.id === addonId)!.name;
  const visit = (left?: PickupWork) =>
    new PickupReport(
      new Job(structuredClone(json)),
      { getJobDetail: async () => structuredClone(json) },
      {
        // New lines get ids from 101 up, which the job copy of the report doesn't know. That is
        // how `standsIn` recognises a service that arrived without an answer.
        addJobAddons: (lines) => {
          const names = lines.map(({ addonId }) => nameOf(addonId));
          return take('services', names.join(), () =>
            jobAddons.push(...names.map((name) => ({ id: ++id, name, afterPayment: true }))),
          );
        },
        confirmationJobItemsValues: (rows, _uuid, late) =>
          take(
            'rows',
            'rows',
            () => {
              for (const { itemId, ...row } of rows) {
                // A row without `itemId` is an added item. It takes the next id, and the lookup
                // below finds it by that same `id`, so sending such a row twice would leave two
                // items.
                if (!itemId) items.push({ id: ++id, quantity: null });
                Object.assign(
                  items.find((item) => item['id'] === (itemId ?? id))!,
                  row,
                );
              }
            },
            late,
          ),
      },
      (_uuid, name) => take('event', name, () => json.jobEvents.push({ id: ++id, name })).then(() => 'accepted'),
      left,
    );
  const report = visit();
  collect(report.entries[0], photo);
  // Ticks exactly these services anew on each call. Repeating `send(assembly)` is therefore a true
  // retry, and it is up to `unsentServices` to leave out what was accepted.
  const send = (...services: JobAddon[]) => {
    report.servicesArray = services;
    return report.send();
  };
  return { report, entries: report.entries, send, done, mishap, items, jobAddons, visit };
}

describe('PickupReport', () => {
  afterEach(() => void vi.useRealTimers());

  // Three parts, two fates and with or without an added item make 12 cases. The added item matters
  // because its rows are recognised by a new id, not by decision and photo.
  const cases = (['services', 'rows', 'event'] as const).flatMap((part) =>
    (['lost', 'unanswered'] as const).flatMap((fate) => [true, false].map((adds) => ({ part, fate, adds }))),
  );
  it.each(cases)('has everything done once after $part $fate (added item: $adds)', async ({ part, fate, adds }) => {
    const { report, entries, send, done, mishap } = pickUp();
    if (adds) entries.push(addedEntry({ id: null, quantity: 1, weight: 1, length: 1, width: 1, height: 1 }));
    mishap[part] = fate;
    // The first try has to fail, and the report has to remain in doubt, or the second try wouldn't
    // exercise the check for an arrival.
    await send(assembly).then(
      () => expect.unreachable(),
      () => expect(report.isInDoubt).toBe(true),
    );
    await send(assembly);
    expect(done).toEqual(['Assembly', 'rows', 'itemsConfirmationFromDriver']);
  });

  // `isKept` is false only where the rows had arrived before the next visit: the job then tells
  // changed items, so the old decisions no longer hold. A slow request hasn't arrived at that
  // moment, so its decisions stay.
  it.each([
    ['services', 'lost', true],
    ['services', 'unanswered', true],
    ['rows', 'lost', true],
    ['rows', 'unanswered', false],
    ['services', 'slow', true],
    ['rows', 'slow', true],
  ] as const)('goes on where the phone died after %s %s, and adds nothing twice', async (part, fate, isKept) => {
    vi.useFakeTimers();
    const { report, entries, send, mishap, items, jobAddons, visit } = pickUp();
    entries.push(addedEntry({ id: null, name: 'Mirror', quantity: 1, weight: 1, length: 1, width: 1, height: 1 }));
    // The photo differs from the Sofa's because an added entry has no id: the next visit drops it
    // if the job already shows an item with this picture.
    collect(entries[1], { url: 'mirror', base64: null });
    mishap[part] = fate;
    // The expectation is attached before the clock moves, so that the rejection has a handler when
    // it comes.
    const failure = expect(send(assembly)).rejects.toBeTruthy();
    await vi.advanceTimersByTimeAsync(0);

    // The round trip through JSON goes by `toJSON`, which also records `openSince` while a request
    // is in doubt.
    const next = visit(JSON.parse(JSON.stringify(report)));
    expect(next.entries.map(({ name, isCollected }) => [name, isCollected])).toEqual([
      ['Sofa', isKept],
      ['Mirror', isKept],
    ]);
    const sending = next.send();
    // The slow request lands at 12 s, while the new report waits up to 20 s before it reads the
    // job. It so finds the arrival instead of sending again.
    await vi.advanceTimersByTimeAsync(20000);
    await Promise.all([failure, sending]);
    expect([items.length, jobAddons.length]).toEqual([2, 1]);
  });

  it('tells the event once, too, and lets nobody wait who comes back later', async () => {
    vi.useFakeTimers();
    const { report, send, done, mishap, visit } = pickUp([], [{ id: 1, type: 'bag' }]);
    mishap.event = 'slow';
    void send().catch(() => {});
    // At 8 s the rows are through and the event is still under way. A visit from this state has 20
    // - 8 = 12 s left to wait, and the event lands 4 s into that.
    await vi.advanceTimersByTimeAsync(8000);
    const stored = JSON.stringify(report);

    const sending = visit(JSON.parse(stored)).send();
    await vi.advanceTimersByTimeAsync(12000);
    await sending;
    expect(done).toEqual(['rows', 'driverItemsCollected']);
    // At 20 s nothing remains of the waiting time (20 - 20 = 0), so the same stored state no
    // longer puts a new report in doubt.
    expect(visit(JSON.parse(stored)).isInDoubt).toBe(false);
  });

  it('tells the event also after rows whose answer came too late, in the run after an end of the app', async () => {
    vi.useFakeTimers();
    const { report, send, done, mishap, visit } = pickUp();
    mishap.rows = 'lost';
    await expect(send()).rejects.toBeTruthy();

    const next = visit(JSON.parse(JSON.stringify(report)));
    mishap.rows = 'unanswered';
    const failure = expect(next.send()).rejects.toBeTruthy();
    await vi.advanceTimersByTimeAsync(20000);
    await failure;
    // The wait for the earlier run is over by now, so this try needs no further step of the clock.
    // It finds the rows in the job and goes on to the event.
    await next.send();
    expect(done).toEqual(['rows', 'driverItemsCollected']);
  });

  it('is sent once, also when its page was cleared away meanwhile and the next one sends it, too', async () => {
    const { report, send, done } = pickUp();
    const first = send(assembly);
    expect(report.isInDoubt).toBe(true);
    // The second `send` joins the promise of the first, and `clearDoubt` waits for it before it
    // looks at the last request.
    await Promise.all([first, send(assembly), report.clearDoubt()]);
    await send(assembly);
    expect(done).toEqual(['Assembly', 'rows', 'itemsConfirmationFromDriver']);
    expect(report.isInDoubt).toBe(false);
  });

  it('asks the customer only when something waits for an answer', async () => {
    // The customer has already rejected this line, so it is not open and the event is the plain
    // one. In the second half a rejected item alone is enough to ask.
    const plain = pickUp([{ id: 5, name: 'Assembly', afterPayment: true, rejectedByConsumer: true }]);
    await plain.send();
    expect(plain.done).toEqual(['rows', 'driverItemsCollected']);

    const rejected = pickUp();
    reject(rejected.entries[0], 'Torn', photo);
    await rejected.send();
    expect(rejected.done).toEqual(['rows', 'itemsConfirmationFromDriver']);
  });

  // The job's own line puts Assembly among `sentServices`, so ticking it sends nothing. It is
  // still open, which is why the customer is asked even with nothing chosen.
  it.each([
    [[], ['rows', 'itemsConfirmationFromDriver']],
    [
      [unpacking, assembly],
      ['Unpacking', 'rows', 'itemsConfirmationFromDriver'],
    ],
  ])('counts the service of an earlier visit as sent', async (chosen, expected) => {
    const { send, done } = pickUp([{ id: 5, name: 'Assembly', afterPayment: true }]);
    await send(...chosen);
    expect(done).toEqual(expected);
  });

  it.each([
    [[], ['Unpacking', 'rows']],
    [[assembly], ['Unpacking,Assembly', 'rows']],
  ])('sends a rejected service again only if it is ticked anew', async (anew, expected) => {
    const { report, send, done, mishap, jobAddons, visit } = pickUp();
    mishap.rows = 'lost';
    await expect(send(assembly)).rejects.toBeTruthy();
    await report.clearDoubt();
    jobAddons[0]['rejectedByConsumer'] = true;
    report.servicesArray = [assembly, unpacking];

    const next = visit(report);
    // Assembly was accepted in the first report, so it isn't among the unsent services that are
    // handed over. Since the rejection it isn't in `sentServices` either, so pushing it again does
    // send it.
    expect(next.servicesArray).toEqual([unpacking]);
    next.servicesArray.push(...anew);
    await next.send();
    expect(done).toEqual(['Assembly', ...expected, 'itemsConfirmationFromDriver']);
  });

  it('keeps what an earlier visit has left, but for items that were changed since', () => {
    const { report, entries } = pickUp();
    entries.push(addedEntry({ id: null, name: 'Mirror', quantity: 1, weight: 1, length: 1, width: 1, height: 1 }));
    const visit = (left: PickupReport, quantity?: number) =>
      new PickupReport(
        new Job({
          uuid: 'j1',
          jobContentItems: [
            { id: 2, name: 'Lamp' },
            { id: 1, name: 'Sofa', quantity },
          ],
        }),
        { getJobDetail: vi.fn() },
        { addJobAddons: vi.fn(), confirmationJobItemsValues: vi.fn() },
        vi.fn(),
        left,
      );
    const seen = ({ entries }: PickupReport) =>
      entries.map(({ name, quantity, isCollected }) => [name, quantity, isCollected]);
    // Two visits in a row show that the Mirror is handed on each time although the job never tells
    // it. Items of the job come first, in its order, and added ones follow.
    const again = visit(visit(report));
    expect(seen(again)).toEqual([
      ['Lamp', 1, false],
      ['Sofa', 1, true],
      ['Mirror', 1, false],
    ]);
    // Quantity 2 changes the mark of the Sofa, so its decision is dropped and the job's values are
    // taken.
    expect(seen(visit(again, 2))).toEqual([
      ['Lamp', 1, false],
      ['Sofa', 2, false],
      ['Mirror', 1, false],
    ]);
  });

  it('keeps a decision when a reload only tells the same item in another form', () => {
    const visit = (item: Json, left?: PickupReport) =>
      new PickupReport(
        new Job({ uuid: 'j1', jobContentItems: [{ id: 1, name: 'Bricks', ...item }] }),
        { getJobDetail: vi.fn() },
        { addJobAddons: vi.fn(), confirmationJobItemsValues: vi.fn() },
        vi.fn(),
        left,
      );
    // Both forms must lead to the same mark: '20.00' and 20, type 2 and an object with id 2, 1 and
    // true, and the waste materials 1 and 3 in either order.
    const first = visit({ weight: '20.00', packageType: 2, isFragile: 1, wasteMaterials: [{ id: 1 }, { id: 3 }] });
    collect(first.entries[0], photo);
    const packageType = { id: 2, name: 'Box' };
    const again = visit({ weight: 20, packageType, isFragile: true, wasteMaterials: [3, 1] }, first);
    expect(again.entries[0].isCollected).toBe(true);
  });
});
