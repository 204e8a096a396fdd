/*
 * Drives AppDialogs through the events of AppService inside a fake core, with a ModalService that
 * answers what a test chooses. `start` signs a driver in, connects `listen` and returns the fakes;
 * a test then emits an event or calls a warning method and reads what reached the back end, the
 * router or the modal. Time is faked, so waits inside the dialogs pass only when a test advances
 * the clock.
 */
import { ViewContainerRef } from '@angular/core';
import { fakeCore } from '@testing/fakes';
import { AuthToken } from '../models/auth-token';
import { MessageModalNativeResult } from '../models/dialogs';
import { User } from '../models/user';
import { AppService } from '../services/ui/app.service';
import { DriverService } from '../services/drivers/driver.service';
import { JobService } from '../services/jobs/job.service';
import { ModalService } from '../services/ui/modal.service';
import { SessionService } from '../services/session/session.service';
import { AppDialogs } from './app-dialogs';

const TOLD = 'validation-for-support-sent-to-app';

function start(result?: MessageModalNativeResult) {
  // The message dialog resolves to the chosen result, while a fixed warning rejects at once, which
  // sends `warn` into the branch that emits the closing event itself.
  const modal = {
    showMessageModalNativeModal: vi.fn(async () => result),
    showFixedModal: vi.fn(async () => Promise.reject()),
  };
  const core = fakeCore({
    answers: { 'main/user': { json: { uuid: 'u1', driver: { validationForSupportSentToApp: true } } } },
    providers: [
      { provide: ModalService, useValue: modal },
      { provide: JobService, useValue: {} },
      { provide: DriverService, useValue: { enterDriverSide: () => {} } },
    ],
  });
  const session = core.get(SessionService);
  session.saveToken(new AuthToken({ access_token: 'a', expires_in: 3600 }));
  session.currentUser = new User({ uuid: 'u1', driver: {} });
  core.get(AppDialogs).listen({} as ViewContainerRef);
  return { ...core, app: core.get(AppService), session, modal };
}

describe('AppDialogs', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  // Only a result that proves the notice was seen counts as told. For SYSTEM or undefined the
  // flag, set before the dialog opens, is taken back.
  it.each<[MessageModalNativeResult | undefined, number, string[]]>([
    ['CANCEL', 1, ['driver_vehicle_editor_page_sign_ip']],
    ['CLOSE-BTN', 1, []],
    ['SYSTEM', 0, []],
    [undefined, 0, []],
  ])(
    'tells the back end of a validation once it was seen, and moves the driver only on request: %s',
    async (result, told, path) => {
      const { app, http, visited, session, storage } = start(result);
      app.envOpenModerateInformation.emit();
      // `startDriving` waits 200 ms before it navigates, so a shorter step would leave `visited`
      // empty in the CANCEL row. The preload of the warnings at 1000 ms is not reached.
      await vi.advanceTimersByTimeAsync(200);
      expect(http.to(TOLD)).toHaveLength(told);
      expect(visited).toEqual(path);
      expect(session.currentUser!.driver!.validationForSupportSentToApp).toBe(told === 1);
      // The next start announces what the stored profile says was not told.
      const stored = JSON.parse(storage.get('currentUser') ?? '{}');
      expect(!!stored.driver?.validationForSupportSentToApp).toBe(told === 1);
    },
  );

  it('leaves the validation to the under-review page', async () => {
    const { app, http, modal } = start('CANCEL');
    await app.goRoute(['moderate-information']);
    // The path is read as soon as the event arrives, so leaving the page right afterwards no
    // longer changes the choice to skip the dialog.
    app.envOpenModerateInformation.emit();
    await app.goRoute(['driver-welcome-to-vendaro-page']);
    await vi.advanceTimersByTimeAsync(200);
    expect(http.to(TOLD)).toHaveLength(1);
    expect(modal.showMessageModalNativeModal).not.toHaveBeenCalled();
  });

  it('warns of no lost connection that is back', async () => {
    const { app, network, modal } = start();
    const waiting = app.goWarningTimeout();
    network.changes.next('none');
    network.changes.next('wifi');
    await waiting;
    await app.goWarningNetworkMonitoring();
    // The one call belongs to the timeout warning. The network warning finds the connection back
    // and emits its closing event instead of opening.
    expect(modal.showFixedModal).toHaveBeenCalledTimes(1);
  });

  it('closes an open notice once the app is outdated', () => {
    const { app } = start();
    const closeNotice = vi.fn();
    app.envCloseCurrentModal.subscribe(closeNotice);
    app.envPublishNewVersionApp.emit();
    expect(closeNotice).toHaveBeenCalledOnce();
  });

  it('lets nobody wait for a warning that does not open', async () => {
    const { app } = start();
    await app.goWarningTimeout();
    expect([app.isOpenWarningTimeout, app.isModalShowed]).toEqual([false, false]);
  });
});
