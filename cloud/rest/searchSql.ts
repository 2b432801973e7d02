import { type Condition, type Listing, plain, type Search, type Value } from './search';

// A search in SQL, and the indexes that answer it.

type Sql = [text: string, bound: unknown[]];
/** Nobody types more to find one thing, and each is looked for in every record. */
const MOST_WORDS = 20;
const either = (parts: Sql[]): Sql => [
  `(${parts.map(([sql]) => sql).join(' OR ')})`,
  parts.flatMap(([, bound]) => bound),
];

/** Only names from the code get this far, never one from a query. */
function column(path: string, from = 'json'): string {
  if (!/^[\w.]+$/.test(path)) throw new Error(`${path} is no field`);
  return path === 'id' && from === 'json' ? 'id' : `json_extract(${from}, '$.${path}')`;
}

/**
 * What the records of a list say in one field, each on a line of its own, so that an index can hold it. SQLite knows this
 * function by its name.
 */
export function inside(list: unknown, path: unknown): string | null {
  if (typeof list !== 'string' || !list.startsWith('[')) return null;
  const steps = String(path).split('.');
  const values = JSON.parse(list).map((one: any) => steps.reduce((value, step) => value?.[step], one));
  return `\n${values.filter((value: unknown) => value !== null && value !== undefined).join('\n')}\n`;
}

const isList = (path: string) => path.includes('[].');
const isLinked = (path: string) => path.includes('>');
/** An index can hold all but what stands in other records. */
function ownValue(path: string) {
  const [list, inner] = path.split('[].');
  return inner ? `inside(${column(list)}, '${inner}')` : column(path);
}
const textOf = (search: readonly string[]) => `plain(concat_ws(' ', ${search.map(ownValue).join(', ')}))`;

/** A field of the record that another one names. */
function linkOf(path: string) {
  const [own, linked] = path.split('>');
  const [collection, ...field] = linked.split('.');
  return { own, collection, field: field.join('.') };
}

function sqlOf(path: string) {
  if (!isLinked(path)) return column(path);
  const { own, field } = linkOf(path);
  const named = `linked.id = ${column(own, 'records.json')} AND linked.owner = records.owner`;
  return `(SELECT ${column(field, 'linked.json')} FROM records linked WHERE ${named})`;
}

export const isExact = (condition?: Condition): condition is Value | Value[] =>
  condition !== undefined && (typeof condition !== 'object' || Array.isArray(condition));

function compare(value: string, condition: Condition): Sql {
  if (Array.isArray(condition)) return [`${value} IN (SELECT value FROM json_each(?))`, [JSON.stringify(condition)]];
  if (typeof condition !== 'object')
    return [`${value} = ?`, [typeof condition === 'boolean' ? Number(condition) : condition]];
  if ('part' in condition) return [`instr(plain(${value}), ?)`, [plain(condition.part)]];
  if ('not' in condition) {
    const [sql, bound] = compare(value, [...condition.not]);
    return [`(${value} IS NULL OR NOT ${sql})`, bound];
  }
  const ends = [
    { sql: `${value} >= ?`, end: condition.from },
    { sql: `${value} <= ?`, end: condition.to },
  ].filter(({ end }) => end !== undefined);
  return [ends.map(({ sql }) => sql).join(' AND ') || 'TRUE', ends.map(({ end }) => end)];
}

/** Among the records of a list. */
function compareInside(path: string, condition: Condition): Sql {
  if (isExact(condition)) {
    const lines = [condition].flat().map(value => `\n${value}\n`);
    return either(lines.map(line => [`instr(${ownValue(path)}, ?)`, [line]]));
  }
  const [list, inner] = path.split('[].');
  const [sql, bound] = compare(column(inner, 'one.value'), condition);
  return [`EXISTS (SELECT 1 FROM json_each(records.json, '$.${list}') one WHERE ${sql})`, bound];
}

/** What a search knows of where it looks. */
export interface Place {
  owner: string;
  /** The index by which another collection is sorted by this field, if there is one. */
  indexBy(collection: string, field: string): string | null;
}

/**
 * Part of a text in the record that a field names. Where those are sorted by it, they are looked through once, with what
 * was kept of the deleted ones.
 */
function partOfLinked(path: string, part: unknown, { owner, indexBy }: Place): Sql {
  const { own, collection, field } = linkOf(path);
  const index = indexBy(collection, field);
  if (!index) return compare(sqlOf(path), { part: String(part) });
  const find = (from: string, kept: string) =>
    `SELECT id FROM ${from} WHERE collection = '${kept}' AND owner = ? AND instr(plain(${column(field)}), ?)`;
  const found = `${find(`records INDEXED BY "${index}"`, collection)} UNION ALL ${find('records', `former-${collection}`)}`;
  return [`${column(own)} IN (${found})`, [owner, plain(part), owner, plain(part)]];
}

export function toSql({ where = {}, words = '', order = 'id' }: Search, listing: Listing, place: Place) {
  const { search = [] } = listing;
  const conditionOf = (path: string, condition: Condition): Sql => {
    if (isList(path)) return compareInside(path, condition);
    if (isLinked(path) && typeof condition === 'object' && 'part' in condition)
      return partOfLinked(path, condition.part, place);
    if (!isSpan(condition) || !isSortedBy(listing, path)) return compare(sqlOf(path), condition);
    // As the index has it.
    const { from, to } = condition;
    return compare(`plain(${column(path)})`, { from: plain(from) as Value, to: plain(to) as Value });
  };
  const own = search.filter(path => !isLinked(path));
  const wordIn = (word: string) =>
    either([
      ...(own.length ? [[`instr(${textOf(own)}, ?)`, [word]] as Sql] : []),
      ...search.filter(isLinked).map(path => partOfLinked(path, word, place)),
    ]);
  // In this order they are tried, and words stand in the index.
  const conditions = [
    ...(search.length ? String(plain(words)).split(/\s+/).filter(Boolean).slice(0, MOST_WORDS).map(wordIn) : []),
    ...Object.entries(where).map(([paths, condition]) =>
      either(paths.split('|').map(path => conditionOf(path, condition))),
    ),
  ];
  const [field, direction] = order.startsWith('-') ? [order.slice(1), 'DESC'] : [order, 'ASC'];
  return {
    where: conditions.map(([sql]) => ` AND ${sql}`).join(''),
    bound: conditions.flatMap(([, bound]) => bound),
    keys: [
      // What was never given a place in its list comes last.
      ...(field === 'priority' ? [{ value: `${column(field)} IS NULL`, direction: 'ASC' }] : []),
      ...(field === 'id' ? [] : [{ value: `plain(${sqlOf(field)})`, direction }]),
      { value: 'id', direction },
    ],
  };
}

const isSpan = (condition: Condition): condition is { from?: Value; to?: Value } =>
  typeof condition === 'object' && !Array.isArray(condition) && !('part' in condition) && !('not' in condition);

// Indexes --------------------------------------------------------------------------------------------------------------

const fieldOf = (order: string) => order.replace('-', '');
export const isSortedBy = ({ page, order = [] }: Listing, field: string) =>
  !!page && !isLinked(field) && order.some(one => fieldOf(one) === field);

/** The index that words are looked for in: it holds little else, since all of it is read when nobody has them. */
const WORDS = 'words';

/**
 * The columns of the indexes that a listing needs, by name: one for each connection, one for words, and one for each order
 * that also holds whatever may be asked for, so that no record is read in vain.
 */
export function indexesOf({ search = [], filters = [], asked = [], order = [], links = [], page }: Listing) {
  const fields = [...filters.map(filter => filter.split(' as ')[0]), ...asked].flatMap(one => one.split('|'));
  const own = search.filter(path => !isLinked(path));
  const linked = search.filter(isLinked).map(path => column(linkOf(path).own));
  const words = [...(own.length ? [textOf(own)] : []), ...new Set(linked)];
  const kept = new Set(fields.filter(path => !isLinked(path) && path !== 'id').map(ownValue));
  const orders = (page ? order : []).map(fieldOf).filter(field => !isLinked(field));
  const sorted = orders.map(field => `plain(${column(field)})`);
  return new Map([
    ...orders.map((field, at) => [field, ['owner', sorted[at], 'id', ...kept].join(', ')] as const),
    ...(orders.length && words.length ? [[WORDS, ['owner', sorted[0], 'id', ...words].join(', ')] as const] : []),
    ...links.map(field => [`link ${field}`, [column(field), 'owner', ...sorted.slice(0, 1)].join(', ')] as const),
  ]);
}

/**
 * The index that leads to the fewest records: that of a connection, then that of words, of the days that are asked for, and
 * of the order. Null leaves it to the database.
 */
export function indexFor({ where = {}, words, order = 'id' }: Search, listing: Listing): string | null {
  const link = listing.links?.find(field => isExact(where[field]) || (field in where && isSpan(where[field])));
  if (link) return `link ${link}`;
  if (words?.trim() && indexesOf(listing).has(WORDS)) return WORDS;
  const isSorted = (field: string) => isSortedBy(listing, field);
  const span = Object.keys(where).find(field => isSpan(where[field]) && isSorted(field));
  if (span) return span;
  if (order !== 'id') return isSorted(fieldOf(order)) ? fieldOf(order) : null;
  return Object.keys(where).length && !where.id ? (listing.order?.map(fieldOf).find(isSorted) ?? null) : null;
}
