import type { Model } from '@/models/Model';

const isPlain = (value: unknown): value is object =>
  typeof value === 'object' && value !== null && value.constructor === Object;

/** Records count as the same only when they are the same object. */
const isSame = (one: unknown, other: unknown): boolean => {
  if (one === other) return true;
  if (Array.isArray(one) && Array.isArray(other))
    return one.length === other.length && one.every((entry, at) => isSame(entry, other[at]));
  return isPlain(one) && isPlain(other) && JSON.stringify(one) === JSON.stringify(other);
};

/** The record held, unless the new one differs from it: then that one. So only what changed is drawn again. */
export function keepUnchanged<Held extends Model>(held: Held | null | undefined, next: Held): Held {
  if (!held) return next;
  const before = held.toJSON();
  return Object.entries(next.toJSON()).every(([field, value]) => isSame(value, before[field])) ? held : next;
}
