/*
 * Turns the data of a log record into text that fits the column of pending logs, and back. Data is
 * stored whole if it fits, else clipped, else as little more than a list of its keys. Serializing
 * masks nothing, so sensitive data has to pass sanitizeForPersist before it.
 */
import { MAX_PENDING_LOG_DATA_CHARS } from './pendingLogs';
import { sanitizeSensitiveData } from './sanitizeSensitiveData';

const CUT = '…[truncated]';
const MAX_TEXT = 1024;
const MAX_KEYS = 50;

const isRecord = (data: unknown): data is Record<string, unknown> =>
  typeof data === 'object' && data !== null && !Array.isArray(data);
const cut = (text: string, length: number) => (text.length > length ? text.slice(0, length) + CUT : text);
const messageOf = (failure: unknown) =>
  (failure instanceof Error ? failure.message : failure && String(failure)) || 'unknown';

export const sanitizeForPersist = (data: unknown): unknown => {
  try {
    return sanitizeSensitiveData(data);
  } catch (failure) {
    // Data that holds itself overflows the stack while it is masked; this note then takes its
    // place.
    return { type: 'sanitize_failed', message: messageOf(failure) };
  }
};

/** Keeps the shape of data that is too long to store whole: its keys, numbers and the start of its texts. */
export const clipDataForPersist = (data: unknown): Record<string, unknown> => {
  if (data === undefined || data === null) return { truncated: true };
  // The 64 units make room for the 12 of the mark and for the JSON around the text. Escaped quotes
  // or line breaks can still make the result too long, and then serializeDataForDb goes on to its
  // last form.
  if (typeof data === 'string')
    return { truncated: true, value: cut(data, Math.max(0, MAX_PENDING_LOG_DATA_CHARS - 64)) };
  if (typeof data === 'number' || typeof data === 'boolean') return { truncated: true, value: data };
  if (Array.isArray(data)) return { truncated: true, type: 'array', length: data.length };
  if (!isRecord(data)) return { truncated: true, value: String(data) };
  const clipped = Object.entries(data).map(([key, value]) => {
    if (Array.isArray(value)) return [key, []];
    if (isRecord(value)) return [key, {}];
    return [key, typeof value === 'string' ? cut(value, MAX_TEXT) : value];
  });
  // The flag comes last so that an entry of the same name in the data cannot replace it.
  return { ...Object.fromEntries(clipped), truncated: true };
};

export const serializeDataForDb = (data: unknown): string => {
  try {
    // Texts are stored without quotes, and null or undefined as a quoted empty text.
    const full = typeof data === 'string' ? data : JSON.stringify(data ?? '');
    if (full.length <= MAX_PENDING_LOG_DATA_CHARS) return full;
    const clipped = JSON.stringify(clipDataForPersist(data));
    if (clipped.length <= MAX_PENDING_LOG_DATA_CHARS) return clipped;
    const keys = isRecord(data) ? Object.keys(data).slice(0, MAX_KEYS) : [];
    return JSON.stringify({ truncated: true, type: 'oversized', keys, originalLength: full.length });
  } catch (failure) {
    return JSON.stringify({ type: 'sanitize_failed', message: messageOf(failure) });
  }
};

export const parseStoredData = (text: string): unknown => {
  try {
    // A stored text that happens to be JSON changes its type: "12" comes back as the number 12.
    return JSON.parse(text);
  } catch {
    return text;
  }
};
