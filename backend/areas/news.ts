/*
 * Serves a fixed list of posts as a paged feed. Each request builds the entries anew from the
 * list, with ids and dates worked out from the position, and then cuts out the page asked for.
 */
import type { FastifyInstance } from 'fastify';
import { day, now, utc } from '../clock.ts';
import type { Backend } from '../http.ts';
import { number } from '../http.ts';

/**
 * Each entry holds the title, the picture name and the HTML content. The order matters: a post
 * added at the top takes id 100 and moves the ids and dates of the others down.
 */
const posts: [string, string, string][] = [
  [
    'Weekend pick-ups are here',
    'home',
    `<p>From this week our drivers are on the road on <strong>Saturdays and Sundays</strong> too, from 8 AM to 6 PM.</p>
     <p>Choose the day when you create your job. The price stays the same.</p>`,
  ],
  [
    'How to get a sofa through a narrow door',
    'sofa',
    `<p>Measure first: the door, the hallway and the longest side of the sofa.</p>
     <ul><li>Take off the feet and the cushions.</li><li>Stand the sofa on end and lead with the back.</li>
     <li>Tell your driver about stairs and turns: it is in the address details.</li></ul>`,
  ],
  [
    'Big yellow bags now in more stores',
    'bags',
    `<p>Fill it, close it, and we take it away. One bag holds up to 1500 pounds of debris.</p>
     <p>Find a store near you on <a href="https://bags.vendaro.test/stores">our bag page</a>.</p>`,
  ],
  [
    'Summer heat: we start earlier',
    'desert',
    `<p>Between June and September the first time window begins at 6 AM, so that nobody carries a fridge at noon.</p>`,
  ],
  [
    'Meet our drivers: Dan and his truck',
    'truck-side',
    `<p>Dan has finished more than 900 jobs in Phoenix. His advice for a smooth delivery: clear the way, keep pets
     inside, and have your PIN ready.</p><p>Would you like to drive with us? Write to
     <a href="mailto:support@vendaro.test">support@vendaro.test</a>.</p>`,
  ],
  [
    'What we can and cannot take',
    'boxes',
    `<p>Furniture, appliances, boxes, yard waste and construction debris are welcome. Paint, chemicals, fuel and
     batteries are not: your city has collection days for those.</p>`,
  ],
];

/** The web site's feed, open to all. */
export function news(app: FastifyInstance, backend: Backend): void {
  app.get<{ Params: { count: string; offset: string } }>('/api/news/posts/:count/:offset', (request) => {
    if (backend.world.name === 'empty') return [];
    // The ?? lets a count of 0 stand, which gives an empty page.
    const count = number(request.params.count) ?? 10;
    const offset = number(request.params.offset) ?? 0;
    // Built from the request, so the picture links use the host by which the client reached the
    // server.
    const pictures = `${request.protocol}://${request.host}/api/news/pictures`;
    // The first post has id 100 and is 2 days old, the second 99 and 11 days, the sixth 95 and 47
    // days. The ages count from now, so they stay the same from one request to the next.
    const all = posts.map(([title, picture, content], index) => ({
      post_ID: 100 - index,
      post_title: title,
      post_content: content,
      post_thumbnail: `${pictures}/${picture}.png`,
      post_image: `${pictures}/${picture}.png`,
      post_date: utc(now() - (index * 9 + 2) * day),
    }));
    // With six posts, offset 4 and count 10 give the last two; an offset of 6 or more gives an
    // empty list.
    return all.slice(offset, offset + count);
  });
}
