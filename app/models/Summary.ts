import { toFiniteNumber } from './amounts';
import { type Json, Model } from './Model';

const isRecord = (value: unknown): value is Json =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;

/** What was received over the first value, at every level. Figures may come as texts. */
const over = (first: unknown, received: unknown): unknown => {
  if (typeof first === 'number') return toFiniteNumber(received ?? null) ?? first;
  if (!isRecord(first)) return received ?? first;
  if (!isRecord(received)) return first;
  const merged: Json = { ...first, ...received };
  for (const key of Object.keys(first)) merged[key] = over(first[key], received[key]);
  return merged;
};

export const zeros = <Name extends string>(...names: Name[]) =>
  Object.fromEntries(names.map(name => [name, 0])) as Record<Name, number>;

/** Figures that start at zero: what the server leaves out, or sends as null, keeps its first value. */
export abstract class Summary extends Model {
  override deserialize(source?: object | null): this {
    const defaults: Json = { ...this };
    super.deserialize(source);
    const self = this as Json;
    for (const key of Object.keys(defaults)) self[key] = over(defaults[key], self[key]);
    return this;
  }
}
