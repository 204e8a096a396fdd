/*
 * Checks that `RouteNews` marks records as old when live news arrives, and clears the mark only
 * after a reading that no further news has overtaken. Two tests open the Deliveries page on loads
 * put into `JobService` beforehand, with prepared answers from the back end. The other drives the
 * service alone.
 */
import { RouteLoad } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { AppService } from '@core/services/ui/app.service';
import { fakeCore } from '@testing/fakes';
import { openScreen } from '@testing/open-screen';
import { DriverScheduleWayPointsPageComponent } from './driver-schedule-way-points-page/driver-schedule-way-points-page.component';
import { RouteNews } from './route-news';

const load = (statusId: number, ...names: string[]) => ({
  id: 4,
  statusId,
  way_points: names.map((id) => ({ id, orderId: 1, statusId: 1, quillet_order: { pro_user: { firstName: id } } })),
});

describe('news of a route from before "Deliveries" opened', () => {
  it.each([
    [true, 1],
    [false, 0],
  ])('is fetched only if there was any (%s)', async (hasNews, requests) => {
    const { http, element, settle, get } = await openScreen(DriverScheduleWayPointsPageComponent, {
      params: { key: '0' },
      query: { type: 'wpsList' },
      answers: { 'loads/4': { json: { data: load(3, 'Omar') } } },
      before: ({ get }) => {
        get(JobService).pylo_loads = [RouteLoad.of(load(3, 'Lucy', 'Omar'))];
        // Created before the news is sent: its constructor subscribes, and an emitter doesn't
        // repeat what it sent earlier. The loads come first, since news marks the ids held at that
        // moment.
        get(RouteNews);
        if (hasNews) get(WebSocketService).envPyloLoadUpdate.emit({});
      },
    });
    await settle(10);
    expect(http.to('loads/4')).toHaveLength(requests);
    // The held record names Lucy and Omar, the answer only Omar, so Lucy stays on screen exactly
    // when nothing was fetched.
    expect(element.textContent.includes('Lucy')).toBe(!hasNews);
    expect(get(RouteNews).isOld(4)).toBe(false);
  });

  it('makes for another reading when it comes during one', async () => {
    const { get } = fakeCore();
    const news = get(RouteNews);
    const tell = async () => get(WebSocketService).envPyloLoadUpdate.emit({});
    await tell();
    // `tell` runs as the request itself and replaces the marker that `fetch` remembered, so the
    // mark stays. The second `fetch` finds the same marker before and after, and deletes it.
    await news.fetch('list', tell);
    expect(news.isOld('list')).toBe(true);
    await news.fetch('list', async () => {});
    expect(news.isOld('list')).toBe(false);
  });

  // The load is held with status 1 while the back end answers 10; the tap must open no page and
  // leave the list empty.
  it('keeps the driver from the stock of a load that was closed without a word', async () => {
    const { element, settle, get, visited } = await openScreen(DriverScheduleWayPointsPageComponent, {
      params: { key: '-1' },
      query: { type: 'loadsList' },
      answers: { 'loads/4': { json: { data: load(10, 'Omar') } }, loads: { json: { data: [load(10)] } } },
      before: ({ get }) => (get(JobService).pylo_loads = [RouteLoad.of(load(1))]),
    });
    vi.spyOn(get(AppService), 'getLocation').mockResolvedValue({ latitude: 33, longitude: -112 } as never);
    element.querySelector<HTMLElement>('button.row')!.click();
    await settle(10);
    expect([visited, get(JobService).pylo_loads]).toEqual([[], []]);
  });
});
