import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { chromium } from '@playwright/test';
import { installedChromium, root } from './shared.ts';

/** A job's road, in the tour's pictures. None shows a date, so they change only when the app does. */
export const roadScreens = [
  'create-start/create_job.small.png',
  'board/job_detail_page--offer.small.png',
  'timeline/job_timeline_consumer_page--started.small.png',
  'timeline/job_timeline_consumer_page--at-dropoff.small.png',
  'door/driver_driver_job_timeline_page--completed.small.png',
];

/** Cuts off each screen's last line, which is the version. */
const style = `
  body { display: flex; gap: 24px; width: max-content; margin: 0 }
  img { width: 360px; height: 616px; object-fit: cover; object-position: top;
    border: 8px solid #101820; border-radius: 36px }`;

/** Lays the screens side by side, for the README. */
export async function drawRoad(tour: string): Promise<void> {
  const browser = await chromium.launch({ executablePath: installedChromium() });
  const page = await browser.newPage();
  const screens = roadScreens.map((file) => readFileSync(join(tour, file), 'base64'));
  const images = screens.map((png) => `<img src="data:image/png;base64,${png}">`);
  await page.setContent(`<!doctype html><style>${style}</style>${images.join('')}`);
  await page
    .locator('body')
    .screenshot({ path: join(root, 'art/road.webp'), type: 'webp', quality: 80, omitBackground: true });
  await browser.close();
}
