import { FeedbackNotifier } from './feedback-notifier';
import type { LoadingIndicatorService } from './loading-indicator.service';

export type RunOnce = <T>(action: () => Promise<T>) => Promise<T | undefined>;

/**
 * One at a time: while an action runs behind the loader, further calls do nothing. A failure that the HTTP client has
 * told the user ends here, so what must not follow it belongs into the action; faults of the app are told and pass.
 */
export function runOnce(loader: LoadingIndicatorService): RunOnce {
  let isRunning = false;
  return async (action) => {
    if (isRunning) return undefined;
    isRunning = true;
    const releaseLoader = loader.hold();
    try {
      return await action();
    } catch (error) {
      if (!(error instanceof Error)) return undefined;
      new FeedbackNotifier().error();
      throw error;
    } finally {
      isRunning = false;
      releaseLoader();
    }
  };
}
