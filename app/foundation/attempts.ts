import { ErrorReferences } from './logs/ErrorReferences';
import { error } from './logs/errors';
import { ServerError } from './logs/ServerError';
import { sleep } from './requests';

const WAITS_MS = [500, 1_500];

/** Gives up after the time and fails; what was begun goes on, and nobody hears of it any more. */
export async function within<T>(operation: string, milliseconds: number, work: () => Promise<T>): Promise<T> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error(`${operation}: no answer within ${milliseconds} ms`)), milliseconds);
  });
  try {
    return await Promise.race([work(), late]);
  } finally {
    clearTimeout(timer);
  }
}

/** Too many requests at once, or one that came late: that says nothing of what was asked. */
const PASSING = [408, 425, 429];

/** What the server has refused, it refuses again; but a till that waits for its next user may ask once she is there. */
export const isRefused = (failure: unknown) =>
  failure instanceof ServerError &&
  Number(failure.status) < 500 &&
  !PASSING.includes(Number(failure.status)) &&
  failure.reference !== ErrorReferences.AUTH_PIN_REQUIRED;

/** Tries again after a growing wait. Fails with the last failure; the ones before it are reported. */
export async function runWithIncreasingRetry<T>(operation: string, work: () => Promise<T>): Promise<T> {
  for (const wait of WAITS_MS) {
    try {
      return await work();
    } catch (failure) {
      if (isRefused(failure)) throw failure;
      error(operation, failure);
      await sleep(wait);
    }
  }
  return work();
}
