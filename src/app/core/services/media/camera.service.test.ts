/*
 * Runs the camera and permission services against fake permissions and a fake dialog. `start`
 * returns the `answers` object that the fakes read at each call, so a test changes a permission by
 * writing to it, before or after a service has asked.
 */
import { Injector, ViewContainerRef } from '@angular/core';
import { fakeCore, toastTexts } from '@testing/fakes';
import { Dialogs } from '@platform/dialogs';
import { PermissionAnswer, Permissions } from '@platform/permissions';
import { AppService } from '../ui/app.service';
import { CameraService } from './camera.service';
import { LoadingIndicatorService } from '../ui/loading-indicator.service';
import { SystemPermissionsService } from './system-permissions.service';

/**
 * `Injector.NULL` finds no page context, so the dialog opens without an owner.
 */
const page = { injector: Injector.NULL } as ViewContainerRef;

function start() {
  const answers: Record<string, PermissionAnswer> = { photo: 'authorized', location: 'denied' };
  const permissions = {
    check: async (kind: string) => answers[kind],
    request: async (kind: string) => answers[kind],
    // The camera is granted throughout, so a refusal here comes from the photo library.
    requestCamera: async () => true,
  };
  const open = vi.fn(async (): Promise<unknown> => 'photo');
  const core = fakeCore({
    providers: [
      { provide: Permissions, useValue: permissions },
      { provide: Dialogs, useValue: { open } },
    ],
  });
  return { ...core, answers, open, camera: core.get(CameraService), app: core.get(AppService) };
}

describe('photos and permissions', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it('takes no photo without the photo library', async () => {
    const { camera, open, answers } = start();
    answers['photo'] = 'denied';
    expect(await camera.takePictureV2(page)).toBeUndefined();
    expect(open).not.toHaveBeenCalled();
    expect(toastTexts()).toContain('Please allow application to use the camera and gallery');
  });

  it.each([
    ['a photo', async () => 'photo', 'photo'],
    ['a dialog that does not open', () => Promise.reject(new Error('No')), undefined],
  ])('leaves no flag and no loader behind after %s', async (_, result, expected) => {
    const { camera, open, app, get } = start();
    // Both a result and a rejection must pass the `finally` of `openCamera`, which takes back the
    // flags and the loader.
    open.mockImplementation(result);
    expect(await camera.takePictureV2(page)).toBe(expected);
    expect([app.isModalShowed, app.isCameraModalV2Showed, get(LoadingIndicatorService).isIndicatorShow]).toEqual([
      false,
      false,
      false,
    ]);
  });

  it('follows what the user changes in the settings', async () => {
    const { get, answers } = start();
    const permissions = get(SystemPermissionsService);
    const told: boolean[] = [];
    permissions.envPermLocation.subscribe((isAllowed) => told.push(isAllowed));
    expect(await permissions.initPermissionLocation()).toBe(false);
    answers['location'] = 'authorized';
    // There is no second `init` call: the service has to notice the new answer by itself within
    // these 3 seconds.
    await vi.advanceTimersByTimeAsync(3000);
    // One entry for the first answer and one for the change; an unchanged answer isn't told again.
    expect(told).toEqual([false, true]);
  });
});
