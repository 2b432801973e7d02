import { toAmount } from '@/models/amounts';
import type { Order } from '@/models/orders/Order';

/** What is left to pay in money. */
export const dueAfterPoints = ({ total, loyaltyCreditApplyAmount }: Order) =>
  Math.max(0, toAmount(total) - toAmount(loyaltyCreditApplyAmount));
