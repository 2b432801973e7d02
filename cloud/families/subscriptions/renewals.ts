import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { Refusal } from '../../http';
import { clockOf } from '../../rest/clocks';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { refundsOf } from '../orders/lines';
import { priceOrder } from '../orders/price';
import { hasMoney, refreshOrder, servicesOf } from '../orders/refresh';
import { setOrderStatus } from '../orders/save';
import { asOfNow, dueAmount, isOwed, note, renewed } from './members';
import { usesIn } from './uses';

type Fields = Record<string, any>;

export const paid = () =>
  new Refusal(409, ErrorReferences.SUBSCRIPTION_SUBSCRIBER_PAID, 'The membership is paid for this period already');

const renewalIn = ({ products = [] }: Fields): Fields | undefined =>
  products.find((line: Fields) => line.type === 'renewal' && line.subscriptionSubscriberId);

/** Other orders that are to pay the member's next period, by how far they are paid. */
const renewingElsewhere = (records: Records, member: Row, order: Row | null, paymentStatus: string) =>
  records
    .list('orders', null, { requestSubscriptionSubscriberId: member.id })
    .filter(one => one.id !== order?.id && one.paymentStatus === paymentStatus && !one.isGivenBack)
    .filter(one => one.orderStatus !== 'canceled' && renewalIn(one)?.subscriptionSubscriberId === member.id);

/** Nobody pays a period twice: what another order has taken a part of is paid there. */
function requireDue(records: Records, member: Row, order: Row | null) {
  if (!isOwed(member)) throw paid();
  const [begun] = renewingElsewhere(records, member, order, 'partial');
  if (!begun) return;
  const details = { order: begun.sequence ?? begun.id };
  throw new Refusal(409, 'subscription_subscriber/begun', 'Another order has taken a part of this period', details);
}

/** What the line of a membership's next period costs: whatever the device says, the membership knows. */
export function renewalOf(records: Records, owner: OwnerPath, record: Fields, earlier: Fields | undefined) {
  const id = earlier?.subscriptionSubscriberId ?? record.requestSubscriptionSubscriberId;
  const known = records.getOwn(owner, 'subscribers', id);
  if (!known) throw new Refusal(400, ErrorReferences.SUBSCRIPTION_SUBSCRIBER_NOT_FOUND, 'There is no such membership');
  const member = asOfNow(records, known);
  if (!earlier) requireDue(records, member, null);
  const plan = records.getOwn(owner, 'subscriptions', member.subscriptionId);
  return {
    subscriptionSubscriberId: member.id,
    price: (earlier?.basePrice as number | undefined) ?? dueAmount(member),
    taxIds: plan?.allowedTaxes === true ? (plan.taxIds as number[]) : [],
  };
}

const activityOf = (records: Records, order: Row, type: string): Row | undefined =>
  records.list('subscription-activities', null, { orderId: order.id }).find(one => one.type === type);

/** Two tills may have the same renewal open: whoever comes second takes no money for it. */
export function requireDuePeriod(records: Records, order: Row) {
  const line = renewalIn(order);
  const member = line && records.get('subscribers', line.subscriptionSubscriberId);
  if (member) requireDue(records, asOfNow(records, member), order);
}

/** What a member has had for nothing or cheaper stands among what has happened to her membership. */
export function noteUse(records: Records, owner: OwnerPath, order: Row, isPaid: boolean) {
  const isUsed = isPaid && usesIn(records, order).length > 0;
  const member = isUsed ? records.get('subscribers', order.requestSubscriptionSubscriberId) : null;
  const known = activityOf(records, order, 'used');
  if (member && !known) note(records, owner, member, 'used', { orderId: order.id });
  if (known && !isUsed) records.remove(known.id);
}

/** Somebody has promised the money of this one line back. */
const isReturned = (records: Records, order: Row, line: Fields) =>
  refundsOf(records, order.id).some(refund => refund.products.some((one: Fields) => one.orderProductId === line.id));

/**
 * Other tills may have the same period in an order that nobody has paid yet. There it goes away, before a card is charged
 * for it a second time; an order that held nothing else is over.
 */
function withdrawElsewhere(records: Records, owner: OwnerPath, member: Row, paid: Row, userId: number) {
  for (const order of renewingElsewhere(records, member, paid, 'pending')) {
    const services = servicesOf(records, order.id);
    const line = renewalIn(order);
    const rest = order.products.filter((one: Fields) => one !== line);
    if (!rest.length && !services.length) {
      setOrderStatus(records, order, 'canceled', userId);
      continue;
    }
    const record = { ...order, products: rest, services };
    const { priced, products, relatedDiscounts, membershipUses } = priceOrder(records, owner, {
      record,
      saved: { order, services },
      customerId: null,
    });
    records.update(order, { priced, products, relatedDiscounts, membershipUses });
    refreshOrder(records, order.id, userId);
  }
}

/** An order that holds a renewal pays one period, once; giving the money back takes that period away again. */
export function syncMembership(records: Records, owner: OwnerPath, order: Row, isPaid: boolean, userId: number) {
  if (!order.requestSubscriptionSubscriberId && !renewalIn(order)) return;
  noteUse(records, owner, order, isPaid);
  const line = renewalIn(order);
  const member = line && records.getOwn(owner, 'subscribers', line.subscriptionSubscriberId);
  if (!member) return;
  const payment = activityOf(records, order, 'paid');
  const isBack = isReturned(records, order, line);
  const isKept = isPaid && !isBack;
  if (isKept && !payment) {
    const { status, periodStartAt, nextPaymentAt, endAt, special } = member;
    const before = { status, periodStartAt, nextPaymentAt, endAt, special };
    const { id: lastPaymentId } = note(records, owner, member, 'paid', { orderId: order.id, before });
    const next = renewed(member, clockOf(records, owner));
    // Whoever had ended it before the rest was paid has this period, and no other.
    const last = status === 'canceled' && { status: 'marked-cancellation', endAt: next.nextPaymentAt };
    records.update(member, { ...next, ...last, lastPaymentId });
  }
  if (!payment && !isBack && (isPaid || hasMoney(records, order.id)))
    withdrawElsewhere(records, owner, member, order, userId);
  if (isKept || !payment) return;
  // Later periods that were paid since then stand.
  if (member.lastPaymentId === payment.id) records.update(member, { ...payment.before, lastPaymentId: null });
  records.remove(payment.id);
}
