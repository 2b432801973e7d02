import { roundToTwoDecimals } from '@/foundation/format/money';
import { sumOf, toAmount } from '@/models/amounts';
import type { Order } from '@/models/orders/Order';
import { TransactionStatus, TransactionType } from '@/models/payments/Transaction';
import { TransactionTenderType } from '@/models/payments/TransactionTender';

/** What a programme gives for buying. */
interface EarningRates {
  /** For each unit of the currency. */
  pointsTotal: number | null;
  pointsOrder: number | null;
  pointsVisit: number | null;
}

const positive = (value: unknown) => Math.max(0, toAmount(value));

/**
 * What of an order was paid with loyalty. The same credit stands in its tenders, its discounts and on the order itself, so
 * the largest of the three counts, and not their sum.
 */
export function loyaltyPaidAmount(order: Order | null): number {
  const sales = (order?.transactions ?? []).filter(
    ({ type, status }) => type === TransactionType.SALE && status === TransactionStatus.COMPLETED,
  );
  const tenders = sales.flatMap(sale => sale.tenders).filter(({ type }) => type === TransactionTenderType.LOYALTY);
  return roundToTwoDecimals(
    Math.max(
      sumOf(tenders, ({ amount }) => positive(amount)),
      sumOf(order?.relatedDiscounts, ({ loyaltyCreditAmount }) => positive(loyaltyCreditAmount)),
      positive(order?.loyaltyCreditApplyAmount),
    ),
  );
}

/** The part of the total that earns points. */
export const loyaltyEarnableTotal = (order: Order | null): number =>
  Math.max(0, roundToTwoDecimals(toAmount(order?.total) - loyaltyPaidAmount(order)));

export const calculateLoyaltyEarned = (
  amount: number,
  { pointsTotal, pointsOrder, pointsVisit }: EarningRates,
  isVisit: boolean,
): number => positive(amount) * positive(pointsTotal) + positive(pointsOrder) + (isVisit ? positive(pointsVisit) : 0);
