import { LogAction, opsLog } from '@/foundation/logs/opsLog';

/** Identifiers, amounts, states and counts: never what was read from a card. */
export const log = (event: string, data?: object) => opsLog(LogAction.PAYMENT, event, data);
