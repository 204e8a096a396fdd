import { inject, ViewContainerRef } from '@angular/core';
import { ImageRecord } from '@core/models/dialogs';
import { CameraService } from '@core/services/media/camera.service';
import { MediaService, UploadAnswer } from '@core/services/media/media.service';
import { FeedbackNotifier } from '@core/services/ui/feedback-notifier';
import { LoadingIndicatorService } from '@core/services/ui/loading-indicator.service';

export interface PhotoUpload {
  /** Read the words on the picture, too. */
  ocr?: boolean;
  /** There is no session yet. */
  register?: boolean;
  /** After a failed upload the photo before it is back, and not the empty tile. */
  keepsFormer?: boolean;
  /** Runs the upload, which else goes behind the loader. */
  run?: (upload: () => Promise<UploadAnswer>) => Promise<UploadAnswer | undefined>;
}

/**
 * One photo of a form. It shows as soon as it is taken, and `url` is only ever the path of the photo that shows. Make
 * it where Angular injects, as in a field of the page.
 */
export class PhotoSlot implements ImageRecord {
  url: string | null = null;
  base64: string | null = null;
  isBusy = false;
  private isTaking = false;
  private run = 0;
  /** The last stored photo, which counts also without its picture. */
  private stored?: ImageRecord;
  private awaitedUrl?: string;
  private readonly feedback = new FeedbackNotifier();
  private readonly camera = inject(CameraService);
  private readonly loader = inject(LoadingIndicatorService);
  protected readonly media = inject(MediaService);

  constructor(private readonly upload: PhotoUpload = {}) {}

  get state(): 'empty' | 'busy' | 'ready' {
    if (this.isBusy) return 'busy';
    return this.url && (this.base64 || this.url === this.stored?.url) ? 'ready' : 'empty';
  }

  /** The picture of a stored photo is on its way. */
  get isLoading(): boolean {
    return this.url === this.awaitedUrl;
  }

  set({ url, base64 }: ImageRecord): void {
    this.run++;
    this.isBusy = false;
    this.url = url;
    this.base64 = base64;
  }

  /** A photo that was uploaded before: its path counts at once, and still does when its picture can't be had. */
  async setStored(url: string, picture: Promise<string | null | undefined>): Promise<void> {
    const stored: ImageRecord = (this.stored = { url, base64: null });
    this.set(stored);
    this.awaitedUrl = url;
    stored.base64 = (await picture.catch(() => null)) || null;
    if (this.awaitedUrl === url) this.awaitedUrl = undefined;
    if (this.url === url) this.base64 = stored.base64;
  }

  /** Also drops an upload that is under way: call it when the form goes. */
  clear(): void {
    this.set({ url: null, base64: null });
  }

  /** Resolves with the upload's answer, or with nothing when no new photo came of it. */
  async take(vcRef: ViewContainerRef): Promise<UploadAnswer | undefined> {
    if (this.isTaking || this.isBusy) return undefined;
    this.isTaking = true;
    let run = this.run;
    const picture = await this.camera.takePictureV2(vcRef).finally(() => (this.isTaking = false));
    if (!picture || run !== this.run) return undefined;

    const base64 = this.camera.getBase64(picture);
    const former = this.stored?.url === this.url ? this.stored : { url: this.url, base64: this.base64 };
    this.set({ url: null, base64 });
    this.isBusy = true;
    run = this.run;
    const { ocr, register, keepsFormer } = this.upload;
    const send = () => this.media.dataUploadImage(picture, ocr, register);
    const answer = await (this.upload.run?.(send) ?? this.loader.during(send)).catch(() => null);
    if (run !== this.run) return undefined;
    // A refused upload answers without a path.
    if (!answer?.path) {
      if (keepsFormer) this.set(former);
      else this.clear();
      this.feedback.warning('The photo could not be uploaded. Please try again.');
      return undefined;
    }
    this.set({ url: answer.path, base64 });
    return answer;
  }
}
