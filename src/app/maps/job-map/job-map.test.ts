/*
 * Tests the job maps and the picking of an address through a small host page, with the phone's
 * location, the directions and the hand-off to Waze replaced by fakes. open() stores a test's
 * choices in `shown`, opens MapPage on them and returns the screen with shortcuts for pins, truck
 * and turn. The tests then let time pass with settle() or drive(), or send the events that the
 * services would, and read what the map was told. Since `shown` is shared with the open page,
 * changing its fields acts like a host that hands over new inputs.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { Job, JobEvent } from '@core/models';
import { GoogleGeocodeService, RouteSummary } from '@core/services/places/google-geocode.service';
import { JobService } from '@core/services/jobs/job.service';
import { SessionService } from '@core/services/session/session.service';
import { AppService } from '@core/services/ui/app.service';
import { Device } from '@platform/device';
import { Links } from '@platform/links';
import { blankPosition, GeoLocation } from '@platform/location';
import type { MapPoint } from '@platform/map-view/map-engine';
import { wait } from '@platform/time';
import { toastTexts } from '@testing/fakes';
import { openScreen } from '@testing/open-screen';
import { FullScreenMapComponent } from '../full-screen-map/full-screen-map.component';
import { HPointsRoutesMapV2Component } from '../h-points-routes-map-v2/h-points-routes-map-v2.component';
import { HPointsRoutesMapComponent } from '../h-points-routes-map/h-points-routes-map.component';
import type { MapMode } from './map-plan';

const pickUp = { latitude: 33.5, longitude: -112.1 };
const dropOff = { latitude: 33.6, longitude: -112.2 };
/**
 * A point so many metres north of where the fake phone starts: 50 metres add about 0.00045 degrees
 * of latitude.
 */
const north = (metres: number) => ({ latitude: 33.4 + metres / 111_195, longitude: -112 });
/**
 * Serves both to fake the answer about the driver's position and to count the requests for it.
 */
const POLL = 'driver-live-location';

interface Shown {
  map: 'job' | 'driving' | 'picking' | 'demo';
  mode: MapMode;
  job: Job;
  event?: JobEvent;
  position?: MapPoint;
}

/**
 * Has to be set before the page is opened, as MapPage reads it while it is constructed.
 */
let shown: Shown;

@Component({
  selector: 'map-page',
  template: `
    @if (shown.map === 'job') {
      <h-points-routes-map
        [typeData]="shown.mode"
        [jobData]="shown.job"
        [jobEvent]="shown.event"
        [isSetDriverMarker]="true"
      />
    } @else if (shown.map === 'driving') {
      <h-points-routes-map-v2
        [typeData]="shown.mode"
        [jobData]="shown.job"
        [jobEvent]="shown.event"
        [isShowEditBtns]="false"
        typeTapFullScreanBtn="fullScreen"
      />
    } @else if (shown.map === 'demo') {
      <h-points-routes-map [isDemo]="true" [isFullHeight]="true" />
    }
    @if (app.isFullScreanMap && shown.map !== 'demo') {
      <full-screen-map>
        @if (shown.map === 'picking') {
          <h-points-routes-map-v2 [positionMap]="shown.position" />
        } @else {
          <h-points-routes-map-v2 [typeData]="shown.mode" [jobData]="shown.job" [jobEvent]="shown.event" />
        }
      </full-screen-map>
    }
    <p>{{ app.steps?.length }}</p>
  `,
  imports: [FullScreenMapComponent, HPointsRoutesMapComponent, HPointsRoutesMapV2Component],
  changeDetection: ChangeDetectionStrategy.Eager,
})
class MapPage {
  /**
   * The very object that open() made. A test reaches the open page by changing its fields; giving
   * the variable a new object would not.
   */
  readonly shown = shown;

  constructor(readonly app: AppService) {}
}

function route(instruction: string): RouteSummary {
  const time = { text: '5 mins', value: 300 };
  return {
    // One step to the north-east.
    encodedPolylinePoints: '??AA',
    northEastBounds: null,
    southWestBounds: null,
    steps: [{ html_instructions: instruction }],
    distance: time,
    duration: time,
    durationInTraffic: time,
  };
}

function job(more = {}): Job {
  return new Job({ uuid: 'j1', driverUuid: 'd1', startpointAddress: pickUp, endpointAddress: dropOff, ...more });
}

async function open(
  map: Shown['map'],
  mode: MapMode,
  name?: string,
  more: Partial<Shown> & { isOn?: boolean; isIos?: boolean } = {},
) {
  // `more` is spread last, so that a test can replace the default job, as the one without a
  // drop-off does.
  shown = { map, mode, job: job(), event: name ? new JobEvent({ name }) : undefined, ...more };
  const phone = {
    isOn: more.isOn ?? true,
    // Reads the flag at each call, so a test can switch location on while the map is running.
    isEnabled: async () => phone.isOn,
    authorize: vi.fn(async () => {}),
    turnOn: async () => {},
    current: vi.fn(async () => north(0)),
  };
  const directions = vi.fn<GoogleGeocodeService['hitDirectionsAPI']>(async () => route('first'));
  // False stands for a phone without Waze, which the test of the toast relies on.
  const navigate = vi.fn(async () => false);
  const screen = await openScreen(MapPage, {
    answers: { [POLL]: { json: { data: { driverLiveLocationLatlng: '33.4,-112' } } } },
    providers: [
      { provide: GeoLocation, useValue: phone },
      { provide: Links, useValue: { navigate } },
    ],
    // The truck's picture is chosen in a field initialiser of the map, so the device must be set
    // before the page is built.
    before: ({ get }) => {
      get(GoogleGeocodeService).hitDirectionsAPI = directions;
      Object.assign(get(Device), { isIos: !!more.isIos });
    },
  });
  await screen.settle();
  const app = screen.get(AppService);
  // The last map that isn't destroyed: after enlarge() the full copy, and once that has closed the
  // small one again.
  const seen = () => screen.maps.filter((one) => !one.isDestroyed).at(-1)!;
  return {
    ...screen,
    app,
    phone,
    directions,
    navigate,
    seen,
    // The titles in one string, in the order of the map's own list: "AD" is the pick-up and the
    // driver.
    pins: () =>
      seen()
        .pins.map(({ title }) => title)
        .join(''),
    truck: () => seen().pins.find(({ title }) => title === 'D')?.at,
    turn: () => app.steps?.[0].html_instructions,
    // The position holds for all later readings too. The 3000 ms are the driving map's wait
    // between two of them, so one call brings one new reading.
    async drive(metres: number) {
      phone.current.mockResolvedValue(north(metres));
      await screen.settle(3000);
    },
    async enlarge() {
      // Sends the event without a value, just as the job map's own button does.
      app.envFullScreanMap.emit();
      await screen.settle();
      await screen.settle();
    },
  };
}

describe('the job maps', () => {
  // Each row gives the map, mode and event, then the expected pins, centre, zoom and last point of
  // the line. Without a last point no route is expected.
  it.each<[Shown['map'], MapMode, string | undefined, string, MapPoint, number, MapPoint | undefined]>([
    ['job', 'consumer', undefined, 'AB', pickUp, 15, dropOff],
    ['job', 'consumer', 'driverInTransit', 'ABD', north(0), 15, dropOff],
    ['job', 'consumer', 'driverArrivedAtEndpoint', 'F', dropOff, 15, undefined],
    ['job', 'driver', 'driverItemsCollected', 'ABD', north(0), 12, dropOff],
    ['driving', 'driver', 'driverStartedJob', 'AD', north(0), 15, pickUp],
    ['driving', 'driver', 'driverInTransit', 'BD', north(0), 15, dropOff],
    ['driving', 'driver', 'jobCompleted', '', dropOff, 15, undefined],
  ])('sets the %s map up for a %s at %s', async (map, mode, event, pins, centre, zoom, end) => {
    const screen = await open(map, mode, event);
    expect(screen.pins()).toBe(pins);
    expect(screen.seen().camera).toMatchObject({ centre, zoom });
    expect(screen.seen().line.at(-1)).toEqual(end);
    // Where no end is expected both sides are undefined, so the row also proves that no directions
    // were asked for.
    expect(screen.directions.mock.lastCall?.[2]).toBe(end && (map === 'job' ? 'pessimistic' : 'optimistic'));
  });

  it('shows what there is of a job without drop-off and driver, and asks for nothing', async () => {
    const screen = await open('job', 'consumer', 'jobPosted', {
      job: job({ endpointAddress: null, driverUuid: null }),
    });
    // Time enough for several polls, if there were any: where there is a driver, one comes within
    // 6000 ms.
    await screen.settle(20000);
    expect([screen.pins(), screen.seen().camera?.centre]).toEqual(['A', pickUp]);
    expect([screen.directions.mock.calls, screen.http.to(POLL)]).toEqual([[], []]);
  });

  it.each([
    ['job', false, 'driverPoint'],
    ['job', true, 'driverPointIos'],
    ['driving', false, 'driverPointV2'],
    ['driving', true, 'driverPointV2ios'],
  ] as const)('gives the %s map its truck (iOS: %s)', async (map, isIos, picture) => {
    const screen = await open(map, 'driver', 'driverInTransit', { isIos });
    expect(screen.seen().pins.at(-1)?.image).toBe(`assets/img/map/${picture}.png`);
  });

  it('shows the demo town on a map that fills its page, whose full screen the back key ends', async () => {
    const screen = await open('demo', 'consumer');
    expect(screen.seen().camera).toMatchObject({ centre: { latitude: 21.3097765, longitude: -157.8573749 }, zoom: 12 });
    // This map fills its page, so a tap on it must change nothing, while the button below still
    // enlarges it.
    screen.element.querySelector<HTMLElement>('map-view')!.click();
    expect(screen.app.isFullScreanMap).toBe(false);
    await screen.tap('Full screen');
    expect(screen.app.isFullScreanMap).toBe(true);
    await screen.pressBack();
    expect([screen.app.isFullScreanMap, screen.app.isModalShowed, screen.isOpen()]).toEqual([false, false, true]);
  });

  it('polls on after every outcome, but only while it is seen', async () => {
    const screen = await open('job', 'consumer', 'driverInTransit');
    for (const answer of [{ status: 500 }, new Error('tunnel'), { json: { data: {} } }]) {
      screen.http.answers[POLL] = answer;
      await screen.settle(6000);
    }
    // One request on opening and one after each of the three outcomes make 4. The truck stays at
    // its last known place, and not even the status 500 raises the warning.
    expect([screen.http.to(POLL).length, screen.truck(), screen.app.isOpenWarning5xEerror]).toEqual([
      4,
      north(0),
      false,
    ]);

    await screen.cover();
    // As the map of the page on top might.
    screen.get(JobService).isMapSetDriverMarker = false;
    screen.http.answers[POLL] = { json: { data: { driverLiveLocationLatlng: '33.45,-112' } } };
    await screen.settle(60000);
    // Still 4 after a covered minute; the next request waits until the page is seen again.
    expect(screen.http.to(POLL)).toHaveLength(4);
    await screen.uncover();
    expect(screen.truck()).toEqual({ latitude: 33.45, longitude: -112 });
    // The truck has moved, yet the one route from the opening still serves: a polled position
    // alone asks for no new one.
    expect(screen.directions).toHaveBeenCalledOnce();
  });

  it('asks once to switch location on, and follows when it is', async () => {
    const screen = await open('driving', 'driver', 'driverStartedJob', { isOn: false });
    await screen.settle(9000);
    // Three waits of 3000 ms have passed, but the user was asked a single time. Without a position
    // there is no truck.
    expect([screen.pins(), screen.phone.authorize.mock.calls.length]).toEqual(['A', 1]);
    screen.phone.isOn = true;
    await screen.settle(3000);
    expect([screen.pins(), screen.turn()]).toEqual(['AD', 'first']);
  });

  it('passes over small moves and outlives failures', async () => {
    const screen = await open('driving', 'driver', 'driverInTransit');
    await screen.drive(20);
    expect([screen.truck(), screen.directions.mock.calls.length]).toEqual([north(0), 1]);

    screen.phone.current.mockRejectedValueOnce(new Error('timeout'));
    await screen.settle(3000);
    // The first route from the new place fails. The readings in the following 6000 ms have to ask
    // again, or the old turn would stay.
    screen.directions.mockRejectedValueOnce(new Error('tunnel')).mockResolvedValue(route('new'));
    await screen.drive(62);
    await screen.settle(6000);
    // The faked route runs north-east at a slope of 45, for which driveBearing gives 85 - 45 = 40.
    expect([screen.truck(), screen.turn(), screen.seen().camera?.bearing]).toEqual([north(62), 'new', 40]);

    screen.directions.mockResolvedValue(null);
    await screen.drive(93);
    // 93 is 31 metres past the last place and counts as a move, as the 20 metres before did not.
    // An answer without a route empties the line but keeps the former turn.
    expect([screen.seen().line, screen.turn()]).toEqual([[], 'new']);
  });

  it('shows slow routes on the road, each from where the truck was when the last one had come', async () => {
    const screen = await open('driving', 'driver', 'driverInTransit');
    screen.directions.mockImplementation(async (from) => {
      await wait(8000);
      // The opening made the first call, so this fails the second slow one. The count is read
      // after the wait and is still 3 then, because no other route is asked for while one is under
      // way.
      if (screen.directions.mock.calls.length === 3) throw new Error('tunnel');
      return route(`from ${from.lat}`);
    });
    // Keeps the turns in the order of their first appearance and drops the repeats between two
    // routes.
    const turns = new Set();
    for (let metres = 40; metres <= 400; metres += 40) {
      await screen.drive(metres);
      turns.add(screen.turn());
    }
    const from = (metres: number) => `from ${north(metres).latitude}`;
    // The route that failed leaves a gap between 40 and 240. The truck drove on meanwhile, and the
    // next request starts from its newer place.
    expect([...turns]).toEqual(['first', from(40), from(240)]);
  });

  it("follows the phone's reports on the job map, and tells no arrival time", async () => {
    const screen = await open('job', 'driver', 'driverInTransit');
    const session = screen.get(SessionService);
    session.curentDriverLocation = { ...blankPosition(), ...pickUp };
    for (let count = 0; count < 2; count++) {
      session.envWatchLocation.emit(session.curentDriverLocation);
      await screen.settle();
    }
    // The faked route does carry a time in traffic; toldOf() of the job map takes it out.
    expect([screen.truck(), screen.turn(), screen.app.durationInTraffic]).toEqual([pickUp, 'first', undefined]);
    // One of the two calls belongs to the opening, so the same position reported twice leads to a
    // single new request.
    expect(screen.directions).toHaveBeenCalledTimes(2);
  });

  it('leads to an address that was corrected in place, and stays as it is for the same one', async () => {
    const screen = await open('driving', 'driver', 'driverInTransit');
    // An equal job in a new object, as after a reload. It must not start the map over, so the
    // phone has been read just once.
    shown.job = job();
    await screen.settle();
    await screen.settle();
    expect([screen.phone.current.mock.calls.length, screen.turn()]).toEqual([1, 'first']);

    // This route never arrives, so anything left over from the former one would show.
    screen.directions.mockReturnValue(new Promise(() => {}));
    // The job and its address remain the same objects, so the map can notice the change by the
    // coordinates alone.
    shown.job.endpointAddress!.latitude = 33.7;
    await screen.settle();
    await screen.settle();
    expect([screen.seen().line, screen.turn(), screen.app.durationInTraffic]).toEqual([[], undefined, undefined]);
    screen.get(JobService).envGoWaze.emit();
    await screen.settle();
    // The hand-off uses the corrected latitude at once, without waiting for the route.
    expect(screen.navigate.mock.calls).toEqual([[33.7, dropOff.longitude]]);
    expect(toastTexts().join()).toContain("You don't have Waze installed.");
  });

  it('forgets the turns with the session', async () => {
    const screen = await open('driving', 'driver', 'driverInTransit');
    screen.get(SessionService).envSessionWiped.emit();
    // Far enough to count as a move, which would otherwise fetch a route and bring the turns back.
    await screen.drive(31);
    expect(screen.turn()).toBeUndefined();
  });

  it('lets only the full copy work, where a drag holds the camera', async () => {
    const screen = await open('driving', 'driver', 'driverStartedJob');
    await screen.enlarge();
    // 18 is the full map's zoom for driverStartedJob, where the small map has 15.
    expect([screen.seen().camera?.zoom, screen.turn()]).toEqual([18, 'first']);
    screen.get(JobService).envGoWaze.emit();
    expect(screen.navigate).toHaveBeenCalledOnce();

    screen.seen().dragTo(dropOff);
    screen.phone.current.mockClear();
    await screen.drive(50);
    // Two maps are on the page but only one reading was made in the interval, so the small one
    // rests under its full copy.
    expect(screen.phone.current).toHaveBeenCalledOnce();
    expect([screen.truck(), screen.seen().camera?.centre]).toEqual([north(50), dropOff]);
    await screen.tap('Back to the place');
    // The way back leads to the place the map was set up with. It also ends the hold, so the next
    // reading moves the camera to the truck.
    expect(screen.seen().camera?.centre).toEqual(north(0));
    await screen.settle(3000);
    expect(screen.seen().camera?.centre).toEqual(north(50));

    await screen.pressBack();
    await screen.settle();
    // The second map, the full copy, is gone; the small one has caught up with the truck, and the
    // back key has not left the page.
    expect([screen.maps[1].isDestroyed, screen.truck(), screen.isOpen()]).toEqual([true, north(50), true]);
  });
});

describe('picking an address', () => {
  async function pick() {
    const screen = await open('picking', 'consumer', undefined, { position: pickUp });
    // Enlarged before anyone listens, so that the event which opens the full map isn't among those
    // heard.
    await screen.enlarge();
    // Both kinds of event go into one list, so a test also checks their order.
    const heard: unknown[] = [];
    screen.app.envMoveAddressMarker.subscribe((point) => heard.push(point));
    // Reads the modal flag at the moment of the event: the full map must already have given it up
    // when its listeners act.
    screen.app.envFullScreanMap.subscribe((isTaken) => heard.push({ isTaken, isModal: screen.app.isModalShowed }));
    return { ...screen, heard };
  }

  type Picking = Awaited<ReturnType<typeof pick>>;

  it.each<[string, (screen: Picking) => unknown, MapPoint[]]>([
    ['nothing without a move', () => {}, []],
    ['a drag from its first touch on', ({ seen }) => seen().dragTo(dropOff), [pickUp, dropOff]],
    ['where a gliding map is', ({ seen }) => seen().moveTo({ centre: dropOff }), [dropOff]],
    ['nothing for a new position', () => (shown.position = dropOff), []],
    [
      'the way back',
      async ({ seen, settle, tap }) => {
        // Three points are told in all: the start at the first touch, the drop-off once the map
        // rests, and the start again after the button.
        seen().dragTo(dropOff);
        await settle();
        await tap('Back to the place');
      },
      [pickUp, dropOff, pickUp],
    ],
  ])('tells %s before it saves', async (_, act, moves) => {
    const screen = await pick();
    await act(screen);
    await screen.settle();
    await screen.tap('Save selected');
    // The save has to come last, since the address form looks up the point it heard before it.
    expect(screen.heard).toEqual([...moves, { isTaken: true, isModal: false }]);
  });

  it.each<[string, (screen: Picking) => unknown]>([
    ['Cancel', ({ tap }) => tap('Cancel')],
    ['the cross', ({ tap }) => tap('Close')],
    ['the back key', ({ pressBack }) => pressBack()],
    ['another page', ({ app }) => app.goRoute(['other'])],
    ['going back', ({ app }) => app.goBack()],
    ['the end of the session', ({ get }) => get(SessionService).removeSession()],
  ])('is cancelled by %s', async (_, act) => {
    const screen = await pick();
    await act(screen);
    await screen.settle();
    // Each way out sends a single refusal and no position, so the listener keeps the address it
    // had.
    expect(screen.heard).toEqual([{ isTaken: false, isModal: false }]);
  });
});
