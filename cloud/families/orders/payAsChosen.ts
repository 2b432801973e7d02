import { isDue } from '@/models/amounts';
import { Refusal } from '../../http';
import type { Call } from '../../rest/call';
import type { OwnerPath } from '../../rest/records';
import { isPaidByCard, payingCard } from '../savedCards/cards';
import { chargeCard } from '../savedCards/charge';
import { payRest } from './pay';
import { paymentStateOf, servicesOf } from './refresh';
import { takeAhead } from './storeRules';

/**
 * Takes what is due from the card with which a customer wants to pay. Goods are paid for when the shop accepts them, visits
 * when they are over; what is declined or called off before costs nothing.
 */
function payAsChosen(call: Call, owner: OwnerPath, orderId: number) {
  const { records } = call;
  const order = records.get('orders', orderId)!;
  const { paymentMethodId, currency } = order;
  if (!isPaidByCard(order) || !order.requestUserId) return;
  const { payments, settled } = paymentStateOf(records, order);
  if (!isDue(settled.total - settled.paid)) return;
  const card = payingCard(records, owner, order, paymentMethodId);
  const key = `order ${orderId} after ${payments.length} payments`;
  payRest(call, { order, owner, byStaff: true }, { tips: [], cashDiscount: false, billId: null }, amount =>
    chargeCard(call, owner, card, { key, amount, currency }),
  );
}

/** Goods are paid in full, of a visit what the shop takes ahead. */
export function payWhenAccepted(call: Call, owner: OwnerPath, orderId: number) {
  if (servicesOf(call.records, orderId).length) takeAhead(call, owner, orderId);
  else payAsChosen(call, owner, orderId);
}

/** The visit is over, whatever the bank says: what the card has not paid is still due, and every till shows it. */
export function payVisitAsChosen(call: Call, owner: OwnerPath, orderId: number) {
  try {
    payAsChosen(call, owner, orderId);
  } catch (failure) {
    if (!(failure instanceof Refusal)) throw failure;
  }
}
