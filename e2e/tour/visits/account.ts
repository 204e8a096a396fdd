/*
 * Describes visits to the account page, the profile editor in several states and the notification
 * settings. Rows that share an address carry a `name`, since `findVisits` throws on two equal
 * titles.
 */
import { customer, driver, type Visit } from '../visit.ts';

const editor = 'consumer_edit_profile';

export const visits: Visit[] = [
  { who: customer, address: 'tab_to_account', open: (phone) => phone.tap('Account') },
  {
    who: customer,
    address: editor,
    // The entry to tap is on the account page, so the way there comes first and `open` is left
    // with the one tap.
    before: (phone) => phone.goTo('tab_to_account'),
    open: (phone) => phone.tap('Edit profile'),
  },
  { who: driver, address: editor, name: 'locked names' },
  { who: customer, address: editor, name: 'gender', steps: (phone) => phone.tap('Gender') },
  { who: customer, address: editor, name: 'delete', steps: (phone) => phone.tap('Delete account') },
  {
    who: { name: 'new', role: 'consumer' },
    address: editor,
    name: 'deleted',
    steps: async (phone) => {
      await phone.tap('Delete account');
      await phone.page.getByPlaceholder('Please enter DELETE here').fill('DELETE');
      await phone.tap('Yes delete');
      // Waits for the last message, or the checks could still meet the dialog before it.
      await phone.page.getByText('Your account has been deleted').waitFor();
    },
  },
  { who: { name: 'profile', role: 'driver' }, address: 'consumer_edit_profile_load' },
  {
    who: customer,
    address: 'consumer_notification_settings',
    before: (phone) => phone.goTo('tab_to_account'),
    open: (phone) => phone.tap('Notification settings'),
  },
];
