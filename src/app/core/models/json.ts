/** One JSON object from outside: any key may be missing or hold something else than promised. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type Json = Record<string, any>;

/** First value of a field that every stored record fills, so that its readers need no test for null. */
export const unset = null as never;

/** A key that is present wins, even with null or empty text. */
export function valueOrDefault(object: Json | null | undefined, key: string, fallback: unknown = null): Json[string] {
  return object && key in object ? object[key] : fallback;
}

/** The number that a value reads as; null for 0 and for what is no number. */
export function numberOrNull(value: unknown): number | null {
  return Number(value) || null;
}

export function listOf<T>(value: unknown, build: (element: Json) => T): T[] {
  return Array.isArray(value) ? value.map((element) => build(element)) : [];
}

/** Copies the named keys unchanged; where a key is missing the field keeps its first value. */
export function copyFields<T extends object>(target: T, json: Json, ...keys: (keyof T & string)[]): void {
  for (const key of keys) {
    if (json[key] !== undefined) {
      target[key] = json[key];
    }
  }
}
