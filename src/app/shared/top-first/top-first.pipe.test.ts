/*
 * Runs the pipe in a small component under fake timers, so that the rows can be read before and
 * after the paint it waits for. `openList` returns a function that sets the rows, detects changes
 * and gives the text shown; its calls share one fixture, and so one pipe with its state.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TopFirstPipe } from './top-first.pipe';

@Component({
  template: '@for (row of rows | topFirst: screenful; track row) {<i>{{ row }}</i>}',
  imports: [TopFirstPipe],
  changeDetection: ChangeDetectionStrategy.Eager,
})
class List {
  rows: string[] = [];
  screenful = 2;
}

function openList(screenful = 2) {
  const fixture = TestBed.createComponent(List);
  fixture.componentInstance.screenful = screenful;
  return (rows: string) => {
    // One row per letter, in a new array each time.
    fixture.componentInstance.rows = [...rows];
    fixture.changeDetectorRef.detectChanges();
    return fixture.nativeElement.textContent;
  };
}

describe('topFirst', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it('holds the lower rows back until the first ones are painted, and never again', async () => {
    const show = openList();
    // The empty list doesn't use up the pipe's single delay, which begins with the first rows.
    expect([show(''), show('abcd'), show('abcd')]).toEqual(['', 'ab', 'ab']);
    await vi.advanceTimersByTimeAsync(100);
    expect(show('abcd')).toBe('abcd');
    expect(show('efghi')).toBe('efghi');
  });

  it('begins with the last rows of a list that opens at its end', async () => {
    const show = openList(-2);
    expect(show('abcd')).toBe('cd');
    await vi.advanceTimersByTimeAsync(100);
    expect(show('abcd')).toBe('abcd');
  });

  it('lets a short list grow at once', () => {
    const show = openList();
    // One row is no more than the screenful of 2, so the pipe shows all from then on.
    expect([show('a'), show('abcd')]).toEqual(['a', 'abcd']);
  });
});
