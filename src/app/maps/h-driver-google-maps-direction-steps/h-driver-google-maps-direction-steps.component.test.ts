/*
 * Renders the direction steps and sets the route fields of AppService directly, as a new route
 * would. One case checks the text and icons of the turns, the other the arrival time against a
 * faked clock.
 */
import { AppService } from '@core/services/ui/app.service';
import { openScreen } from '@testing/open-screen';
import { HDriverGoogleMapsDirectionStepsComponent } from './h-driver-google-maps-direction-steps.component';

describe('the direction steps', () => {
  it('shows the first two turns as plain text', async () => {
    const { element, get, settle } = await openScreen(HDriverGoogleMapsDirectionStepsComponent);
    // The first step mixes tags with escaped characters, the second brings a picture and a script,
    // and the third must not appear.
    get(AppService).steps = [
      { html_instructions: 'Turn <b>left</b><div>Pass A &amp; B &lt;i&gt;</div>', maneuver: 'turn-left' },
      { html_instructions: 'Take the ferry<img src="x"><script>run()</script>', maneuver: 'ferry' },
      { html_instructions: 'Arrive' },
    ];
    await settle();
    const words = [...element.querySelectorAll('.words')].map((one) => one.textContent);
    expect(words).toEqual(['Turn left Pass A & B <i>', 'Take the ferry']);
    const icons = [...element.querySelectorAll('img')].map(({ src }) => src.split('/').at(-1));
    // Two icons in all also prove that the picture inside the instruction wasn't drawn. A ferry
    // has no icon of its own and gets the straight one.
    expect(icons).toEqual(['dir-turn-left.svg', 'dir-straight.svg']);
  });

  it('lets the arrival time move on with the clock', async () => {
    const { element, get, settle } = await openScreen(HDriverGoogleMapsDirectionStepsComponent);
    expect(element.textContent.trim()).toBe('away (ETA: --:--)');
    // 540 seconds after 23:50 is 23:59. Two more minutes of clock time, with the same duration,
    // give 12:01 am.
    vi.setSystemTime(new Date(2026, 0, 1, 23, 50));
    get(AppService).durationInTraffic = { text: '9 mins', value: 540 };
    await settle();
    expect(element.textContent.trim()).toBe('9 mins away (ETA: 11:59 pm)');
    await settle(120_000);
    expect(element.textContent).toContain('12:01 am');
  });
});
