import { randomUUID } from 'node:crypto';
import { addDays } from 'date-fns/addDays';
import { min } from 'date-fns/min';
import { startOfDay } from '@/foundation/format/dates';
import { toDate } from '@/foundation/format/readDate';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { toAmount } from '@/models/amounts';
import type { Reduction } from '@/models/orders/saleTotals';
import { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { BusinessRolePermissionsEnum as Permission } from '@/models/team/BusinessRole';
import { Refusal } from '../../http';
import { type Call, missing, ownRecord, requireManager } from '../../rest/call';
import { clockOf } from '../../rest/clocks';
import { type OwnerPath, ownerFields, type Records, type Row } from '../../rest/records';
import type { Answer } from '../../rest/who';
import { asOfNow, dueAmount, isHeld, isLasting, isOwed, isPaused, memberComposer, note } from './members';
import { termsOf } from './plans';

type Fields = Record<string, any>;

const refuse = (reason: string, message: string) => new Refusal(400, `subscription_subscriber/${reason}`, message);
const given = (value: unknown) => value !== null && value !== undefined && value !== '';

function readAmount(value: unknown): number | null {
  if (!given(value)) return null;
  const amount = Number(value);
  if (!(amount >= 0)) throw refuse('amount', 'The amount cannot be below zero');
  return amount;
}

function readMoment(value: unknown): Date | null {
  if (!given(value)) return null;
  const moment = toDate(value as string);
  if (!moment) throw refuse('date', 'A date is needed');
  return moment;
}

/** What joining would cost, for the person who is about to and for whoever writes it down. */
export function preview({ records, access, query, params, body }: Call, coupon: Reduction | null) {
  const plan = records.get('subscriptions', Number(params.subscriptionId ?? query.get('subscriptionId')));
  const owner = plan && records.ownerOf(plan.id);
  if (!plan || !owner || plan.isEnded) throw missing();
  access.enter(owner);
  const members = (body.details ?? []).length;
  const { first } = termsOf(records, owner, plan, { members, amount: readAmount(body.amount), coupon });
  const { subtotal, discount, tax, total, taxDetails } = first;
  return { subtotal, discount, tax, total, taxDetails };
}

/** The cars that a membership is for are the customer's own. */
function readDetails(records: Records, owner: OwnerPath, plan: Row, customer: Row, sent: Fields[]): Fields[] {
  const details: Fields[] = sent.map((detail, at) => {
    const vehicle = detail.vehicleId ? records.getOwn(owner, 'customer-vehicles', detail.vehicleId) : null;
    if (detail.vehicleId && vehicle?.customerId !== customer.id) throw missing();
    return { ...detail, id: at + 1 };
  });
  if (plan.vehicleRequired === true && !details.some(({ vehicleId }) => vehicleId))
    throw refuse('vehicle', 'This membership is for a vehicle');
  return details;
}

interface Joining {
  plan: Row;
  customer: Row;
  details: Fields[];
  /** Where they are not the plan's. */
  amount?: number | null;
  nextPaymentAt?: Date | null;
  startAt?: Date;
  coupon?: Reduction | null;
}

/** A new membership: it runs until its first payment is due. */
export function join(records: Records, owner: OwnerPath, joining: Joining): Row {
  const { plan, customer, startAt = new Date(), coupon } = joining;
  const createdAt = min([startAt, new Date()]);
  const details = readDetails(records, owner, plan, customer, joining.details);
  const members = details.length;
  const { amount, special } = termsOf(records, owner, plan, { members, amount: joining.amount, coupon });
  const nextPaymentAt = joining.nextPaymentAt ?? addDays(startAt, Math.max(0, toAmount(plan.trialDays)));
  const member = records.insert('subscribers', owner, id => ({
    ...ownerFields(owner),
    subscriptionId: plan.id,
    requestCustomerId: customer.id,
    userId: customer.referenceUserId ?? null,
    status: 'active',
    code: randomUUID(),
    amount,
    // Her own price stays when the plan's changes.
    isAgreed: given(joining.amount),
    special,
    currency: plan.currency,
    // What was agreed holds, whatever becomes of the plan.
    frequency: plan.frequency,
    startAt: startAt.toISOString(),
    periodStartAt: startAt.toISOString(),
    nextPaymentAt: nextPaymentAt.toISOString(),
    paymentDay: clockOf(records, owner).shown(nextPaymentAt).getDate(),
    endAt: null,
    // It gives nothing before.
    pausedUntil: startAt > createdAt ? startAt.toISOString() : null,
    details: details.map(detail => ({ ...detail, subscriptionSubscriberId: id })),
    createdAt: createdAt.toISOString(),
  }));
  note(records, owner, member, 'subscribed', { createdAt: member.createdAt });
  return asOfNow(records, member);
}

/** Nobody has one plan twice unless it is meant. */
export function requireNew(records: Records, owner: OwnerPath, plan: Row, customer: Row, replaced?: Row | null) {
  const own = records.list('subscribers', owner, { requestCustomerId: customer.id, subscriptionId: plan.id });
  if (own.some(one => one.id !== replaced?.id && isHeld(asOfNow(records, one))))
    throw new Refusal(
      409,
      ErrorReferences.SUBSCRIPTION_SUBSCRIBER_SUBSCRIBED,
      'The customer has this membership already',
    );
}

/** The one that ends as another takes its place; never one that is ending, which would be over at once. */
function endReplaced(call: Call): Row | null {
  const { records, owner, body } = call;
  if (!given(body.replacedId)) return null;
  requireManager(call, Permission.ORDER_CANCEL);
  const replaced = asOfNow(records, ownRecord(call, 'subscribers', body.replacedId));
  if (!isLasting(replaced)) throw refuse('canceled', 'The membership has ended, or is about to');
  endMembership(records, owner, replaced, 'updated');
  return replaced;
}

/** Nobody pays for two at once, nor has two for the price of one: the next one begins when this one runs out. */
function termsAfter(replaced: Row, nextPaymentAt: Date | null) {
  const paidUntil = new SubscriptionSubscriber().deserialize(replaced).getPaidUntil() ?? new Date();
  return { startAt: min([paidUntil, nextPaymentAt ?? paidUntil]), nextPaymentAt: nextPaymentAt ?? paidUntil };
}

/** Somebody of the team makes a customer a member. Other terms than the plan's are for managers to give. */
export const enrol: Answer = (call: Call) => {
  const { records, owner, query, body } = call;
  const plan = ownRecord(call, 'subscriptions', query.get('subscriptionId'));
  const customer = ownRecord(call, 'customers', body.requestCustomerId);
  const [amount, nextPaymentAt] = [readAmount(body.amount), readMoment(body.nextPaymentAt)];
  if (plan.isEnded) throw missing();
  if (amount !== null || nextPaymentAt) requireManager(call);
  const replaced = endReplaced(call);
  if (body.forceDuplicate !== true) requireNew(records, owner, plan, customer, replaced);
  const terms = { amount, nextPaymentAt, ...(replaced && termsAfter(replaced, nextPaymentAt)) };
  const member = join(records, owner, { plan, customer, details: body.details ?? [], ...terms });
  const compose = memberComposer(records, owner);
  if (!replaced) return compose(member);
  const { id: replacedId, requestCustomerId, paymentMethodId = null, receiptFor = null } = replaced;
  // She pays as before.
  const payment = requestCustomerId === customer.id && { paymentMethodId, receiptFor };
  return compose(records.update(member, { replacedId, ...payment }));
};

/** On terms that were agreed elsewhere. */
export const joinOn = ({ records, owner }: Call, joining: Joining, { amount, nextPaymentAt }: Fields): Row =>
  join(records, owner, { ...joining, amount: readAmount(amount), nextPaymentAt: readMoment(nextPaymentAt) });

// What becomes of it ---------------------------------------------------------------------------------------------------

/** Answers the member as it is after a change. */
const changing =
  (change: (call: Call, member: Row) => Fields): Answer =>
  call => {
    const { records, owner, params } = call;
    const member = asOfNow(records, ownRecord(call, 'subscribers', params.subscriptionSubscriberId));
    if (!isHeld(member)) throw refuse('canceled', 'The membership has ended');
    const changed = records.update(member, change(call, member));
    note(records, owner, changed, 'updated');
    return memberComposer(records, owner)(changed);
  };

/** A car for a membership that has lost its own. One for as many as before: each has its price. */
function withVehicle({ records, owner }: Call, member: Row, vehicleId: unknown): Fields[] {
  const vehicle = records.getOwn(owner, 'customer-vehicles', vehicleId);
  if (!vehicle) throw missing();
  const details: Fields[] = member.details?.length ? member.details : [{ id: 1, subscriptionSubscriberId: member.id }];
  const at = details.findIndex(detail => !records.getOwn(owner, 'customer-vehicles', detail.vehicleId));
  const isNamed = details.some(detail => detail.vehicleId === vehicle.id);
  if (vehicle.customerId !== member.requestCustomerId || isNamed || at < 0) throw missing();
  return details.with(at, { ...details[at], vehicleId: vehicle.id });
}

/** Its missing car; or, by managers, another price, payment day or customer. What was not sent stays. */
export const edit = changing((call, member) => {
  const { records, owner, body } = call;
  if (given(body.vehicleId)) return { details: withVehicle(call, member, body.vehicleId) };
  requireManager(call);
  const [amount, nextPaymentAt] = [readAmount(body.amount), readMoment(body.nextPaymentAt)];
  const customer = given(body.requestCustomerId) ? ownRecord(call, 'customers', body.requestCustomerId) : null;
  const isOther = customer && customer.id !== member.requestCustomerId;
  // Her cars are not his.
  if (isOther && records.getOwn(owner, 'subscriptions', member.subscriptionId)?.vehicleRequired === true)
    throw refuse('vehicle', 'This membership is for a vehicle of its customer');
  const isDue = nextPaymentAt && nextPaymentAt <= new Date();
  const status = isOwed(member) && !isDue ? 'active' : member.status;
  return {
    ...(amount !== null && amount !== dueAmount(member) && { amount, isAgreed: true, special: null }),
    ...(nextPaymentAt && {
      nextPaymentAt: nextPaymentAt.toISOString(),
      paymentDay: clockOf(records, owner).shown(nextPaymentAt).getDate(),
      status,
    }),
    ...(isOther && {
      requestCustomerId: customer.id,
      userId: customer.referenceUserId ?? null,
      paymentMethodId: null,
    }),
  };
});

const moved = (date: string, by: number) => new Date(Date.parse(date) + by).toISOString();
/** How long a pause still lasts. */
const restOf = (member: Row) => (isPaused(member) ? Date.parse(member.pausedUntil) - Date.now() : 0);

/** Until that day it gives nothing, and what was paid for lasts as much longer. */
export const pause = changing(({ records, owner, body }, member) => {
  const day = readMoment(body.until);
  const until = day && clockOf(records, owner).momentOf(startOfDay(day));
  if (member.status !== 'active') throw refuse('status', 'Only a membership that runs can pause');
  if (!until || until <= new Date().toISOString()) throw refuse('date', 'A pause ends on a later day');
  const by = Date.parse(until) - Date.now() - restOf(member);
  return { pausedUntil: until, nextPaymentAt: moved(member.nextPaymentAt, by) };
});

/** The one that goes on in its place, which may have been replaced itself meanwhile. */
function findNext(records: Records, owner: OwnerPath, { id: replacedId }: Row): Row | undefined {
  const next = records.list('subscribers', owner, { replacedId }).map(one => asOfNow(records, one));
  return next.find(isLasting) ?? next.map(one => findNext(records, owner, one)).find(Boolean);
}

/** Nobody pays for two at once: the old one runs on only after somebody has ended what was to follow. */
function requireNoNext(records: Records, owner: OwnerPath, member: Row) {
  const next = findNext(records, owner, member);
  if (!next) return;
  const plan = records.getOwn(owner, 'subscriptions', next.subscriptionId)?.name ?? '';
  throw new Refusal(409, 'subscription_subscriber/replaced', 'Another membership takes its place', { plan });
}

/** It runs on: after a pause, or although it was to end. One that is still to come begins. */
export const resume = changing(({ records, owner }, member) => {
  requireNoNext(records, owner, member);
  const now = new Date().toISOString();
  const byNow = (date: string) => (date > now ? now : date);
  return {
    startAt: byNow(member.startAt),
    periodStartAt: byNow(member.periodStartAt),
    pausedUntil: null,
    endAt: null,
    status: member.status === 'marked-cancellation' ? 'active' : member.status,
    nextPaymentAt: moved(member.nextPaymentAt, -restOf(member)),
  };
});

/** What was paid for runs out first; ended again, or with a payment due, it is over at once. */
export function endMembership(records: Records, owner: OwnerPath, member: Row, noted = 'canceled') {
  if (!isHeld(member)) return { action: 'deleted' };
  const isRunning = member.status === 'active' && member.nextPaymentAt > new Date().toISOString();
  // What was left when a pause began is left now, and no more.
  const paidUntil = moved(member.nextPaymentAt, -restOf(member));
  const ended = isRunning
    ? { status: 'marked-cancellation', endAt: paidUntil, nextPaymentAt: paidUntil }
    : { status: 'canceled', endAt: new Date().toISOString() };
  note(records, owner, records.update(member, { ...ended, pausedUntil: null }), noted);
  return { action: 'deleted' };
}

export const end: Answer = call => {
  const { records, owner, params } = call;
  const member = ownRecord(call, 'subscribers', params.subscriptionSubscriberId);
  return endMembership(records, owner, asOfNow(records, member));
};
