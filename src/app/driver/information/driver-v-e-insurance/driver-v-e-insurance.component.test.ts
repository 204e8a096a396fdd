/*
 * Tests the insurance form on its own, with a stored vehicle whose policy runs out a given number
 * of days from today. openForm builds the profile and the answers of the back end, and the tests
 * then look at requests, camera calls and whether the form is still open.
 */
import { dayText } from '@core/models/dates';
import { CameraService } from '@core/services/media/camera.service';
import { MediaService } from '@core/services/media/media.service';
import { openScreen } from '@testing/open-screen';
import { addDays } from 'date-fns';
import { DriverVEInsuranceComponent } from './driver-v-e-insurance.component';

/** With no hub before it, so that it loads the lists itself. */
function openForm(daysLeft: number, listStatus = 200) {
  // The expiry date is counted from today, so the cases keep their meaning on whatever day they
  // run.
  const vehicle = {
    uuid: 'truck',
    insuranceProvider: 'Mutual',
    insurancePolicyNumber: 'P1',
    insuranceExpiryDate: dayText(addDays(new Date(), daysLeft)),
    insuranceImagePath: '/media/get/card.png',
  };
  const user = { uuid: 'me', driver: { vehicles: [vehicle] } };
  return openScreen(DriverVEInsuranceComponent, {
    user,
    // Puts the stored card picture in place before the form opens, so that the photo need not be
    // fetched.
    before: ({ get }) =>
      get(MediaService).setImageSourse('insurance.cardImagePath', vehicle.insuranceImagePath, 'data:,'),
    answers: {
      'vehicle-models': { status: listStatus, json: { data: [], vehicleTypes: [], brands: [] } },
      'states?count=10000': { json: { data: [{ id: 4, name: 'Arizona' }] } },
      '/user': { json: { data: user } },
    },
  });
}

describe('the insurance form', () => {
  // A policy that ends today is refused and the form stays open; one that ends tomorrow is saved
  // once and the form closes.
  it.each([
    [0, 0],
    [1, 1],
  ])('saves a policy with %i days left %i times', async (daysLeft, saves) => {
    const screen = await openForm(daysLeft);
    await screen.tap('Confirm');
    expect(screen.http.to('truck/insurance-info')).toHaveLength(saves);
    expect(screen.isOpen()).toBe(!saves);
  });

  it('opens the camera only once the stored photo has come or failed', async () => {
    onTestFinished(() => void vi.restoreAllMocks());
    let fail!: () => void;
    // The promise is made at once, which sets fail before the form opens, and it stays pending
    // until the test rejects it.
    vi.spyOn(MediaService.prototype, 'transportWebV2').mockReturnValue(new Promise((_, reject) => (fail = reject)));
    const camera = vi.spyOn(CameraService.prototype, 'takePictureV2').mockResolvedValue(undefined);
    const screen = await openForm(1);
    const tile = screen.element.querySelector<HTMLElement>('photo-slot button')!;
    tile.click();
    expect(camera).not.toHaveBeenCalled();
    // A failed photo frees the tile as well as one that has come, so the second tap reaches the
    // camera.
    fail();
    await screen.settle();
    tile.click();
    expect(camera).toHaveBeenCalledOnce();
  });

  it('closes rather than stand blank when the lists do not come', async () => {
    const screen = await openForm(1, 422);
    await screen.settle();
    expect(screen.isOpen()).toBe(false);
  });
});
