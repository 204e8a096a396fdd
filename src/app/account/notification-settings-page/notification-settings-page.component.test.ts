import { openScreen } from '@testing/open-screen';
import { NotificationSettingsPageComponent } from './notification-settings-page.component';

const [SMS, EMAIL, NEWSLETTER] = [0, 1, 5];
const alerts = (sms: boolean, email: boolean) => ({ jobStatusUpdatesViaSMS: sms, jobStatusUpdatesViaEmail: email });
const usual = {
  ...alerts(true, true),
  onlyShowNameToAssignedDrivers: false,
  onlyShowImageToAssignedDrivers: false,
  disclosePhoneNumber: true,
  newsletters: true,
};

describe('the notification settings', () => {
  it.each([
    ['no settings as the usual ones', null, [], usual],
    ['both channels off as stored, and no key that is missing', alerts(false, false), [], alerts(false, false)],
    ['a missing key once it is tapped', {}, [NEWSLETTER], { newsletters: true }],
    ['e-mail when the last text message goes', alerts(false, false), [SMS, SMS], alerts(false, true)],
    ['text messages when the last e-mail goes', alerts(true, true), [SMS, EMAIL], alerts(true, false)],
  ])('saves %s', async (_case, settings, taps, body) => {
    const user = { uuid: 'me', settings };
    const screen = await openScreen(NotificationSettingsPageComponent, {
      user,
      answers: { 'main/user': { json: { data: user } } },
    });
    for (const box of taps) screen.element.querySelectorAll<HTMLElement>('[role=checkbox]')[box].click();
    await screen.tap('SAVE');
    expect(screen.http.to('auth-consumer/settings').map((sent) => JSON.parse(sent.body as string))).toEqual([body]);
    expect(screen.isOpen()).toBe(false);
  });
});
