import { LogAction, opsLog } from './logs/opsLog';
import { report } from './logs/reporting';
import { sanitizeSensitiveData } from './logs/sanitizeSensitiveData';

export interface ErrorDescription {
  name?: string;
  message?: string;
  stack?: string;
  code?: unknown;
  reference?: unknown;
  details?: unknown;
  data?: unknown;
}

/** What the operations log keeps of a failure. */
export const serializeErrorForLog = (failure: unknown): ErrorDescription => {
  if (failure instanceof Error) return { name: failure.name, message: failure.message, stack: failure.stack };
  return { message: typeof failure === 'object' ? JSON.stringify(sanitizeSensitiveData(failure)) : String(failure) };
};

/** Sends a failure to the crash reporter only. */
export const reportCrash = (failure: unknown): void => {
  const crash =
    failure && !(failure instanceof Error) ? new Error(JSON.stringify(sanitizeSensitiveData(failure))) : failure;
  report(to => to.crash(crash));
};

/** Reports a caught failure. The tag names the place: "PaymentManager/closeBatch". It never fails itself. */
export const error = (tag: string, failure: unknown): void => {
  try {
    reportCrash(failure);
  } catch {}
  opsLog(LogAction.GENERAL, 'error', { tag, ...serializeErrorForLog(failure) });
};
