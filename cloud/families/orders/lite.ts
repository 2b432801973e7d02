import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { toAmount } from '@/models/amounts';
import { Refusal } from '../../http';
import type { Call } from '../../rest/call';
import type { Row } from '../../rest/records';
import { openOrder } from './access';
import { readCharge } from './charge';
import { recordPayment } from './pay';
import { refreshOrder } from './refresh';
import { createOrder } from './save';
import type { Amounts } from './settlement';

/** The device rounds each line, so its totals may differ by a hundredth for each; its ticket is printed already. */
function adoptTotals({ records, caller }: Call, order: Row, sent: Record<string, any>): Row {
  const { card }: { card: Amounts } = order.priced;
  const tolerance = 0.01 * (order.products.length + 1) + 0.001;
  const isClose = (field: 'subtotal' | 'tax' | 'total') => Math.abs(card[field] - toAmount(sent[field])) < tolerance;
  if (!isClose('subtotal') || !isClose('tax') || !isClose('total'))
    throw new Refusal(409, 'order/lite_total_mismatch', 'The totals of the sale do not match');
  const [subtotal, tax] = [toAmount(sent.subtotal), toAmount(sent.tax)];
  const amounts = { ...card, subtotal, tax, total: round(subtotal - card.discount + tax + card.tip) };
  records.update(order, { priced: { card: amounts, cash: amounts } });
  return refreshOrder(records, order.id, caller.user.id);
}

/** A finished sale with its money. */
export function liteCheckout(call: Call): Row {
  const { records, body } = call;
  const { terminalId, order: sent = {}, payment, cash } = body;
  const created = createOrder(call, { ...sent, orderStatus: 'completed' });
  const access = openOrder(call, adoptTotals(call, created, sent).id);
  const { order } = access;
  const usual = { tips: [], cashDiscount: false, billId: null };
  if (payment) {
    const charge = readCharge(call, access.owner, terminalId, payment);
    recordPayment(call, access, { ...usual, ...charge });
  }
  if (cash) {
    const amount = toAmount(cash.amount);
    const change = Math.max(0, round(toAmount(cash.tendered) - amount));
    const tenders = [{ type: 'cash', amount }];
    recordPayment(call, access, { ...usual, amount, change, tenders });
  }
  return records.get('orders', order.id)!;
}
