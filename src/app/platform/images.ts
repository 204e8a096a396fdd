/** A photo in memory. */
export type Picture = HTMLCanvasElement;

/** Rejects when the browser can't read it. */
export async function decodeImage(url: string): Promise<HTMLImageElement> {
  const image = new Image();
  image.src = url;
  await image.decode();
  return image;
}

/** Reads a picture from a file, a data URL or an address, upright as its camera marked it. `height` scales it, aspect kept. */
export async function decodePicture(source: Blob | string, height?: number): Promise<Picture> {
  const url = typeof source === 'string' ? source : URL.createObjectURL(source);
  try {
    const image = await decodeImage(url);
    return drawPicture(image, image.naturalWidth, image.naturalHeight, height);
  } finally {
    if (url !== source) URL.revokeObjectURL(url);
  }
}

export function drawPicture(source: CanvasImageSource, width: number, height: number, newHeight = height): Picture {
  if (!width || !height) throw new Error('The picture is empty.');
  const picture = document.createElement('canvas');
  picture.height = newHeight;
  picture.width = Math.round((width * newHeight) / height);
  inMemory(picture).drawImage(source, 0, 0, picture.width, picture.height);
  return picture;
}

/** A picture is read back soon, and on the graphics chip that would halt the page. */
export function inMemory(picture: Picture): CanvasRenderingContext2D {
  return picture.getContext('2d', { willReadFrequently: true })!;
}

/** Turns by quarters, clockwise for 90, counter-clockwise for -90. */
export function turnPicture(picture: Picture, degrees: 90 | -90): Picture {
  const turned = document.createElement('canvas');
  turned.width = picture.height;
  turned.height = picture.width;
  const context = inMemory(turned);
  if (degrees === 90) context.setTransform(0, 1, -1, 0, turned.width, 0);
  else context.setTransform(0, -1, 1, 0, 0, turned.height);
  context.drawImage(picture, 0, 0);
  return turned;
}

/** A copy on a white ground. JPEG knows no transparency, and would write it black. */
export function onWhite(picture: Picture): Picture {
  const copy = drawPicture(picture, picture.width, picture.height);
  const context = copy.getContext('2d')!;
  context.globalCompositeOperation = 'destination-over';
  context.fillStyle = '#fff';
  context.fillRect(0, 0, copy.width, copy.height);
  return copy;
}

/** An empty white picture of the same size. */
export function whiteLike({ width, height }: Picture): Picture {
  return onWhite(Object.assign(document.createElement('canvas'), { width, height }));
}

/** `quality` from 0 to 100. */
export function jpegDataUrl(picture: Picture, quality?: number): string {
  return onWhite(picture).toDataURL('image/jpeg', quality && quality / 100);
}

export function jpegBlob(picture: Picture, quality?: number): Promise<Blob> {
  return new Promise((resolve, reject) =>
    onWhite(picture).toBlob(
      (blob) => (blob ? resolve(blob) : reject(new Error('The picture can not be written.'))),
      'image/jpeg',
      quality && quality / 100,
    ),
  );
}

/** Bytes of the picture as JPEG. */
export function jpegSize(picture: Picture, quality?: number): number {
  return atob(jpegDataUrl(picture, quality).split(',')[1]).length;
}
