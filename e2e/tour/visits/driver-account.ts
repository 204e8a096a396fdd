/*
 * Visits to the driver's account, working hours and other settings. The account page is entered
 * from the status page, and one variant changes the signed-in user inside the app. The working
 * hours are shown as stored, with a prepared answer, and with the editor of one day open.
 */
import { dayEditor, weekday } from '../../steps/availability.ts';
import type { Phone } from '../../phone.ts';
import { driver, type Visit } from '../visit.ts';

/**
 * Waits for the editor, so that a step may tap inside it straight afterwards.
 */
async function openWednesday(phone: Phone): Promise<void> {
  await weekday(phone, 'Wednesday').click();
  await dayEditor(phone).waitFor();
}

export const visits: Visit[] = [
  {
    who: driver,
    address: 'driver_account_page',
    before: (phone) => phone.goTo('driver_status'),
    open: (phone) => phone.tap('Account'),
  },
  {
    who: driver,
    address: 'driver_account_page',
    name: 'long name',
    steps: (phone) =>
      phone.inApp((app) => {
        // The user is changed in place and keeps the other fields; the event comes last, so
        // listeners read the new name.
        const user = app.get('SessionService').currentUser!;
        Object.assign(user, { name: 'Maximiliana Featherstonehaugh-Villanueva', profileImage: '' });
        app.get('UserService').envEditProfile.emit('edit');
      }),
  },
  { who: driver, address: 'driver_working_hours' },
  {
    who: driver,
    address: 'driver_working_hours',
    name: 'widest hours',
    // The rule must exist before the page asks for the hours; 10:00 to 22:00 gives two-digit hours
    // at both ends.
    before: (phone) =>
      phone.backEnd.rule({
        path: '/work-hours/',
        status: 200,
        body: { data: [{ day: 3, startTime: '10:00:00', endTime: '22:00:00' }] },
      }),
  },
  { who: driver, address: 'driver_working_hours', name: 'day editor', steps: openWednesday },
  {
    who: driver,
    address: 'driver_working_hours',
    name: 'time wheel',
    steps: async (phone) => {
      await openWednesday(phone);
      await phone.tap('START TIME');
    },
  },
  { who: driver, address: 'driver_working_dey' },
  { who: driver, address: 'driver-other-settings' },
  { who: driver, address: 'driver-other-settings-sign_ip' },
];
