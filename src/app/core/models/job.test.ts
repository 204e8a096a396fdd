/*
 * Checks how a job is built from a record, how later records and events are merged into it, and
 * which texts it derives. The helpers build small back end records, so that each test names only
 * the fields it is about. Most expectations compare event ids, which show order and selection at
 * once.
 */
import { Job } from './job';
import type { Json } from './json';

/**
 * By default the id is also the second of the time, so a higher id is a later event; a test that
 * needs equal times passes its own.
 */
const event = (id: number, name: string, time = `10:00:${String(id).padStart(2, '0')}`, payload?: Json) => ({
  id,
  name,
  created_at: `2026-01-05 ${time}`,
  payload,
});

/**
 * A live delivery with a time and a PIN; the keys in `more` replace these whole, not deeply.
 */
const record = (more: Json = {}): Json => ({
  uuid: 'abcdef-1',
  type: { value: 'delivery', name: 'Delivery' },
  status: { id: 4, name: 'live' },
  scheduledTime: '2026-01-05 16:00:00',
  jobData: { subtype: 'retail', pin: 12345 },
  jobEvents: [],
  ...more,
});

const names = (job: Job) => job.jobEvents.map(({ id }) => id);
const open = (job: Job) => job.jobEvents.filter(({ resolved }) => !resolved).map(({ id }) => id);

describe('Job', () => {
  it('keeps the events of a timeline, newest first, and leaves the newest step and all after it open', () => {
    const events = [
      event(1, 'jobPosted'),
      event(3, 'message'),
      event(2, 'driverAssigned'),
      event(4, 'driverUpdatedEta'),
    ];
    const job = new Job(record({ jobEvents: events }));
    // Event 4 is gone because the constructor keeps only timeline names.
    expect(names(job)).toEqual([3, 2, 1]);
    // The newest step, driverAssigned, stands at index 1, so just index 2, event 1, is resolved.
    expect(open(job)).toEqual([3, 2]);
    // Without any step the search gives -1, and even index 0 counts as resolved.
    expect(new Job(record({ jobEvents: [event(1, 'message'), event(2, 'jobEdited')] })).jobEvents[0].resolved).toBe(
      true,
    );
  });

  it('takes in a reloaded event of the same second, and old ones in their place', () => {
    const events = [
      event(1, 'jobPosted'),
      event(2, 'driverUpdatedEta'),
      event(3, 'driverStartedJob', '10:05:00'),
      event(4, 'driverArrivedAtEndpoint', '10:05:00'),
    ];
    // Event 2 is filtered out here, but the update below adds it, since updateEvents doesn't
    // filter by name.
    const job = new Job(record({ jobEvents: events.slice(0, 3) }));
    job.update(record({ jobEvents: events }));
    // Events 3 and 4 share a second, so the higher id comes first.
    expect(names(job)).toEqual([4, 3, 2, 1]);
    expect(open(job)).toEqual([4]);
    expect(job.jobEvents[0].payload['pin']).toBe(12345);
    expect(job.lastUpdateSummary).toBe('The driver has arrived at the drop-off location');
  });

  it('counts only the newest reschedule, and none that a new arrival time replaced', () => {
    const events = [event(1, 'jobRescheduled'), event(2, 'jobRescheduled')];
    const valid = (job: Job) => job.jobEvents.filter((one) => one.valid).map(({ id }) => id);
    const job = new Job(record({ jobEvents: events }));
    expect(valid(job)).toEqual([2]);
    // The new arrival time is now the newest of both kinds, which makes event 2 invalid as well.
    job.updateEvents([event(3, 'driverUpdatedEta')]);
    expect(valid(job)).toEqual([3]);
  });

  it('shows the new hours after a reschedule', () => {
    const job = new Job(record());
    job.update(record({ scheduledTime: '2026-01-07 18:30:00' }));
    // Compares every own field with "Time" in its name to a freshly built job, so a derived text
    // that update() forgets to rebuild fails here.
    expect(job).toMatchObject(
      Object.fromEntries(
        Object.entries(new Job(record({ scheduledTime: '2026-01-07 18:30:00' }))).filter(([key]) =>
          key.includes('Time'),
        ),
      ),
    );
  });

  it('survives a reload with gaps, and follows photos and driver', () => {
    const job = new Job(record({ driver: { uuid: 'd1' }, mediaItemPaths: ['a'], addons: null }));
    // Null details are emptied, while the missing photo and driver keys leave those fields alone.
    job.update({ jobData: null, addons: null, paymentDetails: null });
    expect([job.pin, job.isNew, job.hasAddons, job.mediaItemPaths, job.driver?.uuid]).toEqual([
      null,
      false,
      false,
      ['a'],
      'd1',
    ]);
    // Here the driver is present as null, which removes him; the address is taken since its
    // updated_at differs from that of no address.
    job.update(
      record({ driver: null, mediaItemPaths: ['a', 'b'], startpointAddress: { city: 'Phoenix', updated_at: 'x' } }),
    );
    expect([job.driver, job.mediaItemPaths, job.startpointAddress?.city]).toEqual([null, ['a', 'b'], 'Phoenix']);
  });

  it('knows a job without a time, and one without anything', () => {
    const job = new Job(record({ scheduledTime: '0000-00-00 00:00:00' }));
    expect(job.consumerStartpointTimePreferenceFormatted).toBe('Time not specified');
    expect([job.jobDeliveryWeekDay, job.jobDeliveryMonthDay, job.jobIsToday]).toEqual([null, null, false]);
    // A blank job has null in uuid and status, which these getters must bear.
    const blank = new Job();
    expect([blank.id, blank.consumerBriefLocation, blank.consumerName, blank.lastUpdateSummary]).toEqual([
      '',
      'Unknown location',
      'Anonymous User',
      '',
    ]);
  });

  // The columns are status, type, event name and expected text; the canceled row shows that the
  // status outranks the event.
  it.each([
    ['assigned', 'delivery', 'driverAssigned', 'Job assigned to driver Ann Lee'],
    ['live', 'disposal', 'driverItemsCollected', 'Driver has collected the debris from pick-up location'],
    ['live', 'disposal', 'driverInTransit', 'The driver is en route to a Way Station'],
    ['live', 'delivery', 'message', null],
    ['canceled', 'delivery', 'driverAssigned', 'Job Canceled'],
    ['unassigned', 'delivery', 'jobPosted', ''],
  ])('sums up a job that is %s (%s, %s)', (status, type, name, text) => {
    const driver = { firstName: 'Ann', lastName: 'Lee' };
    const json = record({ status: { name: status }, type: { value: type }, driver, jobEvents: [event(1, name)] });
    expect(new Job(json).lastUpdateSummary).toBe(text);
  });

  it('reads items, bags and extra services', () => {
    const wasteBag = { id: 3, name: 'Big' };
    const jobContentItems = [
      { id: '1', sku: 's', wasteBag },
      { id: 2, type: 'item' },
    ];
    const paymentDetails = { total: 5, jobAddons: [{ id: 1, name: 'stairs' }] };
    const job = new Job(record({ type: { value: 'disposal' }, jobContentItems, paymentDetails, bagCount: '2' }));
    expect(job.jobContentItems[0]).toMatchObject({
      id: 1,
      type: 'bag',
      wasteBag: 3,
      wasteBagObj: wasteBag,
      quantity: 1,
    });
    // The record has a sku, but a bag doesn't take it over.
    expect(job.jobContentItems[0].sku).toBeUndefined();
    // The add-on is found in paymentDetails because the record has no addons list.
    expect([job.bagCount, job.hasAddon('stairs'), job.hasAddon('other')]).toEqual([2, true, false]);
  });
});
