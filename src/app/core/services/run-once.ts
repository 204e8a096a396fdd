import type { LoadingIndicatorService } from './loading-indicator.service';

export type RunOnce = <T>(action: () => Promise<T>) => Promise<T | undefined>;

/**
 * One at a time: while an action runs behind the loader, further calls do nothing.
 * It never rejects, since the HTTP client has already told the user; what must not follow a failure belongs into the action.
 */
export function runOnce(loader: Pick<LoadingIndicatorService, 'showLoader' | 'hideLoader'>): RunOnce {
  let isRunning = false;
  return async (action) => {
    if (isRunning) return undefined;
    isRunning = true;
    loader.showLoader();
    try {
      return await action();
    } catch (error) {
      if (error instanceof Error) console.error(error);
      return undefined;
    } finally {
      isRunning = false;
      loader.hideLoader();
    }
  };
}
