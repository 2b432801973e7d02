import { LogAction, opsLog } from '@/foundation/logs/opsLog';

/** Says which customers and how many, never who they are. */
export const log = (event: string, about?: Record<string, string | number | null>) =>
  opsLog(LogAction.ORDER, event, about);
