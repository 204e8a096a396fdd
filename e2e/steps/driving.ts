// What a driver taps, from an offer to "JOB DONE!"; the items at the pick-up are in pickup.ts.
import { expect } from '@playwright/test';
import { jobUuid } from '../../backend/state.ts';
import type { BackEnd } from '../back-end.ts';
import type { Phone } from '../phone.ts';
import { itemsPage } from './pickup.ts';

export const trucker = { name: 'trucker', role: 'driver' } as const;

export const timelineOf = (job: string) => `driver_driver_job_timeline_page/${jobUuid(job)}`;

/** The page in view. */
export const top = ({ page }: Phone) => page.locator('.page:not([inert])');

/** The quick way to a seeded job of `trucker`. */
export async function openJob(phone: Phone, job: string): Promise<void> {
  await phone.startAs(trucker);
  await phone.inApp((app, uuid) => app.get('JobService').goRouteJobTimelineDriverPage({ uuid }), jobUuid(job));
  await phone.rest();
}

/** The names of the events that were posted, refused ones too. */
export async function postedSteps(backEnd: BackEnd): Promise<string[]> {
  const calls = await backEnd.calls('/event');
  return calls.flatMap(({ path }) => path.match(/type=(\w+)/)?.[1] ?? []);
}

/** A job's card on the jobs screen. */
export const jobCard = (phone: Phone, uuid: string) =>
  top(phone).locator('driver-job-card', { hasText: uuid.slice(0, 6) });

/** By key, since a toast may still lie over the tabs. */
const chooseTab = ({ page }: Phone, name: string) => page.getByRole('tab', { name }).press('Enter');

/** On the jobs screen, for an offer on its first page. */
export async function acceptOffer(phone: Phone, uuid: string): Promise<void> {
  await chooseTab(phone, 'AVAILABLE');
  await jobCard(phone, uuid).getByRole('button', { name: 'JOB REVIEW' }).click();
  await phone.tap('Accept job');
  await expect(top(phone).getByRole('tab', { name: 'ACTIVE' })).toBeVisible();
  await phone.rest();
}

/** On the jobs screen, for a job on the first page of "ACTIVE". */
export async function openTimeline(phone: Phone, uuid: string): Promise<void> {
  await chooseTab(phone, 'ACTIVE');
  await jobCard(phone, uuid).getByRole('button', { name: 'JOB TIMELINE' }).click();
}

export async function setOut(phone: Phone): Promise<void> {
  await phone.tap("I'm on my way now");
  await expect(phone.page.getByRole('button', { name: 'I have arrived' })).toBeVisible();
}

export async function arriveAtPickup(phone: Phone): Promise<void> {
  await phone.tap('I have arrived');
  await phone.seePage(itemsPage);
}

export async function leavePickup(phone: Phone): Promise<void> {
  await phone.tap("I'm leaving now");
  await expect(phone.page.getByRole('button', { name: 'I have arrived' })).toBeVisible();
}

export async function arriveAtEnd(phone: Phone): Promise<void> {
  await phone.tap('I have arrived');
  await expect(top(phone).locator('driver-job-arrived-at-endpoint .act')).toBeVisible();
}

export async function takeProofPhoto(phone: Phone): Promise<void> {
  await phone.tap('Please provide proof of delivery photo');
  await phone.takePhoto();
  await expect(top(phone).getByAltText('Proof photo')).toBeVisible();
}

/** On the end-point card, with the photo taken. */
export async function chooseProof(phone: Phone, way: 'CONTACTLESS' | 'WITH PIN' | 'WITH SIGN'): Promise<void> {
  await top(phone).locator('driver-job-arrived-at-endpoint').getByRole('button', { name: 'Confirm' }).click();
  await phone.tap(way);
  if (way === 'CONTACTLESS') await phone.tap('Request contactless');
  else await phone.seePage(way === 'WITH PIN' ? 'job_with_pin' : 'job_with_sign');
}

/** On the PIN page. */
export async function enterPin(phone: Phone, pin: string): Promise<void> {
  await top(phone).getByLabel('confirmation PIN').fill(pin);
  await phone.tap('Confirm');
}

export async function drawSignature({ page }: Phone): Promise<void> {
  const pad = page.getByRole('img', { name: 'Signature' });
  await pad.hover({ position: { x: 40, y: 150 } });
  const { x, y } = (await pad.boundingBox())!;
  await page.mouse.down();
  for (let step = 1; step <= 8; step++) {
    await page.mouse.move(x + 40 + step * 28, y + (step % 2 ? 80 : 160), { steps: 3 });
  }
  await page.mouse.up();
}

export async function seeJobDone(phone: Phone): Promise<void> {
  await expect(phone.page.getByRole('heading', { name: 'JOB DONE!' })).toBeVisible();
}

/** From the end-point card of a delivery. */
export async function closeWithPin(phone: Phone, pin: string): Promise<void> {
  await takeProofPhoto(phone);
  await chooseProof(phone, 'WITH PIN');
  await enterPin(phone, pin);
  await seeJobDone(phone);
}

/** From the end-point card of a disposal. */
export async function closeAtWayStation(phone: Phone, staffName: string): Promise<void> {
  await phone.page.getByPlaceholder('Staff name...').fill(staffName);
  await phone.tap('Confirm');
  await seeJobDone(phone);
}
