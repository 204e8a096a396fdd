import { Injectable } from '@angular/core';

@Injectable({ providedIn: 'root' })
export class PhotoLibrary {
  /** One picture, or nothing when the user picks none. Call it straight from a tap: browsers refuse it otherwise. */
  pick(): Promise<File | undefined> {
    const input = document.createElement('input');
    input.type = 'file';
    input.accept = 'image/*';
    input.hidden = true;
    // Outside the document iOS may forget the field before the user has chosen.
    document.body.append(input);
    return new Promise<File | undefined>((resolve) => {
      input.addEventListener('change', () => resolve(input.files?.[0]));
      input.addEventListener('cancel', () => resolve(undefined));
      input.click();
    }).finally(() => input.remove());
  }
}
