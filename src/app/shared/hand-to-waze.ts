import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';
import type { Links } from '@platform/links';
import type { MapPoint } from '@platform/map-view/map-engine';

/** Lets the navigation app lead to a point, and tells the driver when she has none. */
export async function handToWaze(links: Links, { latitude, longitude }: MapPoint): Promise<void> {
  if (await links.navigate(latitude, longitude)) return;
  new FeedbackNotifier().warning("You don't have Waze installed. Please install it to use this feature.");
}
