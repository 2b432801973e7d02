import { sumOf, toAmount } from '../amounts';
import { type Transaction, TransactionType } from '../payments/Transaction';
import { type Order, OrderState, OrderStatus } from './Order';
import type { OrderProduct } from './OrderProduct';
import type { OrderRefund } from './OrderRefund';
import { ServiceStatus } from './Service';

/** What of an order can still be refunded, line by line. Ids may arrive as numbers or as texts. */
type Refunds = readonly OrderRefund[];

export const getActiveOrderRefunds = (refunds: Refunds) => refunds.filter(refund => refund.isActive());

export const hasItemRefunds = (refunds: Refunds) =>
  getActiveOrderRefunds(refunds).some(refund => !!refund.products?.length || !!refund.serviceItems?.length);

export const getRefundedServiceItemIds = (refunds: Refunds) => {
  const lines = getActiveOrderRefunds(refunds).flatMap(refund => refund.serviceItems ?? []);
  return new Set(lines.map(line => Number(line.serviceItemId)));
};

export const getRemainingRefundQuantity = (product: OrderProduct, refunds: Refunds) => {
  const lines = getActiveOrderRefunds(refunds).flatMap(refund => refund.products ?? []);
  const refunded = lines.filter(line => Number(line.orderProductId) === Number(product.id));
  return Math.max(
    0,
    sumOf([product.quantity, ...refunded.map(line => -line.getQuantity())], quantity => quantity),
  );
};

export const getRefundableServiceItems = (order: Order, refunds: Refunds) => {
  const refunded = getRefundedServiceItemIds(refunds);
  return (order.services ?? [])
    .filter(service => service.status !== ServiceStatus.CANCELED)
    .flatMap(service => service.serviceItems ?? [])
    .filter(item => toAmount(item.id) && !refunded.has(Number(item.id)));
};

/** After an amount was refunded freely, nobody can tell which lines it was for. */
export const canRefundByItem = (order: Order, refunds: Refunds) => {
  if (order.orderStatus !== OrderStatus.COMPLETED || order.orderState === OrderState.PENDING_REQUEST_APPROVAL)
    return false;
  if (!order.getPurchaseTransactions().length) return false;
  if (!hasItemRefunds(refunds)) {
    if (!order.isPaid()) return false;
    if (order.transactions?.some(transaction => transaction.type === TransactionType.PARTIAL_REFUND)) return false;
  }
  return (
    !!order.products?.some(product => getRemainingRefundQuantity(product, refunds) > 0) ||
    getRefundableServiceItems(order, refunds).length > 0
  );
};

const amountsOf = (payments: readonly Transaction[] | null) =>
  sumOf(payments, ({ amount }) => Math.abs(toAmount(amount)));

/** All that went back to the customer. What was voided has never been paid. */
const returnedOf = ({ transactions }: Order) =>
  amountsOf((transactions ?? []).filter(one => one.isMoneyBack() && one.type !== TransactionType.VOID));

/** How much of this money no longer counts, since it went back for an appointment that was called off. */
const notCounted = ({ paid, overpaid }: Order, amount: number) =>
  Math.max(
    0,
    sumOf([amount, -toAmount(paid ?? amount), -toAmount(overpaid)], part => part),
  );

/** What went back of the money that has paid the order: for an appointment that was called off, nobody has paid any more. */
export function refundedOf(order: Order): number {
  const taken = amountsOf((order.transactions ?? []).filter(one => one.hasTakenMoney()));
  return Math.max(
    0,
    sumOf([returnedOf(order), -notCounted(order, taken)], amount => amount),
  );
}

/** The same beside the payments that a receipt lists, so that they add up. */
export function refundedOnReceipt(order: Order): number {
  const listed = amountsOf(order.getPurchaseTransactions());
  return returnedOf(order) && sumOf([refundedOf(order), notCounted(order, listed)], amount => amount);
}
