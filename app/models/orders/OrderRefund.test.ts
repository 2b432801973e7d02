/*
 * Checks how much of a refund of 12.3 has gone back, what is still due and whether it can be
 * canceled, for various statuses and payments.
 */
import { TransactionState, TransactionStatus, TransactionType } from '../payments/Transaction';
import { OrderRefund, OrderRefundStatus } from './OrderRefund';

/**
 * Spread last, so that a row can replace the completed status or add a state.
 */
const paidBack = (amount: number | string, fields: object = {}) => ({
  type: TransactionType.REFUND,
  status: TransactionStatus.COMPLETED,
  amount,
  ...fields,
});
const { CANCELED, COMPLETED, FAILED, PARTIAL } = OrderRefundStatus;

// A completed refund counts its whole total, which is why the row without payments still gives
// 12.3.
it.each([
  ['nothing yet', null, [], 0, 12.3, true],
  ['a part', PARTIAL, [paidBack('2.30')], 2.3, 10, false],
  ['a part that came back', PARTIAL, [paidBack(2.3, { state: TransactionState.REVERSED })], 0, 12.3, true],
  ['a card that refused', FAILED, [paidBack(12.3, { status: TransactionStatus.FAILED })], 0, 12.3, true],
  ['all', PARTIAL, [paidBack(2.3), paidBack(10)], 12.3, 0, false],
  ['all, in a list without payments', COMPLETED, null, 12.3, 0, false],
  ['nothing, and it was canceled', CANCELED, [], 0, 0, false],
])('has paid back %s', (_, status, transactions, refunded, outstanding, isCancellable) => {
  // 10 + 1.8 + 0.5 = 12.3, with the absent surcharge adding nothing.
  const refund = new OrderRefund().deserialize({ status, transactions, subtotal: '10', tax: 1.8, tips: 0.5 });
  expect(refund.getTotal()).toBe(12.3);
  expect([refund.getRefunded(), refund.getOutstanding()]).toEqual([refunded, outstanding]);
  expect(refund.isCancellable()).toBe(isCancellable);
});
