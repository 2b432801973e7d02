import { report } from './reporting';

export const LogAction = {
  GENERAL: 'general',
  AUTH: 'auth',
  PAYMENT: 'payment',
  ORDER: 'order',
  HARDWARE: 'hardware',
  PRINTER: 'printer',
  NETWORK: 'network',
  SYNC: 'sync',
  USER_INFO: 'user_info',
  NAVIGATION: 'navigation',
} as const;
export type LogAction = (typeof LogAction)[keyof typeof LogAction];

/** Writes one event to the operations log. It never fails and nobody waits for it. */
export const opsLog = (action: LogAction, type: string, message?: unknown): void => {
  try {
    const isRecord = typeof message === 'object' && message !== null && !Array.isArray(message);
    const data = isRecord ? { type, ...message } : message === undefined ? { type } : { type, message };
    report(to => to.record(action, data));
  } catch {
    // A log that cannot be written must not disturb the work it describes.
  }
};
