/*
 * Logs payment operations, prefixing each name with `ServicePaymentActionView/`.
 */
import { LogAction, opsLog } from '@/foundation/logs/opsLog';

export const log = (operation: string, data?: unknown) =>
  opsLog(LogAction.PAYMENT, `ServicePaymentActionView/${operation}`, data);
