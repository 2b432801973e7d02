import type { OrderProduct } from '@/models/orders/OrderProduct';

// What a kiosk offers once more before its customer pays.

/** Whatever its owner has stored: each item once, in the order of the list. */
export const normalizeAdditionalItemIds = (list: unknown): number[] =>
  Array.isArray(list) ? [...new Set(list.filter((id): id is number => Number.isFinite(id)))] : [];

export const getCartItemIds = (lines?: readonly OrderProduct[] | null): Set<number> =>
  new Set((lines ?? []).flatMap(({ itemId }) => (Number.isFinite(itemId) ? [itemId!] : [])));

/** Nobody is offered what she has chosen already. */
export function filterAdditionalsNotInCart(additionals: unknown, lines?: readonly OrderProduct[] | null): number[] {
  const chosen = getCartItemIds(lines);
  return normalizeAdditionalItemIds(additionals).filter(id => !chosen.has(id));
}

export const shouldOfferKioskAdditionalsPopup = (additionals: unknown, lines?: readonly OrderProduct[] | null) =>
  filterAdditionalsNotInCart(additionals, lines).length > 0;
