import type { OwnerPath, Records, Row } from '../../rest/records';

const ALWAYS = ['0000', '9999'] as const;
const toCamel = (field: string) => field.replace(/_(\w)/g, (_, letter) => letter.toUpperCase());

export interface Search {
  collection: string;
  owner: OwnerPath | null;
  /** The date that the span of the query is about. */
  dateField: string;
  start: string | null;
  end: string | null;
}

/** The records of a span of time, sorted as asked. */
export function searchRecords(records: Records, query: URLSearchParams, search: Search): Row[] {
  const { collection, owner, dateField, start, end } = search;
  const rows =
    start || end
      ? records.between(collection, owner, dateField, start || ALWAYS[0], end || ALWAYS[1])
      : records.list(collection, owner);
  const field = toCamel(query.get('orderField') || dateField);
  const sign = query.get('orderDirection') === 'desc' ? -1 : 1;
  const compare = (one: Row, other: Row) =>
    one[field] === other[field] ? one.id - other.id : (one[field] ?? '') < (other[field] ?? '') ? -1 : 1;
  return rows.sort((one, other) => sign * compare(one, other));
}

export function page(rows: Row[], query: URLSearchParams, most = 1000): Row[] {
  const from = Number(query.get('from')) || 0;
  return rows.slice(from, from + Math.min(most, Number(query.get('limit')) || most));
}

/** Values that stand in the query joined by commas; none asked for lets all pass. */
export function isAsked(query: URLSearchParams, name: string, values: unknown[]): boolean {
  const asked = query.get(name)?.split(',').filter(Boolean) ?? [];
  return !asked.length || values.some(value => asked.includes(String(value)));
}
