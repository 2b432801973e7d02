import { formatAmount } from '@/foundation/format/money';
import { cashCounts } from '@/foundation/texts/cash/cashCounts';
import { fillText, textsOf } from '@/foundation/texts/Localization';
import { toAmount } from '@/models/amounts';
import type { Order } from '@/models/orders/Order';
import { type CashReconciliation, CashReconciliationDetail } from '@/models/payments/CashReconciliation';
import type { Denomination } from '@/models/payments/Denomination';
import { type Transaction, TransactionStatus, TransactionType } from '@/models/payments/Transaction';
import { TransactionTenderType } from '@/models/payments/TransactionTender';

// The sums of a cash drawer. They are made in cents: three coins of 0.10 are 0.30.

const texts = textsOf(cashCounts);

const cents = (amount: unknown) => Math.round(toAmount(amount as number) * 100);
const sum = <Item>(items: readonly Item[], amountOf: (item: Item) => unknown, quantityOf = (_: Item) => 1) =>
  items.reduce((total, item) => total + cents(amountOf(item)) * quantityOf(item), 0) / 100;
const less = (one: unknown, ...others: unknown[]) =>
  others.reduce((rest: number, other) => rest - cents(other), cents(one)) / 100;

const { CASH, PRESENT, ONLINE, EBT, BANK_TRANSFER } = TransactionTenderType;

const hasMoved = ({ status, type }: Transaction) =>
  status !== TransactionStatus.FAILED && type !== TransactionType.TIP_ADJUSTMENT;

const by = (payments: readonly Transaction[], ...types: string[]) =>
  sum(
    payments.flatMap(({ tenders }) => tenders.filter(({ type }) => type !== null && types.includes(type))),
    ({ amount }) => amount,
  );

/**
 * What was taken and given back. A sale that was voided in the same period counts nowhere, as in the report of the day;
 * the void of an earlier one takes its money out of the drawer.
 */
export function readPayments(orders: readonly Order[]) {
  const moved = orders.flatMap(({ transactions }) => transactions ?? []).filter(hasMoved);
  const voids = moved.filter(({ type }) => type === TransactionType.VOID);
  const voided = new Set(voids.map(({ originalTransactionId }) => originalTransactionId));
  const sales = moved.filter(payment => !payment.isMoneyBack() && !voided.has(payment.id));
  const taken = new Set(moved.map(({ id }) => id));
  const given = moved.filter(
    payment => payment.isMoneyBack() && !(voids.includes(payment) && taken.has(payment.originalTransactionId)),
  );
  const salesCashAmount = by(sales, CASH);
  return {
    salesCashAmount,
    salesCardAmount: by(sales, PRESENT, ONLINE, EBT),
    salesTransferAmount: by(sales, BANK_TRANSFER),
    salesCheckAmount: 0,
    salesTotal: sum(sales, ({ amount }) => amount),
    cashierCashTotal: salesCashAmount,
    cashierRefunds: by(given, CASH),
    cashReconciliationDetails: orders.map(({ id }) => new CashReconciliationDetail().copyWith({ orderId: id })),
  };
}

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
