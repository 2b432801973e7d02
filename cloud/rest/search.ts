/** Text as people look for it: "jose" finds José. The database keeps indexes of such texts. */
export const plain = (value: unknown) => {
  if (typeof value !== 'string') return value;
  const isSimple = /^[\x20-\x7e]*$/.test(value);
  return (isSimple ? value : value.normalize('NFD').replace(/\p{M}/gu, '')).toLowerCase();
};

/**
 * How the records of a collection may be asked for. Fields are paths: `phoneNumber.digits`; `tenders[].type` looks into
 * the records of a list, `customerId>customers.fullName` into the record of the same account that a field names.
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
  /** What the cloud's own rules ask for besides. */
  asked?: string[];
  /** Fields by which other records and people are connected with these, or that few of these have: each has an index. */
  links?: string[];
  /** Lists come in pages of so many. They may be long, so all that may be asked has an index. */
  page?: number;
}

export type Value = string | number | boolean;
/** A value, any of several, none of several, a part of a text, or a span with its ends. */
export type Condition = Value | Value[] | { not: readonly Value[] } | { part: string } | { from?: Value; to?: Value };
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

/** Below nothing there is nothing: the database would take it for everything. */
const countOf = (text: string | null) => Math.max(0, Math.trunc(Number(text)) || 0);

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
  const limit = countOf(query.get('limit') ?? query.get('pageSize')) || (page ?? MOST);
  return {
    where,
    words: query.get('search') ?? query.get('term') ?? query.get('query') ?? '',
    order: known && direction ? `${direction === 'desc' ? '-' : ''}${known.replace('-', '')}` : known,
    from: countOf(query.get('from')) || countOf(query.get('page')) * limit,
    limit: Math.min(MOST, limit),
  };
}
