/*
 * Checks two plain functions, `dollars` and `jobKind`, by calling them directly, and two
 * components by drawing them and reading the DOM. The component tests go through `draw`, which
 * sets the inputs, runs change detection and hands back the host element. The cases sit mostly in
 * tables, one row per rule, so a new rule usually needs just a new row.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Address, Job } from '@core/models';
import { dollars } from './dollars';
import { JobAddressComponent } from './job-address/job-address.component';
import { jobKind } from './job-kind';
import { StarsComponent } from './stars/stars.component';

function draw(type: Type<unknown>, inputs: object): HTMLElement {
  // The reset destroys the fixture drawn before, so a test may draw twice but has to read the
  // first element before the second draw.
  const fixture = TestBed.resetTestingModule().createComponent(type);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  fixture.detectChanges();
  return fixture.nativeElement;
}

describe('dollars', () => {
  // 1.005 is stored as slightly less than that, so plain rounding would give $1.00. 0.3 - 0.1 -
  // 0.2 leaves about -2.8e-17, which must not come out as a negative zero. A blank text gives
  // nothing, although `Number(' ')` is 0.
  it.each([
    [1234.5, '$1,234.50'],
    [999999.995, '$1,000,000.00'],
    [1.005, '$1.01'],
    ['64', '$64.00'],
    [0, '$0.00'],
    [-5, '-$5.00'],
    [0.3 - 0.1 - 0.2, '$0.00'],
    [null, ''],
    [' ', ''],
    ['free', ''],
  ])('writes %j as %j', (amount, text) => expect(dollars(amount)).toBe(text));
});

describe('jobKind', () => {
  it.each([
    ['retail_small', 'delivery', 'isNew isDelivery', 'new'],
    ['as_is', 'delivery', 'isUsed isDelivery', ''],
    ['donation', 'disposal', 'isWaste isDisposal', 'waste'],
  ])('tells a job of %s', (name, value, flags, expectedClass) => {
    const { kitClass, ...kind } = jobKind(new Job({ type: { value }, subtype: { name } }));
    // Keeps the names of the flags that hold, in the order of the object's keys, so that order
    // counts here too.
    expect(Object.entries(kind).flatMap(([flag, holds]) => (holds ? flag : []))).toEqual(flags.split(' '));
    expect(kitClass).toBe(expectedClass);
  });
});

describe('job-address', () => {
  const address = new Address({ businessName: 'Reyes Ceramics', lineOne: '94 N 40th St', floor: 2 });
  const consumer = { name: 'Carla Reyes' };
  const columns = (inputs: object) =>
    [...draw(JobAddressComponent, inputs).children].map((column) =>
      [...column.children].map((line) => line.textContent),
    );

  // With no waystation on the job, 'waystation' falls back to the consumer's name. A store's name
  // stands alone, without the address's business name.
  it.each([
    ['person', { waystation: { name: 'North Yard' } }, ['Reyes Ceramics', 'Carla Reyes']],
    ['waystation', { waystation: { name: 'North Yard' } }, ['Reyes Ceramics', 'North Yard']],
    ['waystation', {}, ['Reyes Ceramics', 'Carla Reyes']],
    ['store', { storeManagementName: 'Saguaro Market' }, ['Saguaro Market']],
    [[null, 'Ida Brandt', ' '], {}, ['Ida Brandt']],
  ])('names %j of a job with %j, and leaves empty lines out', (names, job, expected) => {
    expect(columns({ address, names, job: new Job({ consumer, ...job }) })).toEqual([
      ['Address:', ...expected, '94 N 40th St'],
      ['Extra info:', 'Floor: 2'],
    ]);
  });

  it('leaves an empty second column out, unless it is told to keep it', () => {
    expect(columns({ address: null })).toEqual([['Address:']]);
    expect(columns({ address: null, keepsEmptyColumn: true })).toEqual([['Address:'], ['Extra info:']]);
  });
});

describe('rating-stars', () => {
  // Fractions round down, text counts as a number, no rating fills none, and 9 stops at the five
  // stars there are.
  it.each([
    [4.7, 4],
    ['3', 3],
    [null, 0],
    [9, 5],
  ])('fills for %j %d stars', (rating, count) => {
    const stars = draw(StarsComponent, { rating, filled: 'filled.png' });
    expect(stars.querySelectorAll('[src="filled.png"]')).toHaveLength(count);
    expect(stars.getAttribute('aria-label')).toBe(`${count} of 5 stars`);
  });
});
