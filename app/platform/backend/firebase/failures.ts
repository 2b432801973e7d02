import type { HostedFailure } from '../contract';
import { failure } from '../failure';

type Family = 'auth' | 'documents' | 'functions';

/** What Firebase says of a backend that cannot be reached. */
const UNREACHED = ['unavailable', 'deadline-exceeded'];

/** Devices and browsers put different names before the same code. What has none is no word of Firebase. */
export function asFailure(family: Family, thrown: unknown): HostedFailure {
  const { code, message } = (thrown ?? {}) as Partial<HostedFailure>;
  if (typeof code !== 'string') return thrown as HostedFailure;
  const name = code.slice(code.indexOf('/') + 1);
  return failure(
    `${code.startsWith('auth/') ? 'auth' : family}/${UNREACHED.includes(name) ? 'network-request-failed' : name}`,
    message,
  );
}

export async function withFailures<T>(family: Family, work: () => Promise<T>): Promise<T> {
  try {
    return await work();
  } catch (thrown) {
    throw asFailure(family, thrown);
  }
}
