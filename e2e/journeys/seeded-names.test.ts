/*
 * Opens pages with a seeded name in the address and expects the matching uuid in the path that
 * results.
 */
import { jobUuid, personUuid } from '../../backend/state.ts';
import { test } from '../app.ts';

test('an address takes a seeded job or person by name, and only in place of a uuid', async ({ phone }) => {
  await phone.signIn('customer@vendaro.test');
  await phone.seePage('tab_home');
  // In the first path "driver" is the middle part and must stay; in the second it stands where a
  // uuid belongs and is replaced.
  for (const [asked, opened] of [
    ['history_detail/driver/rated', `history_detail/driver/${jobUuid('rated')}`],
    ['driver-profile-viewer-page/driver', `driver-profile-viewer-page/${personUuid('driver')}`],
  ] as const) {
    await phone.open(asked);
    await phone.seePage(opened);
  }
});
