/*
 * Drives the picker panel through its real wheels and buttons, for the month, birth date and
 * option list types. `open` creates the panel and collects what it emits, `turn` scrolls one
 * wheel, and `rows` and `done` read the result. The fixture and the list of answers are shared
 * variables that `open` replaces, so a test has to call it before the other helpers.
 */
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { WHEEL_ROW } from '../wheel/wheel.component';
import { HDataTimeModalComponent } from './h-data-time-modal.component';

/**
 * The values are the numbers 1 to 3, so the text '3' in a case below matches none of them.
 */
const OPTIONS = ['Alaska', 'Nevada', 'Texas'].map((text, i) => ({ text, value: i + 1 }));

describe('picker panel', () => {
  let fixture: ComponentFixture<HDataTimeModalComponent>;
  let answers: unknown[];

  async function open(inputs: Record<string, unknown>): Promise<void> {
    fixture = TestBed.createComponent(HDataTimeModalComponent);
    answers = [];
    // Inputs are set through the component ref so that `ngOnChanges` runs on the first change
    // detection, as it would under a parent template.
    fixture.componentInstance.envDateDone.subscribe((answer) => answers.push(answer));
    for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
    fixture.detectChanges();
    await fixture.whenStable();
    fixture.detectChanges();
  }
  // Wheels count from 0 in page order; for a birth date 0 is the month and 2 the year. A negative
  // number of rows turns back.
  async function turn(wheel: number, rows: number): Promise<void> {
    const list: HTMLElement = fixture.nativeElement.querySelectorAll('h-wheel .list')[wheel];
    list.scrollTop += rows * WHEEL_ROW;
    list.dispatchEvent(new Event('scroll'));
    fixture.detectChanges();
    await fixture.whenStable();
  }
  const rows = () =>
    [...fixture.nativeElement.querySelectorAll('h-wheel .shown')].map((row: Element) => row.textContent!.trim());
  // Presses the second button of the panel. When nothing was emitted, the list is empty and the
  // result is undefined, which the 'other' case expects.
  const done = () => {
    fixture.nativeElement.querySelectorAll('.buttons button')[1].click();
    return answers.at(-1);
  };

  const year = new Date().getFullYear();
  // JavaScript months count from 0, so `new Date(1990, 2, 5)` is answered as month 3. With just a
  // `maxDate` the wheels start from today, which the limit pulls back to 15 June 2008.
  it.each([
    ['default', {}, { month: '01', year: String(year) }],
    ['birth', { defaultBirthDate: new Date(1990, 2, 5) }, { dey: 5, month: 3, year: 1990 }],
    ['birth', { maxDate: new Date(2008, 5, 15) }, { dey: 15, month: 6, year: 2008 }],
    ['string-list', { optons: ['Male', 'Female'] }, { value: 'Male' }],
    ['string-list-v2', { typeOptons: 2, optonsV2: OPTIONS }, OPTIONS[0]],
    ['string-list-v2', { typeOptons: 2, optonsV2: OPTIONS, defaultV2Value: 3 }, OPTIONS[2]],
    ['string-list-v2', { typeOptons: 2, optonsV2: OPTIONS, defaultV2Value: '3' }, OPTIONS[0]],
    ['other', {}, undefined],
  ])('%s %j: DONE without a turn answers the rows shown', async (type, inputs, answer) => {
    await open({ type, ...inputs });
    expect(done()).toEqual(answer);
  });

  it('finds the preselected option when the options come later', async () => {
    await open({ type: 'string-list-v2', typeOptons: 2, defaultV2Value: 2 });
    fixture.componentRef.setInput('optonsV2', OPTIONS);
    fixture.detectChanges();
    expect(done()).toEqual(OPTIONS[1]);
  });

  // 3 June 2026 is cut to 15 March 2008. One year back must give 15 March 2007: the replaced day 3
  // must not return.
  it('keeps the day that a limit has put in place of the given one', async () => {
    await open({ type: 'birth', defaultBirthDate: new Date(2026, 5, 3), maxDate: new Date(2008, 2, 15) });
    await turn(2, -1);
    expect(rows()).toEqual(['March', '15', '2007']);
  });

  // The 31st shows as 28 in February 2003 and comes back in March. The step to 2004 would give 31
  // March 2004, past the limit, so the date becomes 10 February 2004.
  it('keeps a day through shorter months, and stays within its limits', async () => {
    await open({ type: 'birth', defaultBirthDate: new Date(2003, 0, 31), maxDate: new Date(2004, 1, 10) });
    await turn(0, 1);
    expect(rows()).toEqual(['February', '28', '2003']);
    await turn(0, 1);
    expect(rows()).toEqual(['March', '31', '2003']);
    await turn(2, 1);
    expect(done()).toEqual({ dey: 10, month: 2, year: 2004 });
    expect(rows()).toEqual(['February', '10', '2004']);
  });
});
