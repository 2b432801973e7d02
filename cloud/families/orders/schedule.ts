import { addMinutes } from 'date-fns/addMinutes';
import { sumOf } from '@/models/amounts';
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

/** What a professional has booked and not yet finished, for whichever account. */
export function bookingsOf(records: Records, userId: unknown): Row[] {
  const professionalUserId = Number(userId);
  const businesses = records.list('business-users', null, { userId: professionalUserId });
  const owners: OwnerPath[] = businesses.map(({ businessId }) => `businesses/${businessId}` as const);
  owners.push(`users/${professionalUserId}`);
  return records.find('services', owners, { where: { professionalUserId, status: { not: OVER } } });
}
