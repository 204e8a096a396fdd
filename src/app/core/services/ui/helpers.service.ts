import { Injectable } from '@angular/core';

@Injectable({ providedIn: 'root' })
export class HelpersService {
  /** Only when it is asked for: the first use of `Intl` takes longer than drawing a page. */
  get timezone(): string {
    return Intl.DateTimeFormat().resolvedOptions().timeZone;
  }

  /** Sorts the list in place by the values at a dotted key path; any order but "asc" is descending. */
  sort<T>(array: T[], keyPath?: string | null, order = 'asc', isDate = false): T[] {
    const valueOf = (element: T): string | number => {
      const value = (keyPath?.split('.') ?? []).reduce<unknown>(
        (record, key) => (record as Record<string, unknown> | null | undefined)?.[key],
        element,
      );
      return isDate ? new Date(value as string).getTime() : (value as string | number);
    };
    const direction = order === 'asc' ? 1 : -1;
    return array.sort((one, other) => {
      const [a, b] = [valueOf(one), valueOf(other)];
      return a < b ? -direction : a > b ? direction : 0;
    });
  }
}
