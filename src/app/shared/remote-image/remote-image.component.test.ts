/*
 * Drives the picture component with a fake media service whose answers the test settles by hand,
 * and with fake timers in place of the wait before a retry. `openImage` returns the controls:
 * `show` sets a path, `asked` holds the requests, and `shownAfter` reads what is on screen.
 */
import { TestBed } from '@angular/core/testing';
import { MediaService } from '@core/services/media/media.service';
import { fakeCore } from '../../../testing/fakes';
import { RemoteImageComponent } from './remote-image.component';

function openImage() {
  // One entry for each call to the service, in order, so a test can answer them late or out of
  // turn.
  const asked: { resolve(data: string): void; reject(): void }[] = [];
  const transportWeb = () => new Promise((resolve, reject) => asked.push({ resolve, reject }));
  fakeCore({ providers: [{ provide: MediaService, useValue: { transportWeb } }] });
  const fixture = TestBed.createComponent(RemoteImageComponent);
  const show = (path: string | null) => {
    fixture.componentRef.setInput('path', path);
    fixture.detectChanges();
  };
  const shownAfter = async (ms = 0) => {
    // Even 0 ms lets settled promises run their callbacks before the view is drawn again.
    await vi.advanceTimersByTimeAsync(ms);
    fixture.detectChanges();
    return fixture.nativeElement.querySelector('.picture')?.getAttribute('src');
  };
  return { asked, fixture, show, shownAfter };
}

describe('remote-image', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it('never shows the picture of an earlier path', async () => {
    const { asked, show, shownAfter } = openImage();
    show('sofa.png');
    show('lamp.png');
    asked[1].resolve('data:lamp');
    // The answer to the earlier path comes last and must not replace the lamp.
    asked[0].resolve('data:sofa');
    expect(await shownAfter()).toBe('data:lamp');
    show('table.png');
    // The new request is still open, so the lamp has to be gone already.
    expect(await shownAfter()).toBeUndefined();
  });

  it('tries once more after a failure, but not when it has gone', async () => {
    const { asked, fixture, show, shownAfter } = openImage();
    show('sofa.png');
    asked[0].reject();
    expect(await shownAfter(10000)).toBeUndefined();
    asked[1].resolve('data:sofa');
    expect(await shownAfter()).toBe('data:sofa');

    show('lamp.png');
    asked[2].reject();
    // Lets the failure arrive, so that the wait for the retry is running when the component is
    // destroyed.
    await shownAfter();
    fixture.destroy();
    await vi.advanceTimersByTimeAsync(10000);
    // Two requests for the sofa and one for the lamp; a fourth would be a retry that outlived the
    // component.
    expect(asked).toHaveLength(3);
  });
});
