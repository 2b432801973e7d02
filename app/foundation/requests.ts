type Fields = Record<string, unknown>;

const isPlainRecord = (value: unknown): value is Fields => {
  if (typeof value !== 'object' || value === null) return false;
  const prototype = Object.getPrototypeOf(value);
  return prototype === Object.prototype || prototype === null;
};

const queryText = (value: unknown) => (value instanceof Date ? value.toISOString() : String(value));

/** name=value pairs without a leading "?". Fields without a value are left out, lists are joined by commas. */
export const buildQueryString = (fields: object) =>
  Object.entries(fields)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([name, value]) => {
      const text = Array.isArray(value) ? value.map(queryText).join(',') : queryText(value);
      return `${encodeURIComponent(name)}=${encodeURIComponent(text)}`;
    })
    .join('&');

/** Removes what has no value, in place. Dates, models and lists are values, not records to look into. */
export const cleanse = (record: object): void => {
  const fields = record as Fields;
  for (const [name, value] of Object.entries(fields)) {
    if (isPlainRecord(value)) cleanse(value);
    const empty = isPlainRecord(value) && Object.keys(value).length === 0;
    if (value === undefined || value === null || empty) delete fields[name];
  }
};

export const sleep = (milliseconds: number) => new Promise<void>(resolve => setTimeout(resolve, milliseconds));

/** Unverified: it tells whose records to load, and never what somebody may do. */
export const getUserIdFromToken = (token: string | null | undefined): number | null => {
  try {
    const payload = (token ?? '').split('.')[1].replaceAll('-', '+').replaceAll('_', '/');
    const { sub } = JSON.parse(atob(payload));
    return Number(sub) || null;
  } catch {
    return null;
  }
};
