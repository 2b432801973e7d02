import type { OrderProduct } from '@/models/orders/OrderProduct';

// What a kiosk offers once more before its customer pays.

/** Whatever its owner has stored: each item once, in the order of the list, and none that she has chosen already. */
export function filterAdditionalsNotInCart(additionals: unknown, lines?: readonly OrderProduct[] | null): number[] {
  if (!Array.isArray(additionals)) return [];
  const chosen = new Set(lines?.map(({ itemId }) => itemId));
  return [...new Set<number>(additionals)].filter(id => Number.isFinite(id) && !chosen.has(id));
}
