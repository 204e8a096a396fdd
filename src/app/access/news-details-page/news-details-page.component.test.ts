import { TestBed } from '@angular/core/testing';
import { fakeCore } from '@testing/fakes';
import { NewsPost } from '@core/models/news-post';
import { NewsService } from '@core/services/live/news.service';
import { Links } from '@platform/links';
import { PageContext } from '@platform/page-stack';
import { NewsDetailsPageComponent } from './news-details-page.component';

it('links of a post open outside the app or not at all', async () => {
  const opened: string[] = [];
  const links = {
    // The origin is cut out so that the expected text does not depend on the host and port the
    // tests run on.
    web: async (url: string) => opened.push(url.replace(location.origin, '(site)')),
    mail: async (address: string) => opened.push(`mail ${address}`),
    dial: async (number: string) => opened.push(`dial ${number}`),
  };
  // The id is text, as in a path, while the post below has the number 7; the page has to find it
  // all the same.
  const page = new PageContext('news-details/7', { id: '7' }, {}, {}, () => true);
  const { get } = fakeCore({
    providers: [
      { provide: Links, useValue: links },
      { provide: PageContext, useValue: page },
    ],
  });
  // The last two must open nothing. Of the others, the mail address loses its subject, '%20' in a
  // number becomes a space, and the lone '%', which cannot be decoded, leaves its number as
  // written.
  const addresses = [
    'https://a.test/x',
    '/stores',
    'mailto:b@a.test?subject=Hi',
    'tel:+16025550100',
    'tel:(415)%20555-0100',
    'tel:5550100%',
    '#top',
    'http://[',
  ];
  // The bold text inside makes the click land on a child of the link, so a handler that looks only
  // at the event's target would miss it.
  const content = addresses.map((address) => `<a href="${address}"><b>link</b></a>`).join('');
  get(NewsService).newsArray = [new NewsPost({ post_ID: 7, post_title: 'A &amp; <i>B</i>', post_content: content })];
  const view = TestBed.createComponent(NewsDetailsPageComponent);
  // The first pass starts ngOnInit, whose promise delivers the post; only the second one renders
  // it.
  view.detectChanges();
  await view.whenStable();
  view.detectChanges();

  const element: HTMLElement = view.nativeElement;
  // The title is shown as plain text, so its entity and tags stay visible as characters.
  expect(element.querySelector('h2')!.textContent).toBe('A &amp; <i>B</i>');
  for (const link of element.querySelectorAll('a b')) {
    // An event that is not cancelable would keep defaultPrevented false whatever the page did.
    const click = new MouseEvent('click', { bubbles: true, cancelable: true });
    link.dispatchEvent(click);
    // This holds for the ignored links as well: none may navigate the app's own web view.
    expect(click.defaultPrevented).toBe(true);
  }
  expect(opened).toEqual([
    'https://a.test/x',
    '(site)/stores',
    'mail b@a.test',
    'dial +16025550100',
    'dial (415) 555-0100',
    'dial 5550100%',
  ]);
});
