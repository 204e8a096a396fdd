/*
 * Runs the items screen of the pick-up against faked answers of the back end. The tests cover when
 * the screen leaves for the schedule, what becomes of decisions when the app ends, the job changes
 * or access is refused, and which items the driver may edit or drop. Most of them open the screen
 * with one state of the job, put another under 'jobs/timeline/abcdef12', and then emit an event
 * that makes the screen read it.
 */
import { Job, type Json } from '@core/models';
import { ChatService } from '@core/services/chats/chat.service';
import { ItemService } from '@core/services/jobs/item.service';
import { JobService } from '@core/services/jobs/job.service';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { MediaService } from '@core/services/media/media.service';
import { AppService } from '@core/services/ui/app.service';
import { toastTexts } from '@testing/fakes';
import { openScreen } from '@testing/open-screen';
import { UnsentWork } from '../unsent-work';
import { DriverArrivedAtStartpointPageComponent } from './driver-arrived-at-startpoint-page.component';
import { collect } from './entries';

const canceled = { status: { id: 6, name: 'canceled' } };

/**
 * Without a subtype no job is selected at all. `more` is spread last and so can add to the job or
 * override it, while `stored` is what the phone's storage holds from an earlier run.
 */
function open(subtype?: string, jobContentItems: Json[] = [], more: Json = {}, stored?: Record<string, string>) {
  const json = { uuid: 'abcdef12', subtype: { name: subtype }, jobContentItems, ...more };
  const job = subtype ? new Job(json) : undefined;
  return openScreen(DriverArrivedAtStartpointPageComponent, {
    role: 'driver',
    stored,
    before: ({ get }) => {
      // Every stored photo resolves to the same picture, so rows with a photo path need no real
      // download.
      vi.spyOn(get(MediaService), 'transportWeb').mockResolvedValue('data:stored');
      get(JobService).selectTimelineJob = job;
    },
  });
}

describe('the items screen at the pick-up', () => {
  it('leaves for the list without a job', async () => {
    expect((await open()).visited).toEqual(['driver_schedule_page']);
  });

  it('tells of a cancelled job and leaves it, when it opens, on news, and after a refused "Complete"', async () => {
    // Each case gets a screen of its own, since it ends with leaving. The cancelled answer is set
    // only after opening, so it takes a new reading to find it; in the first case `more` has
    // cancelled the opened job itself.
    const leaves = async (cancel: (screen: Awaited<ReturnType<typeof open>>) => unknown, more?: Json) => {
      const screen = await open('retail', [], more);
      screen.http.answers['jobs/timeline/abcdef12'] = { json: { uuid: 'abcdef12', ...canceled } };
      await cancel(screen);
      await screen.settle();
      expect(toastTexts().join()).toContain('Job Canceled');
      expect(screen.visited).toEqual(['driver_schedule_page']);
      await screen.close();
    };
    await leaves(() => {}, canceled);
    await leaves(({ get }) => get(WebSocketService).envJobNewEvent.emit({ jobUuid: 'abcdef12' }));
    await leaves((screen) => {
      // The refusal makes `onApproveItems` read the job again, and that reading brings the
      // cancellation.
      screen.http.answers['items-by-driver'] = { status: 409, json: { message: 'Too late.' } };
      return screen.tap('Complete');
    });
  });

  it('goes on where the app was ended, but not with what has changed or is unreadable', async () => {
    const items: Json[] = [
      { id: 1, name: 'Sofa' },
      { id: 2, name: 'Lamp' },
    ];
    // `takeReport` hands the id of the latest step to `UnsentWork` along with the uuid, so both
    // openings must share this event for the work to be found again.
    const step = { jobEvents: [{ id: 5, name: 'driverArrivedAtStartpoint' }] };
    const first = await open('retail', items, step);
    for (const entry of first.page.itemsList) collect(entry, { url: 'photo.jpeg', base64: 'data:picture' });
    // Nobody puts a phone away whose battery is empty.
    await first.settle(1000);
    const text = first.storage.get('unsentWork')!;
    // Only the paths of photos are stored, not the pictures themselves.
    expect(text).not.toContain('data:');
    await first.close();

    // The quantity is part of an item's mark. The lamp no longer matches what was stored and is
    // undecided again, while the sofa keeps its photo.
    items[1]['quantity'] = 2;
    const photosIn = async (unsentWork: string) => {
      const { page, close } = await open('retail', items, step, { unsentWork });
      const photos = page.itemsList.map((entry) => entry.isCollected && entry.item_image);
      await close();
      return photos;
    };
    expect(await photosIn(text)).toEqual(['photo.jpeg', false]);
    // The first text has lost its opening character and can't be parsed; the second can be, but
    // lacks the expected key. Both must lead to a fresh start instead of an error.
    for (const unreadable of [text.slice(1), text.replace('itemMarks', 'items')]) {
      expect(await photosIn(unreadable)).toEqual([false, false]);
    }
  });

  it('keeps the work of a job that is refused, since that may pass', async () => {
    const screen = await open('retail', [{ id: 1, name: 'Sofa' }]);
    const { report } = screen.page;
    screen.http.answers['jobs/timeline/abcdef12'] = { status: 403 };
    screen.get(WebSocketService).envJobNewEvent.emit({ jobUuid: 'abcdef12' });
    await screen.settle();
    expect(screen.visited).toEqual(['driver_schedule_page']);
    // The job has no events, so its work was kept under an undefined step. `toBe` wants the very
    // same report, which shows that this way out, unlike `goPrev`, has not forgotten it.
    expect(screen.get(UnsentWork).take('abcdef12', undefined!, (left) => left)).toBe(report);
  });

  it('leaves a job that was given to another driver while the app was away, and tells', async () => {
    const { get, http, settle, visited } = await open('retail', [], { driverUuid: 'me' });
    http.answers['jobs/timeline/abcdef12'] = { json: { uuid: 'abcdef12', driverUuid: 'another' } };
    // No news arrives in this test: coming back to the app is enough to have the job read again.
    get(AppService).envApplicationResumeEvent.emit();
    await settle();
    expect(toastTexts().join()).toContain('You are no longer assigned to this job.');
    expect(visited).toEqual(['driver_schedule_page']);
  });

  it('shows an item that support adds, and keeps what was decided', async () => {
    const items: Json[] = [{ id: 1, name: 'Sofa' }];
    const { get, http, page, settle, element } = await open('retail', items);
    collect(page.itemsList[0], { url: 'photo.jpeg', base64: null });
    http.answers['jobs/timeline/abcdef12'] = {
      json: { uuid: 'abcdef12', subtype: { name: 'retail' }, jobContentItems: [...items, { id: 2, name: 'Lamp' }] },
    };
    get(WebSocketService).envJobUpdated.emit({ jobUuid: 'abcdef12' });
    await settle();
    expect(element.textContent).toContain('Lamp');
    // The sofa reads the same as before and stays collected; the lamp joins undecided.
    expect(page.itemsList.map(({ isCollected }) => isCollected)).toEqual([true, false]);
  });

  it('lists bags and items without reference data, and does without a customer', async () => {
    const screen = await open('waste', [
      { id: 1, wasteBag: { id: 9 } },
      { id: 2, name: 'Table' },
    ]);
    expect(screen.element.querySelectorAll('article')).toHaveLength(2);
    // `bagType` finds nothing for bag type 9 as long as the reference data is missing, so the row
    // falls back to a placeholder picture.
    expect(screen.element.querySelector('.bag img')?.getAttribute('src')).toContain('ico_no_image');
    expect(screen.element.querySelector('.sheet')?.textContent?.trim()).toBe('Customer:');
    screen.element.querySelector<HTMLElement>('h-btn-chat button')!.click();
    await screen.settle();
    // With no customer to write to, the chat is opened with support.
    expect(screen.get(ChatService).params).toMatchObject({ receiverUserUuid: 'support', typeAppChat: 'driver' });
  });

  it("drops an added item when the editor says so, never one of the job's", async () => {
    const screen = await open('retail', [{ id: 1, name: 'Sofa' }]);
    const items = screen.get(ItemService);
    await screen.tap('View');
    items.envSaveItem.emit({ id: null, name: 'Mirror', quantity: 1, weight: 1, length: 1, width: 1, height: 1 });
    // Index 0 is the sofa with id 1, which the screen refuses to remove. Index 1 is the mirror,
    // whose id is null because the back end doesn't know it yet.
    items.envDeleteItem.emit(0);
    expect(screen.page.itemsList.map(({ name }) => name)).toEqual(['Sofa', 'Mirror']);
    items.envDeleteItem.emit(1);
    expect(screen.page.itemsList.map(({ name }) => name)).toEqual(['Sofa']);
  });

  it('opens no editor for a donation', async () => {
    const screen = await open('donation', [{ id: 1, name: 'Sofa' }]);
    await screen.tap('View');
    expect(screen.visited).toEqual([]);
  });
});
