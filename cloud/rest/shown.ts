/** Which fields of an answer a reader gets. A name alone lets plain values through, a record needs a list of its own. */
export interface Shown {
  [field: string]: true | Shown;
}

/** `shown('id name', { items: shown('id price') })`. */
export const shown = (names = '', nested: Record<string, Shown> = {}): Shown => ({
  ...Object.fromEntries(names.split(/\s+/).flatMap(name => (name ? [[name, true]] : []))),
  ...nested,
});

/** For addresses that answer with nothing, or with the word for what was done. */
export const done = shown('action');

const isPlain = (value: unknown): boolean =>
  Array.isArray(value) ? value.every(isPlain) : value === null || typeof value !== 'object' || value instanceof Date;

/** The value with the listed fields only. */
export function pick(fields: Shown, value: unknown): unknown {
  if (Array.isArray(value)) return value.map(one => pick(fields, one));
  if (isPlain(value)) return value;
  const record = value as Record<string, unknown>;
  const picked: Record<string, unknown> = {};
  for (const name in fields) {
    const [own, list] = [record[name], fields[name]];
    if (own === undefined) continue;
    if (list !== true) picked[name] = pick(list, own);
    else if (isPlain(own)) picked[name] = own;
  }
  return picked;
}
