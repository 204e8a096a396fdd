/*
 * Tests the message dialog and its photo upload with fake timers, a fake camera and a queue of
 * upload results. `open` mounts the dialog, waits until its buttons are there and returns
 * `settle`, which moves the clock and renders again. Photos are numbered as they are taken, so a
 * test can tell which picture belongs to which upload.
 */
import { CameraService } from '@core/services/media/camera.service';
import { MediaService, UploadAnswer } from '@core/services/media/media.service';
import { toastTexts } from '@testing/fakes';
import { openDialog } from '@testing/open-dialog';
import { HMessageModalV2Component } from './h-message-modal-v2.component';

const WARNING = 'Please upload a photo.';
const PHOTO = 'Upload a photo of item';

describe('modal message dialog', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => {
    // Must come before the real timers return, because callbacks still waiting on the fake clock
    // would not run afterwards.
    vi.runAllTimers(); // the toasts go
    vi.useRealTimers();
  });

  /** Photos are called after the order in which they are taken: "photo 1", "photo 2". */
  async function open(context: object, uploads: (() => Promise<UploadAnswer>)[] = []) {
    let taken = 0;
    const camera = { takePictureV2: async () => `photo ${++taken}`, getBase64: (picture: unknown) => picture };
    // Takes the next prepared upload from the front of the list. A test has to supply one for each
    // photo it uploads.
    const media = { dataUploadImage: () => uploads.shift()!() };
    const dialog = openDialog(HMessageModalV2Component, context, {
      providers: [
        { provide: CameraService, useValue: camera },
        { provide: MediaService, useValue: media },
      ],
    });
    // Lets pending promises run even with 0 ms, then renders what they changed.
    const settle = async (ms = 0) => {
      await vi.advanceTimersByTimeAsync(ms);
      dialog.fixture.detectChanges();
    };
    // The dialog starts without buttons; they are expected after 300 ms, so a tap before that
    // would find none.
    expect(dialog.element.querySelector('button')).toBeNull();
    await settle(300);
    return { ...dialog, settle };
  }

  it('answers a plain message with OK', async () => {
    const { element, answers, tap } = await open({ messages: [{ style: 'default', message: 'Sent.' }] });
    expect(element.querySelectorAll('h-button')).toHaveLength(1);
    tap('YES CANCEL');
    expect(answers).toEqual(['OK']);
  });

  it('asks for a photo until one is uploaded, and answers that one', async () => {
    // An answer without a `path` counts as a failure just like a rejected promise, and each of the
    // two adds one toast.
    const refused = async () => ({});
    const broken = () => Promise.reject(new Error('no answer'));
    const stored = async () => ({ path: 'media/3.jpeg' });
    const { element, answers, tap, settle } = await open({ type: 'upload-img', okLabelBtn: 'OK' }, [
      refused,
      broken,
      stored,
    ]);
    tap('OK');
    expect(element.textContent).toContain(WARNING);
    // OK is tapped after both failures and must not close the dialog, as the empty list of answers
    // confirms.
    for (const failures of [1, 2]) {
      tap(PHOTO);
      await settle();
      expect(element.querySelector('.photo'), 'a photo that was not stored').toBeNull();
      expect(toastTexts()).toHaveLength(failures);
      tap('OK');
    }
    expect(answers).toEqual([]);

    tap(PHOTO);
    await settle();
    expect(element.textContent).not.toContain(WARNING);
    tap('OK');
    // Two failed attempts used up "photo 1" and "photo 2", so the stored path must come with
    // "photo 3".
    expect(answers).toEqual([{ btn: 'OK', imgObj: { url: 'media/3.jpeg', base64: 'photo 3' } }]);
  });

  // The upload never settles, which holds the dialog in its waiting state. The new picture is
  // already on show while the old path 'media/old.jpeg' is the last one stored, so an OK here
  // could mix the two.
  it('blocks its buttons while a photo is on its way, and never pairs it with the path of the one before', async () => {
    const { element, answers, tap, settle } = await open(
      { type: 'upload-img', okLabelBtn: 'OK', imgObj: { url: 'media/old.jpeg', base64: 'old' } },
      [() => new Promise(() => {})],
    );
    tap(PHOTO);
    await settle();
    expect(element.querySelector<HTMLImageElement>('.photo')!.getAttribute('src')).toBe('photo 1');
    expect(element.querySelector('dialog-card')!.hasAttribute('inert')).toBe(true);
    tap('OK');
    expect(answers).toEqual([]);
  });

  it('stays silent when an upload fails after it has closed', async () => {
    let fail!: () => void;
    // Keeps the reject function, so that the test itself decides when the upload fails.
    const { fixture, tap, settle } = await open({ type: 'upload-img' }, [
      () => new Promise((_, reject) => (fail = () => reject(new Error('late')))),
    ]);
    tap(PHOTO);
    await settle();
    // The order is the point: the component is gone before the upload fails.
    fixture.destroy();
    fail();
    // Gives the rejection time to reach its handlers; checked sooner, the list of toasts would be
    // empty in any case.
    await vi.advanceTimersByTimeAsync(0);
    expect(toastTexts()).toEqual([]);
  });
});
