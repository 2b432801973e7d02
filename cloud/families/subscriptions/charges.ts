import { Refusal } from '../../http';
import { type Call, missing, type Tools } from '../../rest/call';
import { announceOrders } from '../../rest/feed';
import { inNameOf } from '../../rest/inNameOf';
import { type OwnerPath, ownerFields, type Records, type Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { payRest } from '../orders/pay';
import { createOrder } from '../orders/save';
import { payingCard, requireChoice } from '../savedCards/cards';
import { chargeCard, requireMerchant } from '../savedCards/charge';
import { asOfNow, isHeld, isOwed } from './members';
import { tellOfRefusedCard } from './notices';
import { paid } from './renewals';

/** Charges the period that is due to the card of the membership: an order of its own, and one charge for each period. */
function chargePeriod(call: Call, member: Row) {
  const { records, owner } = call;
  if (!isOwed(member)) throw paid();
  const { id, requestCustomerId, userId: requestUserId } = member;
  const card = payingCard(records, owner, { requestCustomerId, requestUserId }, member.paymentMethodId);
  const plan = records.getOwn(owner, 'subscriptions', member.subscriptionId);
  const created = createOrder(call, {
    ...ownerFields(owner),
    behavior: 'subscription',
    orderStatus: 'completed',
    paymentAcceptType: 'online',
    requestCustomerId,
    requestSubscriptionSubscriberId: id,
    products: [{ type: 'renewal', name: plan?.name ?? null, quantity: 1 }],
  });
  // In her name, if she has asked for that when she joined.
  const order = records.update(created, { receiptFor: member.receiptFor ?? null });
  const { currency } = order;
  const before = records.count('transactions', owner, { where: { subscriptionSubscriberId: id } });
  const key = `membership ${id} after ${before} payments`;
  payRest(call, { order, owner, byStaff: true }, { tips: [], cashDiscount: false, billId: null }, amount =>
    chargeCard(call, owner, card, { key, amount, currency }),
  );
}

/** A membership of the caller, or one that is sold where she works. */
function memberOf({ records, access, caller, params }: Call) {
  const known = records.get('subscribers', Number(params.subscriptionSubscriberId));
  const owner = known && records.ownerOf(known.id);
  const isStaff = !!owner && access.enter(owner);
  if (!owner || !(isStaff || known.userId === caller.user.id)) throw missing();
  return { owner, isStaff, member: asOfNow(records, known) };
}

const chargeNow = (call: Call, { owner, isStaff, member }: ReturnType<typeof memberOf>) =>
  chargePeriod(isStaff ? { ...call, owner } : inNameOf(call, owner), member);

/** Another card, or none: then she pays at the counter. What is due is charged at once, or nothing changes. */
export const changeCard: Answer = call => {
  const found = memberOf(call);
  const { owner, member } = found;
  if (!isHeld(member)) throw missing();
  const { paymentMethodId } = call.body;
  requireChoice(call, owner, { ...member, requestUserId: member.userId }, paymentMethodId);
  // Else nobody would charge it, nor hear of that.
  if (paymentMethodId) requireMerchant(call, owner);
  const changed = call.records.update(member, { paymentMethodId: Number(paymentMethodId) || null });
  if (paymentMethodId && isOwed(changed)) chargeNow(call, { ...found, member: changed });
};

/** Whoever joins with a card pays her first period at once, or does not join. */
export function chargeFirst(call: Call, owner: OwnerPath, member: Row) {
  if (member.paymentMethodId && isOwed(member)) chargePeriod(inNameOf(call, owner), member);
}

export const requestPayment: Answer = call => chargeNow(call, memberOf(call));

/** The bank has refused, and would do so again: somebody has to see to it. */
const isDeclined = (failure: unknown) => failure instanceof Refusal && failure.status === 402;

const dueByCard = (records: Records) =>
  ['active', 'pending-payment']
    .flatMap(status => records.list('subscribers', null, { status }))
    .filter(({ paymentMethodId }) => paymentMethodId)
    .map(member => asOfNow(records, member))
    .filter(({ status }) => status === 'pending-payment');

/** Charges all memberships whose next period has begun and that a card pays. */
export function chargeDueMembers(tools: Tools) {
  const { records } = tools;
  for (const member of dueByCard(records)) {
    try {
      const call = inNameOf(tools, records.ownerOf(member.id)!);
      records.atomically(() => chargePeriod(call, member));
      announceOrders(call);
    } catch (failure) {
      if (isDeclined(failure)) tellOfRefusedCard(records, records.update(member, { status: 'payment-failed' }));
      // One that cannot be charged must not keep the others waiting, nor the cloud from running.
      else if (!(failure instanceof Refusal)) console.error('cloud:', failure);
    }
  }
}
