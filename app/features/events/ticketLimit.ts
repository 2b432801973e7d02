import type { TandrelEvent } from '@/models/events/TandrelEvent';

const sumOf = (counts: readonly number[]) => counts.reduce((sum, count) => sum + count, 0);

/** How many people the event can still take, all kinds of tickets together. */
function seatsLeft({ capacity, tickets }: TandrelEvent) {
  if (capacity === null) return Number.POSITIVE_INFINITY;
  return Math.max(0, capacity - sumOf((tickets ?? []).map(({ quantitySold }) => quantitySold ?? 0)));
}

/** The most of a kind that one reservation can have beside what else was chosen. */
export function ticketLimit(event: TandrelEvent, ticketId: number, chosen: Readonly<Record<number, number>>): number {
  const ticket = event.tickets?.find(({ id }) => id === ticketId);
  const others = Object.entries(chosen).flatMap(([id, count]) => (Number(id) === ticketId ? [] : count));
  const [most, left] = [ticket?.maxPerOrder, ticket?.getRemaining()].map(one => one ?? Number.POSITIVE_INFINITY);
  return Math.max(0, Math.min(most, left, seatsLeft(event) - sumOf(others)));
}

export const canSell = (event: TandrelEvent) =>
  event.status !== 'completed' &&
  !event.status?.startsWith('cancel') &&
  (event.tickets ?? []).some(({ id }) => ticketLimit(event, id!, {}) > 0);
