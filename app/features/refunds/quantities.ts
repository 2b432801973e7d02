import { sumOf, toAmount } from '@/models/amounts';
import { RefundInventoryType } from '@/models/orders/OrderRefund';

/** How many units of one line go back to stock, and how many are written off. */
export type Quantities = Record<RefundInventoryType, number>;

export const noQuantities: Quantities = { [RefundInventoryType.RETURN]: 0, [RefundInventoryType.DAMAGE_LOSS]: 0 };

/** In this order they are shown and sent. */
export const KINDS = Object.values(RefundInventoryType);

export const countUnits = (quantities: Quantities) => sumOf(KINDS, kind => quantities[kind]);

/** Both together never exceed what is left; of measured goods the last step takes the rest, as 0.75. */
export function stepQuantity(
  quantities: Quantities,
  kind: RefundInventoryType,
  step: number,
  left = Number.POSITIVE_INFINITY,
): Quantities {
  const taken = countUnits(quantities) - quantities[kind];
  const ceiling = Math.max(
    0,
    sumOf([left, -taken], amount => amount),
  );
  return { ...quantities, [kind]: Math.min(ceiling, Math.max(0, quantities[kind] + step)) };
}

/** What the server is told of the lines: an entry for each kind that has units. */
export const toEntries = (quantities: Quantities) =>
  KINDS.filter(kind => toAmount(quantities[kind]) > 0).map(inventoryType => ({
    quantity: quantities[inventoryType],
    inventoryType,
  }));
