import { Pipe, PipeTransform } from '@angular/core';
import { LocalImageCache } from '@core/services/media/local-image-cache';

/** The source of a picture that ships with the app, from memory once it has been read. */
@Pipe({ name: 'imageSource' })
export class ImageSourcePipe implements PipeTransform {
  transform(path: string): string {
    return LocalImageCache.getSrc(path);
  }
}
