import { ChangeDetectionStrategy, Component, Input, OnChanges, SimpleChanges } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MediaService, PictureSize } from '@core/services/media/media.service';
import { catchError, defer, EMPTY, Observable, of, retry, startWith, Subject, switchMap } from 'rxjs';

const RETRY_MS = 10000;

/**
 * A stored picture that fills its host, such as a `.thumb`; `--fit: contain` shows it whole. Until it is there, and when
 * it can't be had, the host's content stands in its place, or else a camera.
 */
@Component({
  selector: 'remote-image',
  template: `
    @if (data) {
      <img class="picture" [src]="data" [alt]="alt" />
    } @else {
      <ng-content><img src="assets/img/ico_no_image.png" alt="" /></ng-content>
    }
  `,
  styles: `
    :host {
      position: relative;
      display: grid;
      place-items: center;
      overflow: hidden;
    }
    /* A thumb's blue would show at the picture's round corners. */
    :host:has(.picture) {
      background: none;
    }
    .picture {
      position: absolute;
      inset: 0;
      width: 100%;
      height: 100%;
      object-fit: var(--fit, cover);
    }
  `,
  host: { '[attr.alt]': 'null' },
  changeDetection: ChangeDetectionStrategy.Eager,
})
export class RemoteImageComponent implements OnChanges {
  /** A data URL, as of a photo just taken, is shown as it is. */
  @Input({ required: true }) path?: string | null;
  @Input() size?: PictureSize | null;
  @Input() alt = '';

  /** The picture that shows, as a data URL for a viewer. */
  data: string | null = null;

  private readonly wanted = new Subject<void>();

  constructor(private readonly media: MediaService) {
    this.wanted
      .pipe(
        switchMap(() => this.load()),
        takeUntilDestroyed(),
      )
      .subscribe((data) => (this.data = data));
  }

  ngOnChanges(changes: SimpleChanges): void {
    if (changes['path'] || changes['size']) this.wanted.next();
  }

  /** For a page's refresh button: a picture that was given up gets another try. */
  loadIfMissing(): void {
    if (!this.data) this.wanted.next();
  }

  private load(): Observable<string | null> {
    const { path, size } = this;
    if (!path || path.startsWith('data:')) return of(path || null);
    // The service's own second try would still be made after this picture has gone.
    return defer(() => this.media.transportWeb(path, size, false)).pipe(
      retry({ count: 1, delay: RETRY_MS }),
      catchError(() => EMPTY),
      startWith(null),
    );
  }
}
