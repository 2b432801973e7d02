import type { Service } from '@/models/orders/Service';

const MINUTE_MS = 60_000;
const QUARTER_MS = 15 * MINUTE_MS;

export interface Move {
  service: Service;
  date: Date;
  professionalUserId: number | null;
}

/**
 * Where an appointment goes, and where it pushes those that come after it: each no further than it must, until a gap
 * takes up the rest. Whoever is being served stays, and whoever was booked before: it begins when they are done.
 */
export function movesFor(first: Move, others: readonly Service[]): Move[] {
  const { professionalUserId } = first;
  const booked = others.filter(
    one => one.id !== first.service.id && one.professionalUserId === professionalUserId && one.isPending(),
  );
  const staying = booked.filter(one => !one.isEditable() || Number(one.reservationDate) < +first.date);
  const later = booked
    .filter(one => !staying.includes(one))
    .sort((one, other) => Number(one.reservationDate) - Number(other.reservationDate));

  /** The first time from then on at which nobody who stays is in the way. */
  const place = (service: Service, from: number): { start: number; end: number } => {
    const end = from + service.getServiceItemsDurationMinutes() * MINUTE_MS;
    const before = staying.find(
      one => Number(one.getProjectedStartDate()) < end && Number(one.getProjectedEndDate()) > from,
    );
    if (!before) return { start: from, end };
    return place(service, Math.ceil(Number(before.getProjectedEndDate()) / QUARTER_MS) * QUARTER_MS);
  };

  let { start, end } = place(first.service, +first.date);
  const moves = [{ ...first, date: new Date(start) }];
  for (const service of later) {
    if (Number(service.reservationDate) >= end) break;
    ({ start, end } = place(service, end));
    moves.push({ service, date: new Date(start), professionalUserId });
  }
  return moves;
}
