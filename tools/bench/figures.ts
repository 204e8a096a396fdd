import type { Page } from '@playwright/test';

export const SLOWDOWN = 4;
export const RUNS = 9;

/**
 * Times as multiples of the empty page's start, script in kB, memory in percent. A visit may name its own. Machines
 * differ: those of daily starts and taps stand a fifth above the slowest figure.
 */
export const limits = { firstScreen: 1.5, everydayStart: 3.1, script: 100, back: 0.25, tap: 0.72, memory: 5 };

export interface Figure {
  name: string;
  /** Infinity for what could not be measured. */
  value: number;
  unit?: 'kB' | '%';
  limit?: number;
  note?: string;
}

export const median = (numbers: number[]): number => numbers.toSorted((a, b) => a - b)[Math.floor(numbers.length / 2)];

export const holds = ({ value, limit }: Figure): boolean => limit === undefined || value <= limit;

/** Makes a developer's machine about as slow as a cheap phone. */
export async function slowDown(page: Page): Promise<void> {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN });
}

export function printFigures(heading: string, figures: Figure[]): void {
  if (!figures.length) return;
  console.log(`\n${heading}`);
  figures.forEach(printFigure);
}

export function printFigure(figure: Figure): void {
  const { name, value, unit, limit, note } = figure;
  const number = unit ? `${value.toFixed(1)} ${unit}` : value.toFixed(2);
  const columns = [
    (Number.isFinite(value) ? number : '–').padStart(9),
    (limit === undefined ? '' : `limit ${limit} ${unit ?? ''}`).padEnd(12),
    holds(figure) ? '      ' : 'BROKEN',
    note ? `${name} (${note})` : name,
  ];
  console.log(columns.join('  '));
}
