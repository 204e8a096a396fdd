/*
 * Draws with a finger on maps and on the signature pad, and measures the outcome in pixels. The
 * touches are sent through DevTools, so that the browser itself decides whether a drag scrolls the
 * page or belongs to the element. The helpers then tell how far the page has scrolled and how deep
 * the ink reaches.
 */
import type { Locator } from '@playwright/test';
import { expect, test } from '../app.ts';
import { trucker } from '../steps/driving.ts';

test.use({ hasTouch: true, deviceScaleFactor: 2 });

/** A finger comes down in the middle of the element, draws, and rests before it lifts, so that nothing glides. */
async function draw(element: Locator, right: number, down: number): Promise<void> {
  // Comes before the box is measured, since scrolling changes the coordinates, and gives the
  // finger room on both sides.
  await element.evaluate((node) => node.scrollIntoView({ block: 'center' }));
  const box = (await element.boundingBox())!;
  const screen = await element.page().context().newCDPSession(element.page());
  // The part runs from 0 to 1: with 100 down, at(0.3) lies 30 pixels below the middle.
  const at = (part: number) => [{ x: box.x + box.width / 2 + right * part, y: box.y + box.height / 2 + down * part }];
  await screen.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: at(0) });
  for (let step = 1; step <= 10; step++) {
    await screen.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: at(step / 10) });
  }
  await element.page().waitForTimeout(150);
  await screen.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

/** How far the element's middle is from that of the window. */
const offCentre = (element: Locator) =>
  element.evaluate((node) => {
    const { top, bottom } = node.getBoundingClientRect();
    return Math.abs((top + bottom) / 2 - innerHeight / 2);
  });

test('a finger drags a map and taps its pins, and scrolls the page on a small one', async ({ phone }) => {
  await phone.open('gallery');
  const [small, picker] = [0, 1].map((index) => phone.page.locator('map-view').nth(index)) as [Locator, Locator];
  const told = phone.page.locator('gallery-blocks').getByRole('status');
  await expect(picker.getByAltText('Ad')).toBeVisible();
  await expect(told).toHaveText('Drag the map, or tap a pin.');

  await picker.getByAltText('A', { exact: true }).tap();
  await expect(told).toHaveText('Pin A');
  await draw(picker, 0, 100);
  // Pulling the map down brings the north into view, so the latitude rises while the longitude
  // stays.
  await expect(told).toHaveText(/^33\.(48[7-9]|49)\d+, -112\.0690$/);
  // draw has put the map in the middle of the window; had the page scrolled along, it would have
  // left by about the length of the drag.
  expect(await offCentre(picker)).toBeLessThan(60);

  await draw(small, 0, 200);
  // Here the same gesture has to move the page instead of the map.
  await expect.poll(() => offCentre(small)).toBeGreaterThan(100);
});

/** How far down the ink goes. */
const inkDepth = (pad: Locator) =>
  pad.evaluate((canvas: HTMLCanvasElement) => {
    const { width, height } = canvas;
    const { data } = canvas.getContext('2d')!.getImageData(0, 0, width, height);
    // Every fourth byte is the alpha of a pixel. In a canvas 600 wide at a ratio of 2, a last
    // inked byte at 240003 gives 240003 / 4 / 600 = row 100, which is 50 CSS pixels down.
    return data.findLastIndex((value, index) => index % 4 === 3 && value > 0) / 4 / width / devicePixelRatio;
  });

test('a signature keeps its size while the keyboard comes and goes', async ({ phone }) => {
  const { page } = phone;
  await phone.startAs(trucker);
  await phone.goTo('job_with_sign');
  const pad = page.locator('signature-pad canvas');
  await draw(pad, 120, 130);
  const depth = await inkDepth(pad);
  expect(depth).toBeGreaterThan(250);
  const window = page.viewportSize()!;
  for (let times = 0; times < 2; times++) {
    await page.setViewportSize({ ...window, height: window.height / 2 });
    // The pad is lower now, and the ink has to shrink with it instead of being cut off.
    await expect.poll(() => inkDepth(pad), 'the lower pad shows all of it').toBeLessThan(215);
    await page.setViewportSize(window);
    // Two pixels are allowed for rounding. The second round shows that the loss doesn't add up.
    await expect.poll(() => inkDepth(pad)).toBeGreaterThan(depth - 2);
  }
});

test('a signature outlives a page over it, and is written on white', async ({ phone }) => {
  await phone.open('gallery');
  const pad = phone.page.locator('signature-pad canvas');
  const jpeg = phone.page.getByAltText('The signature as JPEG');
  const drawing = () => pad.evaluate((canvas: HTMLCanvasElement) => canvas.toDataURL());
  await draw(pad, 80, 100);

  const [corner, ink] = await jpeg.evaluate(async (image: HTMLImageElement) => {
    await image.decode();
    const { naturalWidth: width, naturalHeight: height } = image;
    const context = new OffscreenCanvas(width, height).getContext('2d')!;
    context.drawImage(image, 0, 0);
    // The corner is untouched by the stroke. JPEG has no transparency, so without a white ground
    // it would come out black.
    return [
      context.getImageData(0, 0, 1, 1).data[0],
      Math.min(...context.getImageData(width / 2 - 4, height / 2 - 4, 8, 8).data),
    ];
  });
  expect(corner).toBe(255);
  expect(ink).toBeLessThan(80);
  await expect(pad).toHaveAttribute('height', '556');

  const signed = await drawing();
  await phone.goTo('gallery');
  // The same page is opened on top of itself, so there are two pads, and the first is the covered
  // one.
  await expect(pad.first()).toBeHidden();
  await phone.page.goBack();
  await expect(pad).toHaveCount(1);
  await expect(pad).toBeVisible();
  // Compares the whole picture, so the pad must come back with each pixel unchanged.
  expect(await drawing()).toBe(signed);

  await phone.page.locator('gallery-blocks').getByRole('button', { name: 'Clear' }).tap();
  await expect(jpeg).toBeHidden();
});
