import { toAmount } from '@/models/amounts';
import { costOfLine } from '@/models/orders/OrderLine';
import type { OrderProduct } from '@/models/orders/OrderProduct';
import type { ServiceItem } from '@/models/orders/ServiceItem';

/**
 * What a line of the order in progress costs before taxes and discounts, as the server will reckon it. `getTotalPrice` is
 * for lines as the server gives them, whose price includes their modifiers.
 */
export const lineTotal = (line: OrderProduct | ServiceItem) =>
  costOfLine(toAmount(line.price), 'quantity' in line ? Number(line.quantity ?? 1) : 1, line.getModifierDetailsTotal());
