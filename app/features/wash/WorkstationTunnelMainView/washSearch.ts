import type { OrderWorkstationTask } from '@/models/workstations/OrderWorkstationTask';

// How a wash is found: by what is typed, scanned from a receipt, or read from a plate.

const LINK = /^https?:/i;
/** While somebody types, shorter texts would find by chance. */
const SHORTEST = 6;

/** Receipts carry a link, at whose end stands the order. */
export function resolveOrderReferenceFromSearchInput(text: string): string {
  const typed = text.trim();
  if (!LINK.test(typed)) return typed;
  try {
    return decodeURIComponent(new URL(typed).pathname.split('/').filter(Boolean).at(-1) ?? typed);
  } catch {
    return typed;
  }
}

export const isSearchable = (text: string) => text.trim().length >= SHORTEST && !LINK.test(text.trim());

/** Once she has finished, also the number of an order will do. */
export const isComplete = (text: string) => !!text.trim() && !LINK.test(text.trim());

const lettersOf = (text: string) => text.toUpperCase().replace(/[^\p{L}\p{N}]/gu, '');

/** Plates are written with and without spaces. */
export const isWashOf = ({ orderReference, orderSequence, licensePlate }: OrderWorkstationTask, text: string) =>
  orderReference === text ||
  String(orderSequence ?? '') === text ||
  (licensePlate ?? '').split(' ').some(plate => !!plate && lettersOf(plate) === lettersOf(text));
