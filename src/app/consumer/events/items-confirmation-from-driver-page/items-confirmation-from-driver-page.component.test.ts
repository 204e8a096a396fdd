/*
 * Checks how items are grouped and sizes written, and then how the page behaves around a
 * confirmation. The first two are plain calls over tables of cases. The page tests put a job into
 * `JobService` before the page opens, and hold back the answer to the confirmation so that other
 * things can happen first.
 */
import { TestBed } from '@angular/core/testing';
import { Job, type Json } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { openScreen } from '@testing/open-screen';
import { groupItems, sizeText } from './item-groups';
import { ItemsConfirmationFromDriverPageComponent } from './items-confirmation-from-driver-page.component';

/**
 * Items 7 and 9 are collected, 8 is not. The first event alone carries the list, and the names in
 * `later` follow with empty payloads: `['message']` gives the events 1 and 2.
 */
function jobWith(changedItems: number[], later: string[] = [], more: Json = {}): Job {
  const names = ['itemsConfirmationFromDriver', ...later];
  return new Job({
    uuid: 'j1',
    jobContentItems: [{ id: 7, isCollected: true }, { id: 8 }, { id: 9, isCollected: true }],
    jobEvents: names.map((name, id) => ({ id: id + 1, name, payload: id ? {} : { changedItems } })),
    ...more,
  });
}

describe('items confirmation', () => {
  // With 7 and 8 listed, 7 is collected, 8 rejected, and 9 added because the list lacks it. An
  // empty list still counts as a question, so all three are added. The three events of the second
  // case leave the question open; `driverItemsCollected` ends it and empties the groups.
  it.each([
    [[7, 8], [], [[7], [8], [9]]],
    [
      [7, 8],
      ['message', 'jobEdited', 'addonsAdded'],
      [[7], [8], [9]],
    ],
    [[], [], [[], [], [7, 8, 9]]],
    [[7, 8], ['driverItemsCollected'], [[], [], []]],
  ])('groups by the list %j when %j came after it', (listed, later, ids) => {
    const { collected, rejected, added } = groupItems(jobWith(listed, later));
    expect([collected, rejected, added].map((items) => items.map(({ id }) => id))).toEqual(ids);
  });

  // 30.1 gives 2 feet and a remainder that is rounded to 6.1. 36 leaves no remainder, so the
  // inches are dropped, while null counts as 0 and keeps both parts.
  it.each([
    [null, `0' 0"`],
    [1, '1 inch'],
    [1.5, '1.5 inches'],
    [12, '1 foot'],
    [30.1, `2' 6.1"`],
    [36, '3 feet'],
  ])('writes a size of %s as %s', (size, text) => expect(sizeText(size)).toBe(text));

  // Only a service neither paid nor rejected leads on to the payment page. In the other two cases
  // the page just closes.
  it.each([
    [{}, ['consumer-addons-paid']],
    [{ isPaid: true }, []],
    [{ rejectedByConsumer: true }, []],
  ])('goes on from a service %j to %j, once it is in view again', async (line, visited) => {
    const job = jobWith([7, 8], [], { paymentDetails: { jobAddons: [line] } });
    const screen = await openScreen(ItemsConfirmationFromDriverPageComponent, {
      before: () => (TestBed.inject(JobService).selectWiteItemsJob = job),
    });
    let accept!: (answer: unknown) => void;
    // The promise runs its callback at once, so `accept` is set before the tap and the test
    // decides when the confirmation is answered.
    vi.spyOn(TestBed.inject(JobService), 'approveItems').mockReturnValue(new Promise((resolve) => (accept = resolve)));
    await screen.tap('Confirm');
    await screen.cover();
    // Emptied after the covering, so that only moves made after the answer are counted.
    screen.visited.length = 0;
    accept({});
    await screen.settle();
    // The answer has come, but a covered page must not navigate yet.
    expect(screen.visited).toEqual([]);
    await screen.uncover();
    await screen.settle();
    expect(screen.visited).toEqual(visited);
    expect(screen.isOpen()).toBe(false);
  });

  it('goes on by the answer to its confirmation, also when the news of that comes first', async () => {
    const more = { paymentDetails: { jobAddons: [{ jobAddonId: 1 }] } };
    let accept!: (answer: object) => void;
    const { get, http, isOpen, settle, tap, visited } = await openScreen(ItemsConfirmationFromDriverPageComponent, {
      before: () => (TestBed.inject(JobService).selectWiteItemsJob = jobWith([7, 8], [], more)),
      answers: {
        'timeline/j1': { json: jobWith([7, 8], [], more) },
        'type=itemsConfirmedFromConsumer': () => new Promise((resolve) => (accept = resolve)),
      },
    });
    await tap('Confirm');
    // From here on a new reading of the job already holds the consumer's confirmation, while the
    // request for it is still unanswered.
    http.answers['timeline/j1'] = { json: jobWith([7, 8], ['itemsConfirmedFromConsumer'], more) };
    get(WebSocketService).envJobNewEvent.emit({ jobUuid: 'j1' });
    await settle();
    // The news alone must neither close the page nor lead on; the answer below does that.
    expect([isOpen(), visited]).toEqual([true, []]);
    accept({});
    await settle();
    expect(visited).toEqual(['consumer-addons-paid']);
  });

  it('keeps its rows, and a finger on them, when news brings a new reading', async () => {
    const job = jobWith([7, 8]);
    const answers = { 'timeline/j1': { json: job } };
    const { element, get, http, settle } = await openScreen(ItemsConfirmationFromDriverPageComponent, {
      before: () => (TestBed.inject(JobService).selectWiteItemsJob = job),
      answers,
    });
    const rows = () => [...element.querySelectorAll('.item')];
    const before = rows();
    get(WebSocketService).envJobUpdated.emit({ jobUuid: 'j1' });
    await settle();
    // One reading on opening and one after the news, which proves that the rows were compared
    // across a real reload.
    expect([http.to('timeline/j1').length, before.length]).toEqual([2, 3]);
    // Compares the elements themselves, not their text: a row built anew would look the same but
    // lose a press in progress.
    expect(rows().every((row, place) => row === before[place])).toBe(true);
  });
});
