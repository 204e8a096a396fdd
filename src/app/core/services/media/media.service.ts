import { Injectable } from '@angular/core';
import { HttpRequests } from '@platform/http';
import { type Picture, decodeImage, decodePicture, jpegBlob, jpegDataUrl, jpegSize } from '@platform/images';
import { Network } from '@platform/network';
import { idle, wait } from '@platform/time';
import { EnvironmentManagerService } from '../../environment/environment-manager.service';
import { ReceiptParser } from '../../models';
import { HttpService } from '../session/http.service';
import { SessionService } from '../session/session.service';
import { dataUrl } from './local-image-cache';

const PICTURE_WAITS_MS = 200;
/** So begins every JPEG, whatever its server calls it. */
const JPEG = 'data:image/jpeg;base64,/9j/';

export type PictureSize = 'thumbnail' | 'thumbnail300';

export interface UploadAnswer {
  /** Missing when the upload was refused. */
  path?: string;
  /** The recognised text, its lines parted by "<br/>". */
  OCRResults?: string;
}

/** Pictures on the back end's media servers, and the reading of receipts. */
@Injectable({ providedIn: 'root' })
export class MediaService extends ReceiptParser {
  /** The last picture of each slot. */
  readonly imageSourse = new Map<string, { url: string; base64: string }>();
  readonly turnReqests = new Map<string, { url: string; picture: Promise<string> }>();

  constructor(
    readonly http: HttpService,
    readonly envService: EnvironmentManagerService,
    readonly sessionService: SessionService,
    private readonly requests: HttpRequests,
    private readonly network: Network,
  ) {
    super();
    sessionService.envSessionWiped.subscribe(() => {
      this.imageSourse.clear();
      this.turnReqests.clear();
    });
  }

  /** Downloads a picture as a data URL, from the second server when the first fails, and once more after ten seconds. */
  async transportWeb(url: string | null | undefined, size?: PictureSize | null, retry = true): Promise<string> {
    if (!url) return Promise.reject();
    try {
      return await this.download(this.getResizeImgUrl(url, size, 1)).catch(() =>
        this.download(this.getResizeImgUrl(url, size, 2)),
      );
    } catch (error) {
      if (!retry) throw error;
      await wait(10000);
      return this.transportWeb(url, size, false);
    }
  }

  /** The picture for a slot of a screen, kept until the slot asks for another one. */
  async transportWebV2(
    key: string,
    url: string | null | undefined,
    size?: PictureSize | null,
    retry = true,
  ): Promise<string> {
    if (!url) return Promise.reject();
    const slot = slotOf(key, size);
    const pending = this.turnReqests.get(slot);
    if (pending?.url === url) return pending.picture;

    // From here on an older download for this slot is no longer wanted.
    this.turnReqests.delete(slot);
    const kept = this.imageSourse.get(slot);
    if (kept?.url === url) return kept.base64;

    const request = { url, picture: this.transportWeb(url, size, retry) };
    this.turnReqests.set(slot, request);
    const isWanted = () => this.turnReqests.get(slot) === request;
    try {
      const base64 = await request.picture;
      if (isWanted()) this.imageSourse.set(slot, { url, base64 });
      return base64;
    } finally {
      if (isWanted()) this.turnReqests.delete(slot);
    }
  }

  /** Saves a later download of a picture that the screen already has. */
  setImageSourse(key: string, url: string, base64: string, size?: PictureSize | null): void {
    const slot = slotOf(key, size);
    this.turnReqests.delete(slot);
    this.imageSourse.set(slot, { url, base64 });
  }

  /** Only the file's name is taken from the given address, so that the token goes to the media servers alone. */
  getResizeImgUrl(url: string, size?: PictureSize | string | null, server: 1 | 2 = 1): string {
    const { mediaUrl1, mediaUrl2 } = this.envService.env;
    const folder = size === 'thumbnail' || size === 'thumbnail300' ? size : 'get';
    const fileName = new URL(url, location.origin).pathname.split('/').at(-1);
    return `${server === 1 ? mediaUrl1 : mediaUrl2}/media/${folder}/${fileName}`;
  }

  /** Answers also when the back end refuses the picture, then without a `path`. */
  dataUploadImage(image: Picture, ocr = false, register = false): Promise<UploadAnswer> {
    return this.upload(`${this.envService.env.apiUrl}media${ocr ? '-ocr' : ''}${register ? '-register' : ''}`, image);
  }

  dataPyloUploadImage(image: Picture): Promise<UploadAnswer> {
    return this.upload(`${this.envService.env.apiPyloUrl}media`, image);
  }

  /** Bytes of the picture as JPEG, by which an empty signature pad is told from a drawn one. */
  getSizeImageSource(image: Picture): number | null {
    try {
      return jpegSize(image, 80);
    } catch {
      return null;
    }
  }

  private async download(url: string): Promise<string> {
    // Without a connection a due token can't be renewed either.
    if (this.network.type === 'none') throw new Error('There is no connection.');
    const hasFreshToken = await this.http.quietly(() => this.http.refreshTocken());
    const { token } = this.sessionService;
    if (!hasFreshToken || !token) throw new Error('Pictures need a session.');
    const headers = {
      'App-Version': this.http.textVersion,
      Authorization: `${token.token_type} ${token.access_token}`,
    };
    const file = await this.requests.getBlob(url, headers, 10000);
    // A picture may halt the page, whose words come first.
    await idle(PICTURE_WAITS_MS);
    const data = await dataUrl(file.slice(0, file.size, 'image/jpeg'));
    if (data.startsWith(JPEG)) {
      await decodeImage(data);
      return data;
    }
    return jpegDataUrl(await decodePicture(file), 30);
  }

  private async upload(url: string, image: Picture): Promise<UploadAnswer> {
    // Else a photo taken after a long break is refused, however often the user tries. Quietly: the upload tells its own
    // failure.
    if (this.network.type !== 'none') await this.http.quietly(() => this.http.refreshTocken()).catch(() => false);
    const body = new FormData();
    body.append('binary', await jpegBlob(image, 50), `IMG${Date.now()}.jpeg`);
    const send = () => {
      const headers = { ...this.http.getHeaders(true), Accept: 'application/json' };
      return this.requests.send({ method: 'POST', url, headers, body, timeout: 20000 });
    };
    const { text } = await this.http.sendRenewed(send).catch((error) => {
      console.error('Upload IMG error: ', error);
      throw error;
    });
    return (text && JSON.parse(text)) || Promise.reject();
  }
}

function slotOf(key: string, size: PictureSize | null | undefined): string {
  return size ? `${key}_${size}` : key;
}
