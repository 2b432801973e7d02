/*
 * Answers when a professional can be booked in a period. The period is checked first, then whether
 * she works for the account; after that her working time is read, and her bookings and calendar
 * events are merged into one list of taken slots.
 */
import { Refusal } from '../../http';
import { actsFor, type Call } from '../../rest/call';
import { timeZoneOf } from '../../rest/clocks';
import type { OwnerPath } from '../../rest/records';
import { eventsOf, quartersOf, worksFor } from './booking';
import { bookingsOf, overlaps, type Slot, slotOf } from './schedule';

/** Nobody books further ahead. */
const LONGEST_MS = 2 * 366 * 24 * 60 * 60 * 1000;

/** When a professional works, what of it is taken, and by which clocks: times only, whoever asks. */
export function availabilities({ records, caller, body }: Call) {
  const asked: Slot = { startAt: new Date(body.startAt), endAt: new Date(body.endAt) };
  const length = asked.endAt.getTime() - asked.startAt.getTime();
  // An unreadable date makes the length NaN, which fails both comparisons, so the negated test
  // refuses it too. A period of zero length passes.
  if (!(length >= 0 && length <= LONGEST_MS)) throw new Refusal(400, 'request/period', 'This period cannot be read');
  // Without a business id the number is NaN or 0, and the professional's own account is asked.
  const [userId, businessId] = [Number(body.userId), Number(body.businessId)];
  const skipped: number[] = (body.skipOrderIds ?? []).map(Number);
  const owner: OwnerPath = businessId ? `businesses/${businessId}` : `users/${userId}`;
  if (!worksFor(records, owner, userId)) return { availabilities: [], reservations: [] };
  // Bookings for which slotOf gives nothing drop out here.
  const booked = bookingsOf(records, userId)
    .filter(({ orderId }) => !skipped.includes(orderId))
    .flatMap(service => slotOf(service) ?? []);
  const events = eventsOf(records, owner, userId, Number(body.skipCalendarEventId));
  return {
    timezone: timeZoneOf(records, owner),
    availabilities: quartersOf(records, { owner, byStaff: actsFor(caller, owner) }, userId, asked),
    reservations: [...booked, ...events].filter(slot => overlaps(asked, slot)),
  };
}
