/*
 * Drives the camera dialog through its buttons with a faked camera, photo library and error log,
 * and checks what it answers. `answers` gathers the values the dialog closes with, so an empty
 * list means that it is still open. The canvas context is faked as well, so that turning a photo
 * leaves a record in `turns` and needs no real drawing.
 */
import { AppService } from '@core/services/ui/app.service';
import { ErrorLogsService } from '@core/services/session/error-logs.service';
import { OrientationCode, OrientationService } from '@core/services/media/orientation.service';
import { CameraView } from '@platform/camera-view';
import { PhotoLibrary } from '@platform/photo-library';
import { toastTexts } from '@testing/fakes';
import { openDialog } from '@testing/open-dialog';
import { CameraModalV2Component } from './h-camera-modal-v2.component';

const SHUTTER = 'Take photo';
const LIBRARY = 'Choose a photo from the library';

function fakePicture(): HTMLCanvasElement {
  const picture = document.createElement('canvas');
  picture.width = 960;
  picture.height = 1280;
  return picture;
}

describe('camera dialog', () => {
  // Each test passes its own `capture`, and a `file` when the library is to return one; without
  // it, `pick` gives undefined, as if nothing was chosen.
  function open(capture: (options?: object) => HTMLCanvasElement, file?: Blob) {
    const logged: unknown[] = [];
    const dialog = openDialog(
      CameraModalV2Component,
      {},
      {
        providers: [
          { provide: CameraView, useValue: { start: async () => {}, stop: () => {}, capture } },
          { provide: PhotoLibrary, useValue: { pick: async () => file } },
          {
            provide: ErrorLogsService,
            useValue: { writeError: async (method: string, ..._rest: unknown[]) => logged.push(method) },
          },
        ],
      },
    );
    // The faked `start` feeds no stream, so the event that announces the first picture is sent by
    // hand.
    dialog.element.querySelector('video')!.dispatchEvent(new Event('loadeddata'));
    dialog.fixture.detectChanges();
    return { ...dialog, logged };
  }

  let turns: string[];
  beforeEach(() => {
    turns = [];
    const context = {
      // Keeps the first four values of the matrix, which hold the rotation, and leaves out the
      // shift.
      setTransform: (...matrix: number[]) => turns.push(matrix.slice(0, 4).join()),
      drawImage: () => {},
    };
    vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(context as never);
  });
  afterEach(() => void vi.restoreAllMocks());

  // Controls and photo turn in opposite directions: for code 1 the controls get 90deg and the
  // photo -90. A quarter turn swaps the sides, so 960 by 1280 becomes 1280 by 960; codes -1 and 0
  // leave the photo as it is.
  it.each<{ code: OrientationCode; controls: string; turned: string[]; size: number[] }>([
    { code: -1, controls: '0deg', turned: [], size: [960, 1280] },
    { code: 0, controls: '0deg', turned: [], size: [960, 1280] },
    { code: 1, controls: '90deg', turned: ['0,-1,1,0'], size: [1280, 960] },
    { code: 2, controls: '-90deg', turned: ['0,1,-1,0'], size: [1280, 960] },
  ])('held as $code, its controls turn by $controls and the photo back', ({ code, controls, turned, size }) => {
    const { get, fixture, element, answers, tap } = open(fakePicture);
    get(OrientationService).idOrientation = code;
    fixture.detectChanges();
    expect(element.style.getPropertyValue('--turn')).toBe(controls);
    tap(SHUTTER);
    const [{ width, height }] = answers as HTMLCanvasElement[];
    expect([width, height]).toEqual(size);
    expect(turns).toEqual(turned);
  });

  it('tries a refused photo once more without options, and stays open when that fails too', () => {
    const asked: unknown[] = [];
    const { answers, logged, tap } = open((options) => {
      asked.push(options);
      // Calls 1 to 3 throw. The first tap uses up two of them and fails; the second tap fails once
      // more with options and then succeeds on call 4, without them.
      if (asked.length < 4) throw new Error('busy');
      return fakePicture();
    });
    tap(SHUTTER);
    expect(asked).toEqual([{ height: 1280 }, undefined]);
    // One entry for each attempt, so the log tells the first try from the second.
    expect(logged).toEqual(['', 'takePicture']);
    expect(answers).toEqual([]);
    tap(SHUTTER);
    expect(answers).toHaveLength(1);
  });

  it('answers null for a picture that can not be read, and nothing changes when none is picked', async () => {
    // Text in place of image data makes decoding fail. That takes time, hence the `waitFor` below.
    const unreadable = open(fakePicture, new Blob(['no picture']));
    unreadable.tap(LIBRARY);
    await vi.waitFor(() => expect(unreadable.answers).toEqual([null]));
    expect(unreadable.logged).toEqual(['loadImage']);
    expect(toastTexts()).toContain('Error getting image source from asset');

    const canceled = open(fakePicture);
    canceled.tap(LIBRARY);
    await canceled.fixture.whenStable();
    expect(canceled.answers).toEqual([]);
  });

  it('closes on the back key', () => {
    const { get, answers } = open(fakePicture);
    get(AppService).envBackButtonTapped.emit();
    // Closing without an answer is recorded as undefined, which differs from the null of an
    // unreadable picture.
    expect(answers).toEqual([undefined]);
  });
});
