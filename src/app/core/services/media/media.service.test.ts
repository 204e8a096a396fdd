/*
 * Checks how `MediaService` downloads and keeps pictures: the order of servers and the retry, the
 * handling of the data, and the rules of its cache. `create` builds the service by hand from plain
 * fakes, whose picture request fails unless a test says otherwise. The first tests run the real
 * `transportWeb`; the cache tests replace it, so that they decide how and when a download ends.
 */
import { Subject } from 'rxjs';
import { vi } from 'vitest';
import { MediaService } from './media.service';

function create(connection = 'wifi') {
  const http = {
    textVersion: '1 a',
    refreshTocken: vi.fn().mockResolvedValue(true),
    quietly: (ask: () => unknown) => ask(),
  };
  const env = { env: { mediaUrl1: 'https://one', mediaUrl2: 'https://two' } };
  const session = { token: { token_type: 'Bearer', access_token: 'secret' }, envSessionWiped: new Subject<void>() };
  const requests = { getBlob: vi.fn().mockRejectedValue(new Error('no picture')) };
  // In the order of the constructor's parameters; the cast below hides a mismatch from the type
  // check.
  const parts = [http, env, session, requests, { type: connection }];
  const service = new MediaService(...(parts as unknown as ConstructorParameters<typeof MediaService>));
  return { service, http, requests, session };
}

describe('MediaService', () => {
  it('tries both servers, and once more after a pause, and gives the token to no other host', async () => {
    vi.useFakeTimers();
    const { service, requests } = create();
    // The expectation is attached before the clock moves, so that the rejection finds a handler.
    // Of the address only `pic.jpeg` is used: host, folder and query are gone from the URLs below.
    const failed = expect(service.transportWeb('https://evil.test/a/pic.jpeg?x', 'thumbnail')).rejects.toThrow();
    await vi.advanceTimersByTimeAsync(9999);
    const once = ['https://one/media/thumbnail/pic.jpeg', 'https://two/media/thumbnail/pic.jpeg'];
    expect(requests.getBlob.mock.calls.map(([url]) => url)).toEqual(once);
    // The second round starts at 10,000 ms: at 9,999 there were 2 requests, now there are 4.
    await vi.advanceTimersByTimeAsync(1);
    await failed;
    expect(requests.getBlob.mock.calls.map(([url]) => url)).toEqual([...once, ...once]);
    vi.useRealTimers();
  });

  it('takes a JPEG as it is, whatever its server calls it, and for a broken one asks the second server', async () => {
    const { service, requests } = create();
    requests.getBlob.mockResolvedValue(new Blob([new Uint8Array([0xff, 0xd8, 0xff, 0xe0])], { type: 'text/plain' }));
    // The first decoding fails, which turns down the first server's answer although its request
    // succeeded.
    const decode = vi.fn().mockRejectedValueOnce(new Error('broken')).mockResolvedValue(undefined);
    // A regular function, since `new` on an arrow function throws; the object it returns takes the
    // place of the instance.
    vi.stubGlobal('Image', function () {
      return { decode };
    });
    expect(await service.transportWeb('pic.jpeg', null, false)).toBe('data:image/jpeg;base64,/9j/4A==');
    expect(requests.getBlob.mock.calls.map(([url]) => url)).toEqual([
      'https://one/media/get/pic.jpeg',
      'https://two/media/get/pic.jpeg',
    ]);
    vi.unstubAllGlobals();
  });

  it('asks for nothing without a connection, so that the session outlives a tunnel', async () => {
    const { service, http, requests } = create('none');
    await expect(service.transportWeb('pic.jpeg', null, false)).rejects.toThrow();
    expect(http.refreshTocken).not.toHaveBeenCalled();
    expect(requests.getBlob).not.toHaveBeenCalled();
  });

  it('shares a download, and gives each caller of a slot its own picture', async () => {
    const { service } = create();
    // Holds each download's `resolve` by its address, so the test can end the newer one first.
    const downloads = new Map<string, (picture: string) => void>();
    const transport = vi
      .spyOn(service, 'transportWeb')
      .mockImplementation((url) => new Promise((resolve) => downloads.set(url!, resolve)));

    const old = [service.transportWebV2('avatar', 'old'), service.transportWebV2('avatar', 'old')];
    const fresh = service.transportWebV2('avatar', 'new');
    // Three calls, two downloads: the second request for `old` joins the first.
    expect(transport).toHaveBeenCalledTimes(2);

    downloads.get('new')!('new picture');
    expect(await fresh).toBe('new picture');
    downloads.get('old')!('old picture');
    expect(await Promise.all(old)).toEqual(['old picture', 'old picture']);

    // The late answer has not pushed out the newer picture.
    expect(await service.transportWebV2('avatar', 'new')).toBe('new picture');
    // Still 2, so the last answer came from what the service had kept.
    expect(transport).toHaveBeenCalledTimes(2);
  });

  it('keeps no picture of a user who has signed out, not even one that comes late', async () => {
    const { service, session } = create();
    vi.spyOn(service, 'transportWeb').mockResolvedValue('data:late');
    service.setImageSourse('avatar', 'face', 'data:face');
    const late = service.transportWebV2('photo', 'sofa');
    // Comes while `late` is still pending, as nothing has been awaited yet.
    session.envSessionWiped.next();
    await late;
    expect([...service.imageSourse]).toEqual([]);
  });

  it('keeps an uploaded picture against a download that ends later, and tries again after a failure', async () => {
    const { service } = create();
    let finish = (_: string) => {};
    const transport = vi.spyOn(service, 'transportWeb');
    transport.mockImplementationOnce(() => new Promise((resolve) => (finish = resolve)));
    const late = service.transportWebV2('photo', 'before');
    // Takes the slot while the older download is still running.
    service.setImageSourse('photo', 'uploaded', 'data:uploaded');
    finish('data:before');
    await late;
    expect(await service.transportWebV2('photo', 'uploaded')).toBe('data:uploaded');

    // A failure must not be kept: the second call for the same picture starts a new download.
    transport.mockRejectedValueOnce(new Error('down')).mockResolvedValueOnce('data:next');
    await expect(service.transportWebV2('photo', 'next')).rejects.toThrow('down');
    expect(await service.transportWebV2('photo', 'next')).toBe('data:next');
  });
});
