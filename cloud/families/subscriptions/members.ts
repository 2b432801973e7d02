import { add, type Duration, getDaysInMonth } from 'date-fns';
import { toAmount } from '@/models/amounts';
import { type Clock, clockOf } from '../../rest/clocks';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { links } from '../orders/view';
import { chosenCard } from '../savedCards/cards';
import { planView } from './plans';
import { leftOf, usesOf } from './uses';

type Fields = Record<string, any>;

const PERIODS: Record<string, Duration> = {
  weekly: { weeks: 1 },
  monthly: { months: 1 },
  quarterly: { months: 3 },
  yearly: { years: 1 },
};

/** One period later on the clocks of the shop. Who pays on the 31st does so again after a shorter month. */
function nextAfter({ frequency, paymentDay }: Fields, date: Date, clock: Clock): Date {
  const next = add(clock.shown(date), PERIODS[frequency] ?? PERIODS.monthly);
  if (frequency !== 'weekly' && paymentDay) next.setDate(Math.min(paymentDay, getDaysInMonth(next)));
  return new Date(clock.momentOf(next));
}

/** What the next payment comes to; special prices hold for some periods, and a coupon for the first one. */
export const dueAmount = ({ amount, special }: Fields) =>
  toAmount(special?.periods > 0 ? (special.first ?? special.amount) : amount);

/** The next period begins where the last one ended; who has stayed away longer does not pay for that time. */
export function renewed(row: Row, clock: Clock, now = new Date()): Fields {
  const due = new Date(row.nextPaymentAt);
  // It was once told by the clocks of this machine.
  const paymentDay = row.paymentDay === due.getDate() ? clock.shown(due).getDate() : row.paymentDay;
  const member: Row = { ...row, paymentDay };
  const begins = nextAfter(member, due, clock) > now ? due : now;
  const { special } = member;
  return {
    status: member.status === 'marked-cancellation' ? member.status : 'active',
    periodStartAt: begins > now ? member.periodStartAt : begins.toISOString(),
    nextPaymentAt: nextAfter(member, begins, clock).toISOString(),
    paymentDay,
    special: special?.periods > 0 ? { amount: special.amount, periods: special.periods - 1 } : null,
  };
}

/** The member as of now: what was paid for may be over. */
export function asOfNow(records: Records, member: Row): Row {
  const now = new Date();
  const isOver = (date: string | null) => !!date && new Date(date) <= now;
  if (member.status === 'marked-cancellation' && isOver(member.endAt))
    return records.update(member, { status: 'canceled' });
  if (member.status !== 'active' || !isOver(member.nextPaymentAt)) return member;
  if (dueAmount(member) > 0) return records.update(member, { status: 'pending-payment' });
  return records.update(member, renewed(member, clockOf(records, records.ownerOf(member.id)!)));
}

/** Brings all members of an account up to date, before they are listed or counted. */
export function refreshMembers(records: Records, owner: OwnerPath) {
  const now = { to: new Date().toISOString() };
  const over = { active: 'nextPaymentAt', 'marked-cancellation': 'endAt' };
  for (const [status, field] of Object.entries(over))
    for (const member of records.find('subscribers', owner, { where: { status, [field]: now } }))
      asOfNow(records, member);
}

export const isPaused = ({ pausedUntil }: Fields) => !!pausedUntil && new Date(pausedUntil) > new Date();

/** Whether it gives anything now. */
export const isCurrent = (member: Row) =>
  ['active', 'marked-cancellation'].includes(member.status) && !isPaused(member);

/** Its next period has begun, and nobody has paid for it: at the counter, or the bank has refused its card. */
export const isOwed = ({ status }: Fields) => ['pending-payment', 'payment-failed'].includes(status);

/** Whoever comes with it is known, even while a payment is due. */
export const isHeld = ({ status }: Row) => status !== 'canceled';

/** Whether it goes on after what was paid for. */
export const isLasting = (member: Row) => isHeld(member) && member.status !== 'marked-cancellation';

/** What has happened to a membership. */
export function note(records: Records, owner: OwnerPath, member: Row, type: string, more: object = {}): Row {
  return records.insert('subscription-activities', owner, {
    type,
    subscriptionSubscriberId: member.id,
    requestCustomerId: member.requestCustomerId,
    userId: member.userId,
    createdAt: new Date().toISOString(),
    ...more,
  });
}

/** Members as every screen reads them: with their plan and what is left of it, their customer and vehicles. */
export function memberComposer(records: Records, owner: OwnerPath) {
  const link = links(records);
  const plans = new Map<number, Row | null>();
  const planOf = (id: number) => {
    const row = plans.has(id) ? plans.get(id) : records.getOwn(owner, 'subscriptions', id);
    const plan = row && !plans.has(id) ? planView(records, owner, row) : (row ?? null);
    plans.set(id, plan);
    return plan;
  };
  const today = clockOf(records, owner).days().from;
  return (row: Row): Row => {
    const now = asOfNow(records, row);
    const { special, periodStartAt, paymentDay, frequency, lastPaymentId, isAgreed, receiptFor, ...member } = now;
    const plan = planOf(member.subscriptionId);
    const uses = usesOf(records, now, periodStartAt);
    const free = uses.filter(use => use.isFree);
    const units = (list: typeof uses) => list.reduce((sum, { quantity }) => sum + quantity, 0);
    const count = (left: number) => (Number.isFinite(left) ? left : null);
    const withLeft = (item: Fields) => {
      const left = leftOf(plan!, item, uses, today);
      return { ...item, remainingPeriod: count(left.period), remainingToday: count(left.today) };
    };
    return {
      ...member,
      amount: dueAmount(now),
      subscription: plan && { ...plan, frequency: frequency ?? plan.frequency, items: plan.items.map(withLeft) },
      requestCustomer: link('customers', member.requestCustomerId, owner),
      user: link('users', member.userId),
      paymentMethod: chosenCard(records, owner, { ...member, requestUserId: member.userId }),
      details: (member.details ?? []).map((detail: Fields) => ({
        ...detail,
        userVehicle: records.getOwn(owner, 'customer-vehicles', detail.vehicleId),
      })),
      usedPeriod: units(free),
      usedToday: units(free.filter(({ at }) => at >= today)),
    } as Row;
  };
}

/** What has happened, with whose membership of what. */
export function activityComposer(records: Records, owner: OwnerPath) {
  const link = links(records);
  return ({ before, ...activity }: Row): Row => {
    const member = link('subscribers', activity.subscriptionSubscriberId, owner);
    const subscription = link('subscriptions', member?.subscriptionId, owner);
    const requestCustomer = link('customers', activity.requestCustomerId, owner);
    return { ...activity, subscriptionSubscriber: member && { ...member, subscription, requestCustomer } } as Row;
  };
}
