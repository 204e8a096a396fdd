import type { Json } from './json';

/**
 * Base of the route platform's records. A record takes only the keys that it declares, so each field needs a first
 * value; objects and lists go through the class's converter `of_` + key.
 */
export abstract class MappedModel {
  static of<T extends MappedModel>(this: new () => T, json: Json): T {
    const record: Json = new this();
    const converters = this as unknown as Json;
    for (const [key, value] of Object.entries(json)) {
      if (value === null || !Object.hasOwn(record, key)) {
        continue;
      }
      if (typeof value !== 'object') {
        record[key] = value;
      } else if (converters[`of_${key}`]) {
        record[key] = converters[`of_${key}`](value);
      }
    }
    return record as T;
  }
}
