/*
 * Describes visits to the pages around signing in and signing up, and to some that a customer
 * meets afterwards. Each row starts the app anew for its `who`, so it can't build on the row above
 * it. A page that needs another one first gets it from its own `before`.
 */
import { customer, nobody, type Visit } from '../visit.ts';

export const visits: Visit[] = [
  { who: nobody, address: '' },
  { who: nobody, address: '', name: 'sign-up choice', steps: (phone) => phone.tap('Sign up') },
  { who: nobody, address: 'login' },
  { who: nobody, address: 'driver-login' },
  {
    who: nobody,
    address: 'consumer_forgot_password',
    // Without a `before`, this tap falls on the screen that the start itself brings.
    open: (phone) => phone.tap('Forgot password'),
    // Playwright fills only an unambiguous match, so the page must have exactly one textbox.
    steps: ({ page }) => page.getByRole('textbox').fill('customer@vendaro.test'),
  },
  { who: nobody, address: 'driver-forgot-password' },
  { who: nobody, address: 'consumer_sigh_up' },
  { who: nobody, address: 'phone-confirmation-send?type=consumer' },
  { who: nobody, address: 'phone-confirmation-code-send' },
  { who: nobody, address: 'special' },
  { who: nobody, address: 'retailer' },
  { who: customer, address: 'consumer-special-login-confirmation' },
  { who: customer, address: 'consumer-retailers-confirmation' },
  { who: customer, address: 'start-menu' },
  { who: customer, address: 'consumer_change_your_password' },
  { who: customer, address: 'new-app-version' },
  { who: customer, address: 'news' },
  { who: customer, address: 'news-details/100', before: (phone) => phone.goTo('news') },
];
