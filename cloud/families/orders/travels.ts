import type { Call } from '../../rest/call';
import type { Row } from '../../rest/records';

const pathOf = ({ id }: Row) => `travels/${id}`;

/**
 * While a professional is on the way to an appointment, her colleagues and the customer see where she is. Her device
 * moves this document, and only hers; nobody else makes one or takes it away.
 */
export function shareWay({ records, caller }: Call, service: Row, status: string, where: object) {
  const path = pathOf(service);
  const uidOf = (userId: unknown): string | null => records.get('users', Number(userId))?.firebaseId ?? null;
  if (status !== 'on-the-way') return records.share(path, null);
  const travelerId = uidOf(service.professionalUserId ?? caller.user.id);
  const memberIds = [travelerId, uidOf(service.requestUserId)].filter(Boolean);
  const { businessId = null } = service;
  const { latitude = null, longitude = null, accuracy = null } = where as Row;
  records.share(path, { latitude, longitude, accuracy, at: new Date(), businessId, travelerId, memberIds });
}
