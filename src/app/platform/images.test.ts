/*
 * Checks how pictures are turned and written as JPEG without any real drawing: `getContext` gives
 * a plain object that keeps what the code sets on it. For turns, the kept matrix is applied to a
 * corner by hand, so the tests speak of where points land. The spies sit on the prototype that
 * every canvas shares, so both groups restore them after each test.
 */
import { jpegBlob, jpegDataUrl, Picture, turnPicture } from './images';

/** Where a point of the old picture lies in the new one. */
function turnPoint(degrees: 90 | -90, x: number, y: number): { point: number[]; size: number[] } {
  let [a, b, c, d, e, f] = [1, 0, 0, 1, 0, 0];
  const context = { drawImage: () => {}, setTransform: (...matrix: number[]) => ([a, b, c, d, e, f] = matrix) };
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(context as never);
  const { width, height } = turnPicture({ width: 300, height: 200 } as Picture, degrees);
  // For 90 the matrix is (0, 1, -1, 0, 200, 0), so the corner (300, 0) goes to x = 0 - 0 + 200 =
  // 200 and y = 300 + 0 + 0 = 300.
  return { point: [a * x + c * y + e, b * x + d * y + f], size: [width, height] };
}

describe('turnPicture', () => {
  afterEach(() => void vi.restoreAllMocks());

  it('turns clockwise: the top left corner comes to the top right', () => {
    expect(turnPoint(90, 0, 0)).toEqual({ point: [200, 0], size: [200, 300] });
    expect(turnPoint(90, 300, 0).point).toEqual([200, 300]);
  });

  it('turns counter-clockwise: the top left corner comes to the bottom left', () => {
    expect(turnPoint(-90, 0, 0)).toEqual({ point: [0, 300], size: [200, 300] });
    expect(turnPoint(-90, 300, 0).point).toEqual([0, 0]);
  });
});

describe('a picture as JPEG', () => {
  afterEach(() => void vi.restoreAllMocks());

  it.each([jpegDataUrl, jpegBlob])('gets a white ground, and itself stays as it is: %o', async (write) => {
    const context = { drawImage: vi.fn(), fillRect: vi.fn() };
    vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(context as never);
    vi.spyOn(HTMLCanvasElement.prototype, 'toDataURL').mockReturnValue('data:');
    vi.spyOn(HTMLCanvasElement.prototype, 'toBlob').mockImplementation((done) => done(new Blob()));
    // This picture is a bare size without `getContext`, so code that painted on it instead of on a
    // copy would throw.
    await write({ width: 300, height: 200 } as Picture);
    expect(context).toMatchObject({ fillStyle: '#fff', globalCompositeOperation: 'destination-over' });
    expect(context.fillRect).toHaveBeenCalledWith(0, 0, 300, 200);
  });
});
