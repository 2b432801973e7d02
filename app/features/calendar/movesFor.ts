import type { Service } from '@/models/orders/Service';

const MINUTE_MS = 60_000;

export interface Move {
  service: Service;
  date: Date;
  professionalUserId: number | null;
}

const endOf = (service: Service, date: Date) => +date + service.getServiceItemsDurationMinutes() * MINUTE_MS;

/**
 * Where an appointment goes, and where it pushes those that come after it: each no further than it must, until a gap
 * takes up the rest. Whoever is being served stays.
 */
export function movesFor(first: Move, others: readonly Service[]): Move[] {
  const { professionalUserId } = first;
  const later = others
    .filter(one => one.id !== first.service.id && one.professionalUserId === professionalUserId && one.isEditable())
    .flatMap(service =>
      service.reservationDate ? [{ service, date: service.reservationDate, professionalUserId }] : [],
    )
    .filter(({ date }) => date >= first.date)
    .sort((one, other) => +one.date - +other.date);
  const moves = [first];
  let end = endOf(first.service, first.date);
  for (const next of later) {
    if (+next.date >= end) break;
    moves.push({ ...next, date: new Date(end) });
    end = endOf(next.service, new Date(end));
  }
  return moves;
}
