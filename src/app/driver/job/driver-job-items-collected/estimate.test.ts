/*
 * Fixes the clock at 9:05 on 7 May and checks what estimatedArrivalTime makes of each form of the
 * customer's time preference. Rows differ in the preference text and in fields spread over a
 * delivery job. Times of the UTC rows are sent for another day, so a result on 7 May proves that
 * only the time of day is taken over.
 */
import { Job, JobEvent } from '@core/models';
import { utcText } from '@core/models/dates';
import { estimatedArrivalTime } from './estimate';

const today = (hours: number, minutes = 0) => new Date(2030, 4, 7, hours, minutes);
/** On another day, whose date must not count. */
const sent = (hours: number, minutes = 0) => utcText(new Date(2030, 4, 1, hours, minutes));
/**
 * Replaces the default delivery type when spread, so the start preference counts: 6:00 plus four
 * hours, less one, is 9:00.
 */
const disposal = { type: { value: 'disposal' } };

describe('the estimated arrival', () => {
  it.each([
    ['the start of four hours', sent(14), {}, today(17)],
    ['the start of two hours', sent(14), { is2HoursRange: true }, today(15)],
    ['a window that ends after midnight', sent(20, 30), {}, today(23, 30)],
    ['start and end', `${sent(8)},${sent(16)}`, {}, today(15)],
    ['times of day', '08:00-12:15', {}, today(11, 15)],
    ['times of day that end after midnight', '22:00-00:30', {}, today(23, 30)],
    ['nonsense, by the job', 'soon', { scheduledTime: sent(10) }, today(13)],
    ['nothing at all', undefined, {}, today(10, 5)],
    ['a disposal, by the pick-up', sent(14), disposal, today(9)],
  ])('for %s', (_, preference, fields, expected) => {
    const job = new Job({ type: { value: 'delivery' }, ...fields });
    // The start preference is 6:00 in each row, so a delivery that read the wrong end would give
    // 9:00.
    const payload = { consumerEndpointTimePreference: preference, consumerStartpointTimePreference: sent(6) };
    const estimate = estimatedArrivalTime(job, new JobEvent({ payload }), today(9, 5));
    // The estimate stops at the minutes, so the seconds are put back before comparing.
    expect(`${estimate}:00`).toBe(utcText(expected));
  });
});
