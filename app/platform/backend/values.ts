/** Dates travel and are kept as marked objects, so that they come back as dates; all else is JSON. */
export const encode = (value: unknown): string =>
  JSON.stringify(value, function (this: Record<string, unknown>, key, text) {
    const raw = this[key];
    return raw instanceof Date ? { $date: raw.getTime() } : text;
  });

export const decode = (text: string): any =>
  JSON.parse(text, (_, value) => (typeof value?.$date === 'number' ? new Date(value.$date) : value));

/** Written as a field's value, it becomes the server's clock. */
export const SERVER_TIME = { $serverTime: true } as const;

export type Write =
  { kind: 'set' | 'update'; path: string; data: Record<string, unknown> } | { kind: 'delete'; path: string };
