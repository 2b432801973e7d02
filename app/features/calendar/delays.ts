import { dayDifference, timeDifferenceMinutes } from '@/foundation/format/dates';
import { shownInShop } from '@/foundation/format/shopDays';
import type { Service } from '@/models/orders/Service';

const byStart = (one: Service, other: Service) =>
  Number(one.getBeginingDate() ?? 0) - Number(other.getBeginingDate() ?? 0);

/** How late an appointment is that nothing runs before: a minute is forgiven. */
const ownDelay = ({ startAt, reservationDate }: Service, now: Date) =>
  Math.max(0, -timeDifferenceMinutes(startAt ?? now, reservationDate) - 1);

/**
 * Who is late today makes the next customer of the same professional wait. What was forgotten on other days moves
 * nothing.
 */
export function calculateDelays(services: readonly Service[], now = new Date()) {
  const today = shownInShop(now);
  const ends = new Map<number | null, Date | null>();
  for (const service of [...services].sort(byStart)) {
    service.delayedMinutes = 0;
    const { professionalUserId, reservationDate } = service;
    if (!service.canStart() || !reservationDate || dayDifference(shownInShop(reservationDate), today)) continue;
    const before = ends.get(professionalUserId);
    service.delayedMinutes = before
      ? Math.max(0, -timeDifferenceMinutes(before, reservationDate))
      : ownDelay(service, now);
    ends.set(professionalUserId, service.getProjectedEndDate());
  }
}
