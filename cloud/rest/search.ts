/** Text as people look for it: "jose" finds José. The database keeps indexes of such texts. */
export const plain = (value: unknown) => {
  if (typeof value !== 'string') return value;
  const isSimple = /^[\x20-\x7e]*$/.test(value);
  return (isSimple ? value : value.normalize('NFD').replace(/\p{M}/gu, '')).toLowerCase();
};

/**
 * How the records of a collection may be asked for. Fields are paths: `phoneNumber.digits`; `tenders[].type` looks into
 * the records of a list, `customerId>fullName` into the record of the same account that a field names.
 */
export interface Listing {
  /** Where the words of a search are looked for. */
  search?: string[];
  /**
   * What a query may name: `status` serves `status=` and `statuses=` with one value or several; `date` also its ends,
   * `startDate=` or `dateFrom=` and `endDate=` or `dateTo=`, `amount` also `minAmount=` and `maxAmount=`. `tenders[].type
   * as tenderType` gives a field another name, `a|b as c` takes either of two.
   */
  filters?: string[];
  /** Names in a query whose text is found inside a field, and that field: part of a name finds the person. */
  parts?: Record<string, string>;
  /** Switches of a query (`purchase=true`), and what they stand for. */
  switches?: Record<string, Where>;
  /** What lists may be sorted by. The first is the usual order; with a minus the greatest or newest comes first. */
  order?: string[];
  /** Fields by which other records and people are connected with these: each has an index. */
  links?: string[];
  /** Lists come in pages of so many. They may be long, so all that may be asked has an index. */
  page?: number;
}

type Value = string | number | boolean;
/** A value, any of several, none of several, a part of a text, or a span with its ends. */
type Condition = Value | Value[] | { not: readonly Value[] } | { part: string } | { from?: Value; to?: Value };
export type Where = Record<string, Condition>;

export interface Search {
  where?: Where;
  words?: string;
  /** As in `Listing.order`. */
  order?: string;
  from?: number;
  limit?: number;
}

// What a query asks --------------------------------------------------------------------------------------------------

const MOST = 1000;
const capital = (name: string) => name[0].toUpperCase() + name.slice(1);
const plural = (name: string) => name.replace(/y$/, 'ie').replace(/s$/, 'se').concat('s');
/** The words that queries put before or behind a name to mean the ends of a span. */
const ENDS = [
  ['start', 'From', 'min'],
  ['end', 'To', 'max'],
];
const toCamel = (field: string) => field.replace(/_(\w)/g, (_, letter) => letter.toUpperCase());

/** Queries are texts: they also mean the number or the switch that is written like them. */
const meant = (text: string): Value[] =>
  text === 'true'
    ? [text, 1]
    : text === 'false'
      ? [text, 0]
      : /^-?\d+(\.\d+)?$/.test(text)
        ? [text, Number(text)]
        : [text];
/** People type amounts as their country writes them: 10,50. */
const bound = (text: string): Value => meant(text.replace(/^(-?\d+),(\d+)$/, '$1.$2')).at(-1)!;

/** What the query asks of a collection; it can name nothing that is not listed. */
export function searchOf(query: URLSearchParams, listing: Listing): Search {
  const { filters = [], parts = {}, switches = {}, order = [], page } = listing;
  const where: Where = {};
  for (const filter of filters) {
    const [fields, name = fields] = filter.split(' as ');
    const values = (query.get(name) ?? query.get(plural(name)))?.split(',').filter(Boolean) ?? [];
    const [from, to] = ENDS.map(([start, end, short]) =>
      [start + capital(name), name + end, short + capital(name)].map(one => query.get(one)).find(Boolean),
    );
    if (values.length) where[fields] = values.flatMap(meant);
    else if (from || to) where[fields] = { ...(from && { from: bound(from) }), ...(to && { to: bound(to) }) };
  }
  for (const [name, field] of Object.entries(parts)) {
    const part = query.get(name)?.trim();
    if (part) where[field] = { part };
  }
  for (const [name, conditions] of Object.entries(switches))
    if (query.get(name) === 'true') Object.assign(where, conditions);
  const field = toCamel(query.get('orderField') ?? '');
  const known = order.find(one => one.replace('-', '') === field) ?? order[0];
  const direction = query.get('orderDirection')?.toLowerCase();
  const limit = Number(query.get('limit') ?? query.get('pageSize')) || (page ?? MOST);
  return {
    where,
    words: query.get('search') ?? query.get('term') ?? query.get('query') ?? '',
    order: known && direction ? `${direction === 'desc' ? '-' : ''}${known.replace('-', '')}` : known,
    from: Number(query.get('from')) || Number(query.get('page')) * limit || 0,
    limit: Math.min(MOST, limit),
  };
}

// The same in SQL ----------------------------------------------------------------------------------------------------

/** Only names from the code get this far, never one from a query. */
function column(path: string, from = 'json'): string {
  if (!/^[\w.]+(>[\w.]+)?$/.test(path)) throw new Error(`${path} is no field`);
  if (path === 'id' && from === 'json') return 'id';
  const [own, linked] = path.split('>');
  if (!linked) return `json_extract(${from}, '$.${own}')`;
  const named = `linked.id = ${column(own, 'records.json')} AND linked.owner = records.owner`;
  return `(SELECT ${column(linked, 'linked.json')} FROM records linked WHERE ${named})`;
}
/** Whether an index can hold it. */
const isOwn = (path: string) => /^[\w.]+$/.test(path);

const among = (value: string, values: readonly Value[]) =>
  [`${value} IN (SELECT value FROM json_each(?))`, [JSON.stringify(values)]] as [string, unknown[]];

function compare(value: string, condition: Condition): [sql: string, bound: unknown[]] {
  if (typeof condition !== 'object') return among(value, [condition]);
  if (Array.isArray(condition)) return among(value, condition);
  if ('not' in condition) {
    const [sql, values] = among(value, condition.not);
    return [`(${value} IS NULL OR NOT ${sql})`, values];
  }
  if ('part' in condition) return [`instr(plain(${value}), ?)`, [plain(condition.part)]];
  const { from, to } = condition;
  const ends = [
    { sql: `${value} >= ?`, end: from },
    { sql: `${value} <= ?`, end: to },
  ].filter(({ end }) => end !== undefined);
  return [ends.map(({ sql }) => sql).join(' AND '), ends.map(({ end }) => end)];
}

/** One condition of a search, for a field, one inside the records of a list, or either of several. */
function conditionOf(fields: string, condition: Condition): [sql: string, bound: unknown[]] {
  const parts = fields.split('|').map((path): [string, unknown[]] => {
    const [list, inner] = path.split('[].');
    if (!inner) return compare(column(path), condition);
    const [sql, values] = compare(column(inner, 'one.value'), condition);
    return [`EXISTS (SELECT 1 FROM json_each(records.json, '$.${list}') one WHERE ${sql})`, values];
  });
  return [`(${parts.map(([sql]) => sql).join(' OR ')})`, parts.flatMap(([, values]) => values)];
}

function wordsIn(path: string) {
  const [list, inner] = path.split('[].');
  if (!inner) return column(path);
  return `(SELECT group_concat(${column(inner, 'one.value')}, ' ') FROM json_each(records.json, '$.${list}') one)`;
}
const textOf = (search: readonly string[]) => `plain(concat_ws(' ', ${search.map(wordsIn).join(', ')}))`;

/** The conditions of a search and its order, with the values to bind. */
export function toSql({ where = {}, words = '', order = 'id' }: Search, { search = [] }: Listing) {
  const conditions = Object.entries(where).map(([fields, condition]) => conditionOf(fields, condition));
  for (const word of search.length ? String(plain(words)).split(/\s+/).filter(Boolean) : [])
    conditions.push([`instr(${textOf(search)}, ?)`, [word]]);
  const [field, direction] = order.startsWith('-') ? [order.slice(1), 'DESC'] : [order, 'ASC'];
  // What was never given a place in its list comes last.
  const placed = field === 'priority' ? `${column(field)} IS NULL, ` : '';
  const key = field === 'id' ? '' : `${placed}plain(${column(field)}) ${direction}, `;
  return {
    where: conditions.map(([sql]) => ` AND ${sql}`).join(''),
    values: conditions.flatMap(([, values]) => values),
    order: `${key}id ${direction}`,
  };
}

/**
 * The columns of the indexes that a listing needs, by name. Each order has one that also holds all that is searched and
 * filtered, so that no record is read in vain.
 */
export function indexesOf({ search = [], filters = [], order = [], links = [], page }: Listing): Map<string, string> {
  const asked = filters
    .flatMap(filter => filter.split(' as ')[0].split('|'))
    .filter(path => isOwn(path) && path !== 'id');
  const words = search.length && search.every(isOwn) ? [textOf(search)] : [];
  const rest = [...words, ...asked.map(path => column(path))];
  const orders = (page ? order : []).map(one => one.replace('-', ''));
  return new Map([
    ...orders.map(field => [field, ['owner', `plain(${column(field)})`, 'id', ...rest].join(', ')] as const),
    ...links.map(field => [`link ${field}`, column(field)] as const),
  ]);
}
