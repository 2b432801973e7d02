/**
 * Which fields of an answer a reader gets. A name alone lets plain values through, a record needs a list of its own, which
 * may depend on whose record it is and who reads.
 */
export interface Shown {
  [field: string]: true | Shown | ((record: Record<string, unknown>, readerId: number) => Shown);
}

/** `shown('id name', { items: shown('id price') })`. */
export const shown = (names = '', nested: Shown = {}): Shown => ({
  ...Object.fromEntries(names.split(/\s+/).flatMap(name => (name ? [[name, true]] : []))),
  ...nested,
});

/** For addresses that answer with nothing, or with the word for what was done. */
export const done = shown('action');

const isPlain = (value: unknown): boolean =>
  Array.isArray(value) ? value.every(isPlain) : value === null || typeof value !== 'object' || value instanceof Date;

/** The value with the listed fields only. */
export function pick(fields: Shown, value: unknown, readerId = 0): unknown {
  if (Array.isArray(value)) return value.map(one => pick(fields, one, readerId));
  if (isPlain(value)) return value;
  const record = value as Record<string, unknown>;
  const picked: Record<string, unknown> = {};
  for (const name in fields) {
    const [own, listed] = [record[name], fields[name]];
    if (own === undefined) continue;
    const list = typeof listed === 'function' ? listed((own ?? {}) as Record<string, unknown>, readerId) : listed;
    if (list !== true) picked[name] = pick(list, own, readerId);
    else if (isPlain(own)) picked[name] = own;
  }
  return picked;
}
