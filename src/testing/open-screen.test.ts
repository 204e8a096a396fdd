/*
 * Tries openScreen on a small page whose constructor runs whatever function the test has put in
 * begin. The first test drives a page that cleans up through its whole life: covered, uncovered,
 * closed by the back key. The table of tests then gives begin one leak at a time and expects
 * closing to reject with that leak's name.
 */
import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { interval, timer } from 'rxjs';
import { JobService } from '@core/services/jobs/job.service';
import { AppService } from '@core/services/ui/app.service';
import { PageContext } from '@platform/page-stack';
import { HActionBarComponent } from '@shared/h-action-bar/h-action-bar.component';
import { openScreen } from './open-screen';

let begin: () => unknown;

@Component({
  template:
    '<h-action-bar [prevHidden]="false" (onTapPrev)="app.goBack()" /><button (click)="app.goRoute([\'next\', 7])">Next</button>',
  imports: [HActionBarComponent],
})
class SomePage {
  readonly app = inject(AppService);
  readonly context = inject(PageContext);

  constructor() {
    // Runs during construction, so inject() and takeUntilDestroyed() work inside begin without
    // arguments. It has to be set before openScreen makes the page.
    begin();
  }
}

describe('openScreen', () => {
  it('covers, returns to and closes a page that cleans up after itself', async () => {
    begin = () => {
      inject(JobService).envJobDelete.pipe(takeUntilDestroyed()).subscribe();
      interval(1000).pipe(takeUntilDestroyed()).subscribe();
      inject(JobService)
        .getJobDetail('j1')
        .catch(() => {});
    };
    const screen = await openScreen(SomePage, { params: { uuid: 'j1' }, answers: { j1: { status: 500 } } });
    const { context, app } = screen.page;
    // Subscribed between two steps, so it isn't counted as the page's, though it stays open.
    app.envLoadApp.subscribe();
    expect(context.params).toEqual({ uuid: 'j1' });
    await screen.tap('Next');
    expect([screen.visited, context.inView]).toEqual([['next/7'], false]);
    await screen.uncover();
    expect(context.inView).toBe(true);
    await screen.pressBack();
    expect(screen.isOpen()).toBe(false);
  });

  // The expected message runs from "has left" to the full stop, so a second leftover would fail
  // the test too.
  it.each([
    ['a timer', () => interval(1000).subscribe()],
    ['a listener of envJobDelete', () => inject(JobService).envJobDelete.subscribe()],
    ['a listener of resize', () => window.addEventListener('resize', () => {})],
    ['a late navigation to home', (app = inject(AppService)) => timer(500).subscribe(() => app.goRoute(['home']))],
  ])('fails for %s', async (left, leak) => {
    begin = leak;
    const { close } = await openScreen(SomePage);
    await expect(close()).rejects.toThrow(`The closed page has left ${left}.`);
  });
});
