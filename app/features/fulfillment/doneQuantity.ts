import { toAmount } from '@/models/amounts';
import type { FulfillmentItem } from '@/models/orders/FulfillmentRow';

/** How much is done, as somebody has typed it: never more than was ordered. What is no number leaves it as it was. */
export function readDoneQuantity(text: string, { quantity, fulfilledQuantity }: FulfillmentItem): number {
  const typed = Number(text.trim());
  return Number.isFinite(typed) ? Math.min(Math.max(typed, 0), toAmount(quantity)) : toAmount(fulfilledQuantity);
}
