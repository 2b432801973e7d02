/** What refunds by item have promised to customers, against what payments can still give back. */

import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf, toAmount } from '@/models/amounts';
import { shareOut } from '@/models/orders/shareOut';
import type { Records, Row } from '../../rest/records';
import { refundsOf } from './lines';
import { isPurchase, transactionsOf } from './refresh';

export const SUMS = ['subtotal', 'tax', 'tips', 'surcharge'] as const;
export const sumsOf = (refund: Record<string, any>): number[] => SUMS.map(field => toAmount(refund[field]));
export const totalOf = (refund: Record<string, any>) => sumOf(sumsOf(refund), amount => amount);
export const outstandingOf = (refund: Row) => round(totalOf(refund) - refund.refunded);

export const refundableOf = ({ amount, refundedAmount }: Row) => round(toAmount(amount) - toAmount(refundedAmount));

/** What the customer has paid and not got back. */
export const leftOf = (records: Records, orderId: number) =>
  sumOf(transactionsOf(records, orderId).filter(isPurchase), refundableOf);

/** A payment has given back money by itself: what refunds had promised of that is not owed a second time. */
export function limitRefunds(records: Records, orderId: number) {
  const refunds = refundsOf(records, orderId);
  let excess = round(sumOf(refunds, outstandingOf) - leftOf(records, orderId));
  for (const refund of refunds) {
    const off = Math.min(excess, outstandingOf(refund));
    if (off <= 0) continue;
    excess = round(excess - off);
    const [subtotal, tax, tips, surcharge] = shareOut(round(totalOf(refund) - off), sumsOf(refund));
    const status = off === outstandingOf(refund) ? 'completed' : refund.status;
    const updatedAt = new Date().toISOString();
    records.update(refund, { subtotal, tax, tips, surcharge, status, updatedAt });
  }
}
