import { isAxiosError } from 'axios';
import { hasNoAnswer } from '@/foundation/logs/errorTitles';
import { ServerError } from '@/foundation/logs/ServerError';
import { sanitizeSensitiveData } from '@/foundation/logs/sanitizeSensitiveData';

interface FailureBody {
  reference?: string;
  message?: string;
  details?: unknown;
}

export const failureBody = (failure: unknown): FailureBody | null => {
  const data = isAxiosError(failure) ? failure.response?.data : null;
  const body = typeof data === 'string' ? parsed(data) : data;
  return body && typeof body === 'object' ? body : null;
};

/** Calls that ask for text get their refusals as text too. */
const parsed = (text: string) => {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
};

/** For the `catch` of a call whose server may say with nothing but a 404 that there is none. */
export const noneAt404 = (failure: { status?: number }): null => {
  if (failure.status === 404) return null;
  throw failure;
};

/** The one form in which every server call fails. Personal details stay out of the message, which logs keep. */
export function buildException(failure: unknown): Error {
  // No new session for the call, and so no call: for whoever works without a network it is the same.
  if (!isAxiosError(failure) && hasNoAnswer(failure)) return failure as Error;
  const body = failureBody(failure);
  const status = isAxiosError(failure) ? failure.response?.status : undefined;
  const { name = 'Error', message = String(failure) } = (failure ?? {}) as Partial<Error>;
  if (!body) return Object.assign(new Error(`${name}: ${message}`), { status });
  if (!body.reference) return Object.assign(new Error(JSON.stringify(sanitizeSensitiveData(body))), { status });
  const { reference, details } = body;
  const text = typeof details === 'string' ? details : details ? JSON.stringify(sanitizeSensitiveData(details)) : '';
  const refusal = new ServerError(
    reference,
    reference,
    `${(body.message ?? '').replace(/\.$/, '')}. ${text}`.trim(),
    typeof details === 'object' ? (details as Record<string, unknown>) : undefined,
  );
  refusal.status = status;
  return refusal;
}
