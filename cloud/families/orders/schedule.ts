/*
 * Works out when an appointment takes place and whether it still counts as open. One list of
 * closed states serves both the pending test and the search for a professional's bookings, and
 * slots computed from records can be compared for overlap. Nothing here writes; a running
 * appointment is answered with a 409 refusal.
 */
import { addMinutes } from 'date-fns/addMinutes';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { sumOf } from '@/models/amounts';
import { Refusal } from '../../http';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { customerOf } from './lines';

type Fields = Record<string, any>;

export const OVER = ['completed', 'canceled', 'absent'];
export const isPending = ({ status }: Fields) => !OVER.includes(status);

/** What is under way ends first. It is named where it is the account's own, so that people can go there. */
export function requireNoneRunning(records: Records, owner: OwnerPath, services: readonly Row[]) {
  const running = services.find(({ status }) => status === 'in-progress');
  if (!running) return;
  // False when another account owns the appointment, so the refusal then carries neither its id
  // nor the customer's name.
  const order = records.ownerOf(running.id) === owner && records.get('orders', running.orderId);
  const details = order && { serviceId: running.id, customerName: customerOf(records, order) };
  throw new Refusal(409, ErrorReferences.ORDER_SERVICE_RUNNING, 'An appointment is still running', details);
}

export interface Slot {
  startAt: Date;
  endAt: Date;
}

/**
 * Null without startAt and reservationDate. A 10:00 start with no endAt and items of 30 and 15
 * minutes ends at 10:45.
 */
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

/**
 * Strict comparisons let slots touch: 10:00 to 10:45 and 10:45 to 11:30 do not overlap.
 */
export const overlaps = (one: Slot, other: Slot) => one.startAt < other.endAt && other.startAt < one.endAt;

/** What a professional has booked and not yet finished, for whichever account. */
export function bookingsOf(records: Records, userId: unknown): Row[] {
  const professionalUserId = Number(userId);
  const businesses = records.list('business-users', null, { userId: professionalUserId });
  const owners: OwnerPath[] = businesses.map(({ businessId }) => `businesses/${businessId}` as const);
  // Bookings under the professional's own account belong to no business, so that owner is added
  // here.
  owners.push(`users/${professionalUserId}`);
  return records.find('services', owners, { where: { professionalUserId, status: { not: OVER } } });
}
