/*
 * The kinds of order, as constants and as a type; taxesInForce looks up four of these strings.
 */
import type { OneOf } from '../Model';

export const OrderType = {
  QUICK_ORDER: 'quick-order', // assumed
  LOCAL: 'local', // assumed
  DINE_IN: 'dine-in', // assumed
  TAKE_OUT: 'take-out', // assumed
  DELIVERY: 'delivery', // assumed
  ON_SITE: 'on-site', // assumed
} as const;
export type OrderType = OneOf<typeof OrderType>;
