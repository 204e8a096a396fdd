/*
 * Reads the legal documents before signing in and from the notice of new terms, and checks that
 * reading them loses nothing: neither the typed address nor the notice. The links of the privacy
 * policy are compared with the addresses in the settings, which have to be listed in the order of
 * the document.
 */
import settings from '../../settings.json' with { type: 'json' };
import { expect, test } from '../app.ts';

test('the documents are read on the way to signing in, and their links open outside', async ({ phone }) => {
  const { page } = phone;
  await phone.startAs(null);
  await page.getByLabel('Email').fill('half@way.test');
  await phone.tap('Terms of Use');
  await expect(page.getByRole('heading', { name: 'Terms of Use (Customers)' })).toBeVisible();
  await expect(page.getByRole('link')).toHaveCount(0);
  await phone.tap('Back');
  await phone.tap('Privacy Policy');
  await phone.seePage('privacy-policy');

  const opened: string[] = [];
  // Takes the place of window.open, so that the addresses are recorded and no window opens.
  await page.exposeFunction('open', (url: string) => void opened.push(url));
  const browser = await page.context().newCDPSession(page);
  await browser.send('Page.enable');
  // Catches the links that navigate instead of calling open, mail addresses among them. Both ways
  // fill the same list.
  browser.on('Page.frameRequestedNavigation', ({ url }) => opened.push(url));

  const { websiteUrl, supportEmail, paymentPrivacyUrl, legalProcessUrl, disputeFormUrl } = settings.test;
  const mail = `mailto:${supportEmail}`;
  const targets = [websiteUrl, mail, paymentPrivacyUrl, mail, mail, websiteUrl, legalProcessUrl, disputeFormUrl, mail];
  const links = page.locator('privacy-policy-page a');
  await expect(links).toHaveCount(targets.length);
  await page.getByText('Cookies.', { exact: true }).click();
  for (const index of targets.keys()) {
    await links.nth(index).click();
    // The whole list is compared after each click, so a link that opened twice, or by both ways,
    // would fail here.
    await expect.poll(() => opened).toEqual(targets.slice(0, index + 1));
    await expect(links.nth(index)).toBeInViewport();
  }

  await phone.tap('Back');
  await expect(page.getByLabel('Email')).toHaveValue('half@way.test');
});

test('the notice of new terms comes back after each reading, until it is accepted', async ({ phone, backEnd }) => {
  const { page } = phone;
  const notice = page.getByRole('dialog');
  await phone.signIn('terms@vendaro.test');
  // Kept as functions, so that each way of leaving runs only in its own round.
  for (const leave of [() => phone.tap('Back'), () => phone.back()]) {
    await notice.getByRole('button', { name: 'Terms of Use' }).click();
    await expect(page.getByRole('heading', { name: 'Terms of Use (Drivers)' })).toBeVisible();
    await leave();
    await expect(notice).toHaveCount(1);
    await expect(page.locator('terms-driver-page')).toHaveCount(0);
  }

  await notice.getByText('I agree to updated Terms').click();
  await phone.tap('Accept');
  await phone.rest();
  // Once accepted, the terms can be read again without the notice returning. The clock runs on a
  // little, in case it would come late.
  await phone.goTo('terms-driver-modal');
  await phone.tap('Back');
  await page.clock.runFor(1500);
  await phone.rest();
  await expect(notice).toHaveCount(0);
  expect(await backEnd.calls('accerp-new-terms-driver')).toHaveLength(1);
});
