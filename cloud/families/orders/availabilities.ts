import type { Call } from '../../rest/call';
import { bookingsOf, overlaps, type Slot, slotOf } from './schedule';

/** Until somebody keeps opening hours here, a professional works all the time that is asked for. */
export function availabilities({ records, body }: Call) {
  const asked: Slot = { startAt: new Date(body.startAt), endAt: new Date(body.endAt) };
  const skipped: number[] = (body.skipOrderIds ?? []).map(Number);
  const reservations = bookingsOf(records, null, body.userId)
    .filter(({ orderId }) => !skipped.includes(orderId))
    .flatMap(service => slotOf(service) ?? [])
    .filter(slot => overlaps(asked, slot));
  return { availabilities: [asked], reservations };
}
