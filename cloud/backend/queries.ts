/*
 * Checks the paths and queries that devices send and tests documents against conditions.
 * `readQuery` has to come first: `fits` looks up each operator without checking it, so an unknown
 * one would throw there.
 */
import { isDeepStrictEqual } from 'node:util';
import type { Condition, Fields, Query } from '@/platform/backend/contract';
import { valueAt } from '@/platform/backend/order';
import { Refusal } from '../http';

export const invalid = (message: string) => new Refusal(400, 'documents/invalid-argument', message);

/** Collections stand at the odd places of a path, documents at the even ones. */
export function readPath(path: unknown, kind: 'collection' | 'document') {
  // Anything but a text, or one that is too long, becomes an empty list and is refused below.
  // 'chats/c/messages' has three steps and names a collection; 'chats/c' has two and names a
  // document.
  const steps = typeof path === 'string' && path.length < 1000 ? path.split('/') : [];
  if (!steps.length || steps.includes('') || steps.length % 2 !== (kind === 'collection' ? 1 : 0))
    throw invalid(`This is not the path of a ${kind}`);
  return path as string;
}

export const collectionOf = (path: string) => path.slice(0, path.lastIndexOf('/'));

/**
 * Comparisons demand equal types, since JavaScript would convert them: '10' > 9 holds there, but
 * not here.
 */
const tests: Record<string, (value: unknown, wanted: any) => boolean> = {
  '==': isDeepStrictEqual,
  '>': (value, wanted) => typeof value === typeof wanted && (value as number) > wanted,
  '>=': (value, wanted) => typeof value === typeof wanted && (value as number) >= wanted,
  in: (value, wanted) => wanted.some((one: unknown) => isDeepStrictEqual(value, one)),
  'array-contains': (value, wanted) => Array.isArray(value) && value.some(one => isDeepStrictEqual(one, wanted)),
};

/** Whom a query of chats is about: it needs to look at hers only. */
export const memberIn = (where: Condition[]) =>
  where.map(([field]) => /^members\.([^.]+)\./.exec(field)?.[1]).find(Boolean);

/**
 * A missing document fits nothing, while no conditions at all let every existing one through.
 */
export const fits = (data: Fields | null, where: Condition[] = []) =>
  !!data && where.every(([field, test, value]) => tests[test](valueAt(data, field), value));

/** Whether nothing has changed besides these fields. */
export const isSameBut = (fields: readonly string[], before: Fields, after: Fields) =>
  [...Object.keys(before), ...Object.keys(after)].every(
    key => fields.includes(key) || isDeepStrictEqual(before[key], after[key]),
  );

/**
 * `hasOwn` keeps inherited names such as 'constructor' from passing as operators. The list for
 * `in` is checked here because its test calls `some` on it.
 */
const isCondition = (one: unknown) =>
  Array.isArray(one) &&
  typeof one[0] === 'string' &&
  Object.hasOwn(tests, one[1]) &&
  (one[1] !== 'in' || (Array.isArray(one[2]) && one[2].length > 0));

export function readQuery({ collection, where = [], orderBy, after = '', limit }: Query) {
  if (!Array.isArray(where) || !where.every(isCondition)) throw invalid('This condition is unknown');
  if (orderBy && !(typeof orderBy[0] === 'string' && ['asc', 'desc'].includes(orderBy[1])))
    throw invalid('This order is unknown');
  if (limit !== undefined && !(Number.isInteger(limit) && limit > 0)) throw invalid('A limit is a positive number');
  if (typeof after !== 'string') throw invalid('Documents are named by texts');
  return { collection: readPath(collection, 'collection'), where, orderBy, after, limit };
}
