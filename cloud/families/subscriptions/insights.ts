/*
 * Works out the figures of one account's memberships from two lists, the members and their
 * activities, each read once. Every head count comes the same way: take the members as they stood
 * at some moment, reduce them to distinct customers, and compare two such sets to see who is new
 * or gone. The members have to be brought up to date before they are read. Sums of money are left
 * out of the answer for callers from whom figures are kept.
 */
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf, toAmount } from '@/models/amounts';
import { type Call, isKeptFromFigures } from '../../rest/call';
import { clockOf } from '../../rest/clocks';
import type { Row } from '../../rest/records';
import { asFarAsNow, MONTHS } from '../customers/figures';
import { dueAmount, isHeld, refreshMembers } from './members';

const TYPES = ['subscribed', 'used', 'paid', 'canceled', 'updated'];
/**
 * Brings every price to one month: 10 a week is 10 * 52 / 12, about 43.33, and 120 a year is 10.
 * An unknown frequency counts as monthly.
 */
const PERIODS_IN_A_MONTH: Record<string, number> = { weekly: 52 / 12, monthly: 1, quarterly: 1 / 3, yearly: 1 / 12 };

/** What one member brings in each month, however often she pays. */
const monthlyOf = (member: Row) => dueAmount(member) * (PERIODS_IN_A_MONTH[member.frequency] ?? 1);

/** One whose end is still to come is a member until then. */
const wasMemberAt = (member: Row, moment: string) =>
  member.startAt <= moment && (isHeld(member) || member.endAt > moment);

/** Whoever has two memberships is one member, and stays one when she changes from one to another. */
const peopleOf = (members: Row[]) => new Set(members.map(({ requestCustomerId }) => requestCustomerId));
/**
 * The order of the arguments matters: new people are those begun without those before, lost people
 * are those before without those now.
 */
const countWithout = (people: Set<number>, others: Set<number>) => [...people].filter(id => !others.has(id)).length;

/** How the memberships are doing: who joins and leaves, and what comes in. */
export function insightsOf({ records, owner, caller }: Call) {
  const isKept = isKeptFromFigures(records, caller, owner);
  // Must come before the list is read: a held member counts at any moment since her start, so one
  // whose end has passed has to be stored as canceled first.
  refreshMembers(records, owner);
  const members = records.list('subscribers', owner);
  const activities = records.list('subscription-activities', owner);
  const clock = clockOf(records, owner);
  const months = clock.months(MONTHS);
  const [lastMonth, thisMonth] = months.slice(-2);
  const now = new Date().toISOString();
  const membersAt = (moment: string) => members.filter(member => wasMemberAt(member, moment));
  const current = membersAt(now);
  const countNew = ({ from, next }: { from: string; next: string }) => {
    // The last condition drops a membership that was over by the time it would have begun. A
    // customer who adds a second plan is not new, but one who left in March and returns in May is.
    const begun = members.filter(one => one.startAt >= from && one.startAt < next && wasMemberAt(one, one.startAt));
    return countWithout(peopleOf(begun), peopleOf(membersAt(from)));
  };
  const atStart = membersAt(thisMonth.from);
  const [people, peopleAtStart] = [peopleOf(current), peopleOf(atStart)];
  // Only the renewal line of the order counts, so other things sold with it stay out of the
  // revenue.
  const renewalOf = ({ orderId }: Row) =>
    (records.get('orders', orderId)?.products ?? []).find(({ type }: Row) => type === 'renewal');
  const paid = activities
    .filter(({ type }) => type === 'paid')
    .map(payment => ({ at: payment.createdAt as string, amount: toAmount(renewalOf(payment)?.price) }));
  // With 40 people at the start of the month and 3 of them gone, the churn is 7.5; with nobody at
  // the start it is 0, not a division by zero. In the growth, a month still running is measured
  // now, since the earlier of two ISO strings sorts first.
  return {
    kpi: {
      activeSubscribers: people.size,
      newSubscribersThisMonth: countNew(thisMonth),
      newSubscribersLastMonth: countNew({ ...lastMonth, next: asFarAsNow(clock, lastMonth) }),
      churnRate: peopleAtStart.size ? round((100 * countWithout(peopleAtStart, people)) / peopleAtStart.size) : 0,
      ...(!isKept && {
        mrr: round(sumOf(current, monthlyOf)),
        mrrLastMonth: round(sumOf(atStart, monthlyOf)),
      }),
    },
    activityTypes: TYPES.map(type => ({ type, count: activities.filter(one => one.type === type).length })),
    growth: months.map(({ month, from, next }) => ({
      month,
      newSubscribers: countNew({ from, next }),
      activeSubscribers: peopleOf(membersAt([next, now].sort()[0])).size,
      ...(!isKept && {
        revenue: round(
          sumOf(
            paid.filter(({ at }) => at >= from && at < next),
            ({ amount }) => amount,
          ),
        ),
      }),
    })),
  };
}
