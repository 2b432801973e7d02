import { textsOf } from '@/foundation/texts/Localization';
import { store } from '@/foundation/texts/presences/store';
import { isDue, toAmount } from '@/models/amounts';
import { paidAhead } from '@/models/presence/protection';
import { Refusal } from '../../http';
import type { Call } from '../../rest/call';
import { inLanguageOf } from '../../rest/language';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { storeTermsOf } from '../presence/storeTerms';
import { isPaidByCard, payingCard } from '../savedCards/cards';
import { chargeCard } from '../savedCards/charge';
import { recordPayment } from './pay';
import { isPurchase, paymentStateOf, servicesOf, transactionsOf } from './refresh';

// What a shop has decided, beside its public page, of the orders that customers send.

const texts = textsOf(store);
const refuse = (call: Call, reference: string, text: keyof typeof store) =>
  new Refusal(
    409,
    `order/${reference}`,
    inLanguageOf(call, () => texts[text]),
  );

/**
 * Holds what a customer wants against what the shop offers: whether goods are brought and visits made, and how she pays.
 * What a visit costs ahead is agreed here.
 */
export function agreeAsCustomer(call: Call, owner: OwnerPath, order: Row): Row {
  const { records } = call;
  const { takesCards, bringsGoods, comesToCustomers, protection } = storeTermsOf(records, owner);
  const services = servicesOf(records, order.id);
  const isVisited = services.some(({ type }) => type === 'on-site');
  if (isVisited && !comesToCustomers) throw refuse(call, 'not_visited', 'store_not_visited');
  // Whoever works alone has no counter at which goods could wait.
  if (order.type === 'delivery' && !isVisited && !bringsGoods && owner.startsWith('businesses/'))
    throw refuse(call, 'not_delivered', 'store_not_delivered');
  const isOnline = isPaidByCard(order);
  if (isOnline && !takesCards) throw refuse(call, 'cards_not_taken', 'store_no_cards');
  const ahead = protection && services.length ? paidAhead(protection, order.priced.card.total) : 0;
  if (isDue(ahead) && !isOnline) throw refuse(call, 'card_needed', 'store_card_needed');
  return records.update(order, { paidAhead: ahead });
}

/**
 * Takes that once the shop has accepted. A card that is refused leaves the order as it was; where the shop has let somebody
 * pay in person after all, or she has no card any more, nothing is taken.
 */
export function takeAhead(call: Call, owner: OwnerPath, orderId: number) {
  const { records } = call;
  const order = records.get('orders', orderId)!;
  const { currency, paymentMethodId } = order;
  const { payments, settled } = paymentStateOf(records, order);
  // It may cost less by now.
  const amount = Math.min(toAmount(order.paidAhead), settled.total);
  if (!isPaidByCard(order) || payments.length || !isDue(amount)) return;
  const card = payingCard(records, owner, order, paymentMethodId);
  const charge = chargeCard(call, owner, card, { key: `ahead of order ${orderId}`, amount, currency });
  const asked = { tips: [], cashDiscount: false, billId: null, cancellationProtection: true };
  recordPayment(call, { order, owner, byStaff: true }, { ...asked, ...charge });
}

/** All that was paid stays with the shop when the order is called off. */
export function isKeptWhenCanceled(records: Records, orderId: number) {
  const payments = transactionsOf(records, orderId).filter(isPurchase);
  return payments.length > 0 && payments.every((payment: Row) => payment.cancellationProtection === true);
}
