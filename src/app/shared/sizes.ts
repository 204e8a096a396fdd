/** A number of layout units or a CSS length, as screens pass it ("50", 50, "80%", "auto"). */
export type Size = string | number;

export function cssSize(size: Size | null | undefined): string | null {
  if (size === null || size === undefined || size === '') return null;
  return Number.isFinite(Number(size)) ? `${Number(size)}px` : String(size);
}

/** Text sizes follow the phone's own text setting. */
export function cssTextSize(units: Size): string {
  return `${Number(units) / 16}rem`;
}
