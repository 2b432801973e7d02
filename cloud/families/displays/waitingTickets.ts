import type { Records } from '../../rest/records';

/** Kitchen tickets that a device was given and has not turned to yet: a cloud that ended meanwhile still knows of them. */
export const WAITING = 'waiting-tickets';

/** Somebody has turned to it. */
export function endWaiting(records: Records, requestId: string) {
  for (const { id } of records.list(WAITING, null, { request: requestId })) records.remove(id);
}
