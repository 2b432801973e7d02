import { formatAmount } from '@/foundation/format/money';
import { cashCounts } from '@/foundation/texts/cash/cashCounts';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { sumOf, toAmount } from '@/models/amounts';
import type { Order } from '@/models/orders/Order';
import { type CashReconciliation, CashReconciliationDetail } from '@/models/payments/CashReconciliation';
import type { Denomination } from '@/models/payments/Denomination';
import { asEarned, directionOf, earnedIn, paidBy } from '@/models/payments/earned';
import type { Transaction } from '@/models/payments/Transaction';
import { TransactionTenderType } from '@/models/payments/TransactionTender';

// The sums of a cash drawer. They are made in cents: three coins of 0.10 are 0.30.

const texts = textsOf(cashCounts);

const cents = (amount: unknown) => Math.round(toAmount(amount as number) * 100);
const sum = <Item>(items: readonly Item[], amountOf: (item: Item) => unknown, quantityOf = (_: Item) => 1) =>
  items.reduce((total, item) => total + cents(amountOf(item)) * quantityOf(item), 0) / 100;
const less = (one: unknown, ...others: unknown[]) =>
  others.reduce((rest: number, other) => rest - cents(other), cents(one)) / 100;

const { CASH, PRESENT, ONLINE, EBT, BANK_TRANSFER, CLIENT_CREDIT } = TransactionTenderType;

/** What was taken and given back. The void of a sale takes its money out of the drawer, like a refund. */
export function readPayments(orders: readonly Order[]) {
  const moved = orders.flatMap(({ transactions }) => transactions ?? []);
  const isBack = (payment: Transaction) => directionOf(payment) < 0;
  const salesCashAmount = earnedIn(
    moved.filter(payment => !isBack(payment)),
    paidBy(CASH),
  );
  return {
    salesCashAmount,
    salesCardAmount: earnedIn(moved, paidBy(PRESENT, ONLINE, EBT)),
    salesTransferAmount: earnedIn(moved, paidBy(BANK_TRANSFER)),
    salesCheckAmount: 0,
    salesCreditAmount: earnedIn(moved, paidBy(CLIENT_CREDIT)),
    salesTotal: earnedIn(moved.map(asEarned)),
    cashierCashTotal: salesCashAmount,
    cashierRefunds: sumOf(moved.filter(isBack), paidBy(CASH)),
    // Goods that came back without their sale have no order.
    cashReconciliationDetails: orders
      .filter(({ id }) => id !== null)
      .map(({ id }) => new CashReconciliationDetail().copyWith({ orderId: id })),
  };
}

/** Nothing can be missing before somebody has begun to count. */
export const isBegun = ({ cashierReviewedDetails }: CashReconciliation) => !!cashierReviewedDetails?.length;

/** Whether a count has covered what this person, or without one everybody, has taken. Who works alone names nobody. */
export const covers = ({ allBusiness, focusProfessionalId }: CashReconciliation, userId: number | null) =>
  allBusiness !== false || focusProfessionalId === userId;

/** With what should be in the drawer, what is, and how far they are apart. */
export function addUp(count: CashReconciliation): CashReconciliation {
  const { cashierInitialAmount, cashierCashTotal, cashierExpenses, cashierRefunds } = count;
  const cashierExpectedTotal = less(cashierCashTotal, -toAmount(cashierInitialAmount), cashierExpenses, cashierRefunds);
  const cashierReviewedTotal = sum(
    count.cashierReviewedDetails ?? [],
    ({ value }) => value,
    ({ quantity }) => quantity,
  );
  const cashierDifference = less(cashierReviewedTotal, cashierExpectedTotal);
  return count.copyWith({ cashierExpectedTotal, cashierReviewedTotal, cashierDifference });
}

export const quantityOf = ({ cashierReviewedDetails }: CashReconciliation, { id }: Denomination) =>
  cashierReviewedDetails?.find(({ denominationId }) => denominationId === id)?.quantity ?? 0;

/** What was counted, with so many pieces of this one. Kinds without a piece are left out. */
export function countPieces(
  { cashierReviewedDetails }: CashReconciliation,
  denomination: Denomination,
  quantity: number,
) {
  const { id, type, value } = denomination;
  const others = (cashierReviewedDetails ?? []).filter(({ denominationId }) => denominationId !== id);
  return quantity > 0 ? [...others, { denominationId: id!, type: type!, value: toAmount(value), quantity }] : others;
}

/** Says whether the drawer agrees, as people say it. */
export function describeDifference({ currency, cashierDifference }: CashReconciliation): string {
  const difference = toAmount(cashierDifference);
  if (!difference) return texts.cash_exact;
  const amount = formatAmount(currency, Math.abs(difference));
  return fillText(difference < 0 ? texts.cash_short : texts.cash_over, { amount });
}
