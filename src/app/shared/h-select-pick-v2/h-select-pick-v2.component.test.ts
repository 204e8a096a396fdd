/*
 * Opens the bottom picker with various contexts and checks the answer that its dialog closes with.
 * The table covers DONE without any choice, where the defaults must agree with what the wheels
 * show; the other cases choose rows or cancel. Today is pinned to 31 March 2026, since the picker
 * falls back to the current date.
 */
import { openDialog } from '@testing/open-dialog';
import { HSelectPickV2Component } from './h-select-pick-v2.component';

describe('bottom picker', () => {
  // Only Date is faked, so real timers and promises keep running and whenStable can settle. The
  // month argument counts from 0, hence 2 for March.
  beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 2, 31, 10), toFake: ['Date'] }));
  afterEach(() => void vi.useRealTimers());

  const today = { dey: 31, month: 3, year: 2026 };
  const date = (context: object) => ({ selectPickBottomType: 'date-original', ...context });

  // An end time ignores startTimeHour, so without its own hour it answers 0:0. A minDate wins over
  // defaultDate. With only a maxDate in 2008 the component starts at today, so the answer of 31
  // March 2008 has to come about after the constructor, while the view settles.
  it.each([
    { context: { items: ['Today', 'Tomorrow'] }, index: 0, dateOriginal: today },
    { context: { items: ['Today', 'Tomorrow'], selectedIndex: 1 }, index: 1, dateOriginal: today },
    { context: { selectPickBottomType: 'start-time', startTimeHour: 9, endTimeHour: 17 }, time: '9:0' },
    {
      context: { selectPickBottomType: 'end-time', startTimeHour: 9, endTimeHour: 17, endTimeMinute: 5 },
      time: '17:5',
    },
    { context: { selectPickBottomType: 'end-time', startTimeHour: 9 }, time: '0:0' },
    {
      context: date({ minDate: new Date(2027, 0, 2), defaultDate: new Date(2028, 0, 1) }),
      dateOriginal: { dey: 2, month: 1, year: 2027 },
    },
    { context: date({ defaultDate: new Date(1990, 11, 5) }), dateOriginal: { dey: 5, month: 12, year: 1990 } },
    { context: date({ maxDate: new Date(2008, 2, 31) }), dateOriginal: { dey: 31, month: 3, year: 2008 } },
  ])(
    'DONE without turning a wheel answers what is shown: %o',
    async ({ context, index = 0, time, dateOriginal = today }) => {
      const { fixture, answers, tap } = openDialog(HSelectPickV2Component, context);
      await fixture.whenStable();
      tap('DONE');
      const [answer] = answers as { selectTimePick?: Date }[];
      const { selectTimePick } = answer;
      // Index and date are part of an OK answer for each picker type, so rows that don't name them
      // expect 0 and today.
      expect(answer).toMatchObject({ status: 'OK', selectDatePickIndex: index, dateOriginal });
      // List and date pickers have no time; && passes their undefined on to match the missing time
      // of the row. Hours and minutes aren't padded, hence '9:0'.
      expect(selectTimePick && `${selectTimePick.getHours()}:${selectTimePick.getMinutes()}`).toBe(time);
    },
  );

  it('hands over the rows that were chosen', () => {
    const { element, fixture, answers, tap } = openDialog(HSelectPickV2Component, {
      selectPickBottomType: 'start-time',
      startTimeHour: 9,
    });
    // Starting from 9:00, the three rows give 12:45 PM, which must come out as hour 12, not 0 or
    // 24.
    for (const row of ['12', '45', 'PM']) {
      [...element.querySelectorAll<HTMLElement>('[role=option]')].find((it) => it.textContent!.trim() === row)!.click();
      fixture.detectChanges();
    }
    tap('DONE');
    const { selectTimePick } = answers[0] as { selectTimePick: Date };
    expect([selectTimePick.getHours(), selectTimePick.getMinutes()]).toEqual([12, 45]);
  });

  it('answers CANCEL', () => {
    const { answers, tap } = openDialog(HSelectPickV2Component);
    tap('CANCEL');
    expect(answers).toEqual([{ status: 'CANCEL' }]);
  });
});
