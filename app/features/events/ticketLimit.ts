import { sumOf } from '@/models/amounts';
import type { TandrelEvent } from '@/models/events/TandrelEvent';

/** How many people the event can still take, all kinds of tickets together. */
function seatsLeft({ capacity, tickets }: TandrelEvent) {
  if (capacity === null) return Number.POSITIVE_INFINITY;
  return Math.max(0, capacity - sumOf(tickets, ({ quantitySold }) => quantitySold));
}

/** The most of a kind that one reservation can have beside what else was chosen. */
export function ticketLimit(event: TandrelEvent, ticketId: number, chosen: Readonly<Record<number, number>>): number {
  const ticket = event.tickets?.find(({ id }) => id === ticketId);
  const others = Object.entries(chosen).flatMap(([id, count]) => (Number(id) === ticketId ? [] : count));
  const [most, left] = [ticket?.maxPerOrder, ticket?.getRemaining()].map(one => one ?? Number.POSITIVE_INFINITY);
  return Math.max(0, Math.min(most, left, seatsLeft(event) - sumOf(others, count => count)));
}

/** It is over, or never takes place. */
export const isPast = ({ status }: TandrelEvent) => status === 'completed' || !!status?.startsWith('cancel');

export const canSell = (event: TandrelEvent) =>
  !isPast(event) && (event.tickets ?? []).some(({ id }) => ticketLimit(event, id!, {}) > 0);
