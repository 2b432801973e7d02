import { addMinutes } from 'date-fns/addMinutes';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { sumOf } from '@/models/amounts';
import { Refusal } from '../../http';
import type { OwnerPath, Records, Row } from '../../rest/records';

type Fields = Record<string, any>;

export const OVER = ['completed', 'canceled', 'absent'];
export const isPending = ({ status }: Fields) => !OVER.includes(status);

export interface Slot {
  startAt: Date;
  endAt: Date;
}

export function slotOf({ startAt, endAt, reservationDate, serviceItems }: Fields): Slot | null {
  const start = startAt ?? reservationDate;
  if (!start) return null;
  const from = new Date(start);
  return {
    startAt: from,
    endAt: endAt
      ? new Date(endAt)
      : addMinutes(
          from,
          sumOf(serviceItems as Fields[], one => one.duration),
        ),
  };
}

export const overlaps = (one: Slot, other: Slot) => one.startAt < other.endAt && other.startAt < one.endAt;

/** What a professional has booked and not yet finished. */
export const bookingsOf = (records: Records, owner: OwnerPath | null, professionalUserId: unknown): Row[] =>
  records.list('services', owner, { professionalUserId: Number(professionalUserId) }).filter(isPending);

/** Nobody can serve two appointments at once. */
export function refuseOverlap(records: Records, owner: OwnerPath, service: Fields, ownId?: number) {
  const slot = service.reservationDate ? slotOf(service) : null;
  if (!slot || !service.professionalUserId || !isPending(service)) return;
  const isTaken = bookingsOf(records, owner, service.professionalUserId).some(other => {
    const taken = other.id === ownId ? null : slotOf(other);
    return taken && overlaps(slot, taken);
  });
  if (isTaken)
    throw new Refusal(409, ErrorReferences.ORDER_SERVICE_OVERLAP_ERROR, 'The professional is booked at that time');
}
