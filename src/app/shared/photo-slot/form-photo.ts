import { inject } from '@angular/core';
import { CameraService } from '@core/services/media/camera.service';
import { MediaService, type PictureSize } from '@core/services/media/media.service';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';
import { PhotoSlot } from './photo-slot';

/**
 * A photo of a form that edits stored data: it uploads behind the loader, and a failed upload brings back the photo
 * before it. Make it where Angular injects, as in a field of the page.
 */
export class FormPhoto extends PhotoSlot {
  private storedPath: string | null = null;
  private readonly cache = inject(MediaService);

  /** Key and size are its place in the picture cache. */
  constructor(
    private readonly key: string,
    private readonly size?: PictureSize,
  ) {
    const media = inject(MediaService);
    const loader = inject(LoadingIndicatorService);
    super(
      inject(CameraService),
      { dataUploadImage: (...upload) => loader.during(() => media.dataUploadImage(...upload)) },
      { keepsFormer: true },
    );
  }

  /** The user has taken a photo of their own. */
  get isChanged(): boolean {
    return this.isBusy || this.url !== this.storedPath;
  }

  /** Takes the stored photo, unless the user has been quicker. */
  load(path: string | null | undefined): void {
    if (!path || path === this.storedPath || this.isChanged) return;
    this.storedPath = path;
    void this.setStored(path, this.cache.transportWebV2(this.key, path, this.size));
  }

  /** Saves the next opening of the form a download. */
  keep(): void {
    if (this.url && this.base64) this.cache.setImageSourse(this.key, this.url, this.base64, this.size);
  }
}
