import type { PictureSize } from '@core/services/media/media.service';
import { PhotoSlot } from './photo-slot';

/** A photo of a form that edits stored data: a failed upload brings back the photo before it. */
export class FormPhoto extends PhotoSlot {
  private storedPath: string | null = null;

  /** Key and size are its place in the picture cache. */
  constructor(
    private readonly key: string,
    private readonly size?: PictureSize,
  ) {
    super({ keepsFormer: true });
  }

  /** The user has taken a photo of their own. */
  get isChanged(): boolean {
    return this.isBusy || this.url !== this.storedPath;
  }

  /** Takes the stored photo, unless the user has been quicker. */
  load(path: string | null | undefined): void {
    if (!path || path === this.storedPath || this.isChanged) return;
    this.storedPath = path;
    void this.setStored(path, this.media.transportWebV2(this.key, path, this.size));
  }

  /** Saves the next opening of the form a download. */
  keep(): void {
    if (this.url && this.base64) this.media.setImageSourse(this.key, this.url, this.base64, this.size);
  }
}
