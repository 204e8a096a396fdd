/*
 * Opens the PIN page and the signature page for a job whose driver stands at the drop-off, changes
 * what the faked back end answers for its timeline, and checks whether the page is still open. The
 * selected job and that answer are set apart from each other, so a test can let the job change
 * before or after the page opens.
 */
import { Job, type Json } from '@core/models';
import { JobService } from '@core/services/jobs/job.service';
import { WebSocketService } from '@core/services/live/web-socket.service';
import { openScreen } from '@testing/open-screen';
import { DriverJobTimelineWithPinComponent } from './driver-job-timeline-with-pin/driver-job-timeline-with-pin.component';
import { DriverJobTimelineWithSignComponent } from './driver-job-timeline-with-sign/driver-job-timeline-with-sign.component';

const atDoor = { uuid: 'j1', jobEvents: [{ id: 1, name: 'driverArrivedAtEndpoint' }] };
const completed = { uuid: 'j1', jobEvents: [...atDoor.jobEvents, { id: 2, name: 'jobCompleted' }] };
const canceled = { ...atDoor, status: { id: 6, name: 'canceled' } };

describe.each([
  ['PIN', DriverJobTimelineWithPinComponent],
  ['signature', DriverJobTimelineWithSignComponent],
])('the %s page', (_, page) => {
  const open = async (json: Json) => {
    const screen = await openScreen<unknown>(page, {
      role: 'driver',
      answers: { 'jobs/timeline/j1': { json } },
      // `closeWithJob` takes the uuid from the selected job while the page is constructed, so this
      // must be set beforehand. It is `atDoor` even if `json` tells something newer.
      before: ({ get }) => (get(JobService).selectTimelineJob = new Job(atDoor)),
    });
    await screen.settle();
    return screen;
  };

  it.each([
    ['completed', completed],
    ['canceled', canceled],
  ])('closes once its job is %s', async (_, json) => {
    const screen = await open(atDoor);
    screen.http.answers['jobs/timeline/j1'] = { json };
    const news = screen.get(WebSocketService).envJobCompleted;
    // The back end already answers with the closed job here, so the page stays only because news
    // of another uuid is ignored.
    news.emit({ jobUuid: 'other' });
    await screen.settle();
    expect(screen.isOpen()).toBe(true);
    news.emit({ jobUuid: 'j1' });
    await screen.settle();
    expect(screen.isOpen()).toBe(false);
  });

  it('stays when its job expires, so that the driver at the door can finish it', async () => {
    const screen = await open({ ...atDoor, status: { id: 7, name: 'expired' } });
    expect(screen.isOpen()).toBe(true);
  });

  it('closes at once if the job was closed while the page was on its way', async () => {
    // No news is emitted: the reading that `closeWithJob` starts by itself finds the job closed.
    expect((await open(completed)).isOpen()).toBe(false);
  });
});
