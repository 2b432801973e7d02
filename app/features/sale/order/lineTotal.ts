import { truncateToTwoDecimals } from '@/foundation/format/money';
import { toAmount } from '@/models/amounts';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { ServiceItem } from '@/models/orders/ServiceItem';

/**
 * What a line of the order in progress costs before taxes and discounts, as the server will reckon it. `getTotalPrice` is
 * for lines as the server gives them, whose price includes their modifiers.
 */
export const lineTotal = (line: OrderProduct | ServiceItem) => {
  const quantity = 'quantity' in line ? (line.quantity ?? 1) : 1;
  return truncateToTwoDecimals(toAmount(line.price) * quantity + line.getModifierDetailsTotal());
};
