import { ChangeDetectorRef, NgZone, Pipe, PipeTransform } from '@angular/core';
import { painted } from '@platform/time';

/**
 * For a long list that opens at its top: as many rows as fill the screen are painted first, the others two frames later.
 * Only the first time, so that a reload takes nothing away from under the reader.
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
      this.shows = rows.length > screenful ? 'top' : 'all';
      if (this.shows === 'top') void this.zone.runOutsideAngular(() => this.showRest());
    }
    return this.shows === 'top' ? rows.slice(0, screenful) : rows;
  }

  private async showRest(): Promise<void> {
    // The frame between leaves room for what was waiting for the first one, such as a tap.
    await painted();
    await painted();
    this.shows = 'all';
    this.zone.run(() => this.view.markForCheck());
  }
}
