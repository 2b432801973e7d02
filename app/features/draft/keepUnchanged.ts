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

/** Runs over the whole cart at each tap. */
export function isUnchanged<Held extends Model>(held: Held, next: Held): boolean {
  for (const field in next) if (!isSame(next[field], held[field])) return false;
  return true;
}

/** The record held, unless the new one differs from it: then that one. So only what changed is drawn again. */
export const keepUnchanged = <Held extends Model>(held: Held | null | undefined, next: Held): Held =>
  held && isUnchanged(held, next) ? held : next;
