/*
 * Feeds the news page three made-up posts and checks that a post's HTML cannot act on the app that
 * shows it. One post carries a script, event handlers and a `javascript:` link that would change
 * the page title, next to one ordinary link. The list is checked first, then the trap is opened
 * and clicked, and at the end the recorded calls show that the feed was fetched without the user's
 * authorization.
 */
import { expect, test } from '../app.ts';

/**
 * The id is also the day of the month, so it must stay between 1 and 9: 5 gives `2021-03-05`,
 * shown as 5 March 2021.
 */
const post = (id: number, title: string, picture: string, content = '<p>Text</p>') => ({
  post_ID: id,
  post_title: title,
  post_content: content,
  post_thumbnail: picture,
  post_image: picture,
  post_date: `2021-03-0${id} 12:00:00`,
});

test('the news: foreign posts can neither run scripts, nor replace the app, nor see who is signed in', async ({
  phone,
  backEnd,
}) => {
  const picture = `${backEnd.address}/api/news/pictures/sofa.png`;
  const trap = `<p onclick="document.title = 'caught'">Click me</p><img src="/nothing" onerror="document.title = 'caught'">
    <script>document.title = 'caught'</script><a href="javascript:document.title = 'caught'">Win</a>
    <a href="${backEnd.address}/api/news/posts/0/0">Our web site</a>`;
  await backEnd.rule({
    method: 'GET',
    path: '/api/news/posts/10/0',
    body: [post(5, 'A trap', picture, trap), post(3, 'No picture', `${picture}.gone`), post(4, 'Third', picture)],
  });
  const { page } = phone;
  await phone.signIn('new@vendaro.test');
  await page.getByRole('button', { name: 'NEWS' }).click();

  const cards = page.locator('news-page li');
  await expect(cards.locator('strong')).toHaveText(['A trap', 'No picture', 'Third']);
  await expect(cards.nth(0)).toContainText('5 March 2021');
  await expect(cards.locator('img')).toHaveCount(2);
  // The card without a working picture gives the space to its text, so its title starts further
  // left than on the first card.
  const textLeft = async (card: number) => (await cards.nth(card).locator('strong').boundingBox())!.x;
  expect(await textLeft(1)).toBeLessThan(await textLeft(0));

  await cards.nth(0).click();
  await expect(page.getByRole('heading', { name: 'A trap' })).toBeVisible();
  const address = page.url();
  await page.getByText('Click me').click();
  await page.getByText('Win').click();
  // Waiting starts before the click, or the popup could open unheard. The link must open there
  // while the app keeps its address.
  const opened = page.waitForEvent('popup');
  await page.getByRole('link', { name: 'Our web site' }).click();
  expect((await opened).url()).toContain('/api/news/posts/0/0');
  expect(page.url()).toBe(address);
  await expect(page).not.toHaveTitle('caught');

  const feed = await backEnd.calls('/api/news/');
  // Without this count, an empty feed would let the next check pass.
  expect(feed.length).toBeGreaterThan(3);
  expect(feed.filter(({ headers }) => headers['authorization'])).toEqual([]);

  await page.locator('news-details-page').getByRole('button', { name: 'Back' }).click();
  await expect(cards).toHaveCount(3);
});
