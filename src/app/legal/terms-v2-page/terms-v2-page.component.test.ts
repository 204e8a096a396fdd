/*
 * Taps a real consent row inside the page and reads the result from the form itself, since the row
 * writes to that same object.
 */
import { openScreen } from '@testing/open-screen';
import { consentForm } from '@core/services/drivers/consent-form';
import { DriverService } from '@core/services/drivers/driver.service';
import { TermsV2PageComponent } from './terms-v2-page.component';

it('a tick carries its own time in UTC, and taking it back clears it', async () => {
  const form = consentForm({ disclosures: [{ key: 'disclosure', checkboxes: ['Read'] }] })!;
  const [box] = form.disclosures[0].checkboxes;
  const screen = await openScreen(TermsV2PageComponent, {
    // The form is in place before the page opens, so the page finds it held and does not ask for
    // one.
    before: ({ get }) => void (get(DriverService).turnGetFormData = form),
  });
  const tapAt = async (time: string, part: string) => {
    vi.setSystemTime(time);
    screen.element.querySelector<HTMLElement>(`consent-row ${part}`)!.click();
    await screen.settle(0);
    return [box.value, box.timestamp];
  };

  // 23:30 at seven hours behind UTC is 06:30 on the next day, so a local date would fail here.
  expect(await tapAt('2030-03-01T23:30:00-07:00', 'outside-html')).toEqual([true, '2030-03-02 06:30:00']);
  expect(await tapAt('2030-03-01T23:31:00-07:00', 'button')).toEqual([false, null]);
  expect(await tapAt('2030-03-01T23:32:00-07:00', 'button')).toEqual([true, '2030-03-02 06:32:00']);
});
