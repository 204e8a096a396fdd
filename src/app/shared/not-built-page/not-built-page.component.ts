/*
 * Shows a placeholder with a button to the start menu, and a Back button only while the app can go
 * back. The page's own back event takes the same `goBack` route as that button. Both subscriptions
 * last as long as the component.
 */
import { ChangeDetectionStrategy, Component, DestroyRef } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AppService } from '@core/services/ui/app.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { PageContext } from '@platform/page-stack';

/** Stands in for every screen that is still to come, with a way on. */
@Component({
  selector: 'not-built-page',
  template: `
    <h1>Not built yet</h1>
    <p>This screen is still to come.</p>
    @if (app.canGoBack()) {
      <button type="button" (click)="app.goBack()">Back</button>
    }
    <button type="button" (click)="app.goRoute(['start-menu'], null, true)">Start menu</button>
  `,
  styles: `
    :host {
      align-items: center;
      justify-content: center;
      gap: var(--space-20);
      padding: var(--space-30);
      text-align: center;
    }
    h1 {
      font: var(--text-22) var(--font-bold);
    }
    button {
      width: min(80%, 320px);
      min-height: var(--button-height-card);
      border-radius: var(--radius-button);
      background: var(--blue-gradient);
      color: var(--text-light);
    }
  `,
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class NotBuiltPageComponent {
  constructor(
    readonly app: AppService,
    loadingIndicator: LoadingIndicatorService,
    page: PageContext,
    destroyRef: DestroyRef,
  ) {
    page.backPressed.pipe(takeUntilDestroyed(destroyRef)).subscribe(() => app.goBack());
    // Runs at each entry and not just once at construction, so a page that is entered again
    // repeats both calls.
    page.entered.pipe(takeUntilDestroyed(destroyRef)).subscribe(() => {
      // The page loads nothing itself, so a loader still up on entry would have nothing here to
      // end it.
      loadingIndicator.hideLoader();
      app.inEnvLoadApp();
    });
  }
}
