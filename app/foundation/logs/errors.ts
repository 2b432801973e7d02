import { hasNoAnswer } from './errorTitles';
import { LogAction, opsLog } from './opsLog';
import { report } from './reporting';
import { sanitizeSensitiveData } from './sanitizeSensitiveData';

/** What the operations log keeps of a failure. */
interface ErrorDescription {
  name?: string;
  message?: string;
  stack?: string;
  code?: unknown;
  reference?: unknown;
  details?: unknown;
  data?: unknown;
}

type Failure = Record<'name' | 'message' | 'stack' | 'code' | 'reference' | 'details', unknown>;

const isEmpty = (value: unknown) => value === undefined || value === null || value === '';
/** Keys are masked before anything turns into text: afterwards no key is left to recognise. */
const toMaskedText = (value: unknown) => JSON.stringify(sanitizeSensitiveData(value));

const describeError = (failure: Error): ErrorDescription => {
  const { code, reference, details } = failure as unknown as Failure;
  return {
    name: failure.name || 'Error',
    message: failure.message || String(failure),
    ...(failure.stack && { stack: failure.stack }),
    ...(!isEmpty(code) && { code }),
    ...(!isEmpty(reference) && { reference }),
    ...(!isEmpty(details) && { details }),
  };
};

const describeRecord = (failure: Partial<Failure>): ErrorDescription => {
  const { name, message, code, reference, stack } = failure;
  const description: ErrorDescription = {
    ...(!isEmpty(name) && { name: String(name) }),
    ...(!isEmpty(message) && { message: String(message) }),
    ...(!isEmpty(code) && { code }),
    ...(!isEmpty(reference) && { reference }),
    ...(!isEmpty(stack) && { stack: String(stack) }),
  };
  try {
    const text = toMaskedText(failure);
    const says = text && text !== '{}';
    if (!description.message) description.message = says ? text : 'empty_error_object';
    else if (says) description.data = JSON.parse(text);
  } catch {
    description.message ??= String(failure);
  }
  return description;
};

export const serializeErrorForLog = (failure: unknown): ErrorDescription => {
  if (failure instanceof Error) return describeError(failure);
  if (typeof failure === 'object' && failure !== null) return describeRecord(failure);
  return { message: String(failure) };
};

/** Without a network much fails that is no fault of anybody, and its report would have nowhere to go. */
const isOfNetwork = (failure: unknown) => {
  const { name, message, code } = (failure ?? {}) as Partial<Failure>;
  const isOfBrowser =
    name === 'ChunkLoadError' || (name === 'TypeError' && /fetch|network|load failed/i.test(`${message}`));
  return hasNoAnswer(failure) || isOfBrowser || String(code).endsWith('/network-request-failed');
};

/** For failures of the log itself: tells the crash reporter and writes no record. */
export const reportCrash = (failure: unknown): void => {
  try {
    const crash = failure && !(failure instanceof Error) ? new Error(toMaskedText(failure)) : failure;
    report(to => to.crash(crash));
  } catch {
    // A failure that cannot be reported must not cause another one.
  }
};

/** Reports a caught failure. The tag names the place, as "PaymentManager/closeBatch". It never fails itself. */
export const error = (tag: string, failure: unknown): void => {
  if (!isOfNetwork(failure)) reportCrash(failure);
  try {
    opsLog(LogAction.GENERAL, 'error', { tag, ...serializeErrorForLog(failure) });
  } catch {
    // As above.
  }
};
