import { ChangeDetectorRef, NgZone, Pipe, PipeTransform } from '@angular/core';
import { afterPaint } from '@platform/time';

/**
 * For a long list that opens at its top: as many rows as fill the screen are painted first, the others two frames later.
 * Only the first time, so that a reload takes nothing away from under the reader.
 * A negative number is for a list that opens at its end.
 */
@Pipe({ name: 'topFirst', pure: false })
export class TopFirstPipe implements PipeTransform {
  private shows: 'nothing' | 'top' | 'all' = 'nothing';

  constructor(
    private readonly view: ChangeDetectorRef,
    private readonly zone: NgZone,
  ) {}

  transform<T>(rows: readonly T[], screenful: number): readonly T[] {
    if (this.shows === 'nothing' && rows.length) {
      this.shows = rows.length > Math.abs(screenful) ? 'top' : 'all';
      if (this.shows === 'top') void this.zone.runOutsideAngular(() => this.showRest());
    }
    if (this.shows !== 'top') return rows;
    return screenful < 0 ? rows.slice(screenful) : rows.slice(0, screenful);
  }

  private async showRest(): Promise<void> {
    await afterPaint();
    this.shows = 'all';
    this.zone.run(() => this.view.markForCheck());
  }
}
