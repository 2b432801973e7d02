import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf, toAmount } from '@/models/amounts';
import { type Call, isKeptFromFigures } from '../../rest/call';
import { clockOf } from '../../rest/clocks';
import type { Row } from '../../rest/records';
import { asFarAsNow, MONTHS } from '../customers/figures';
import { dueAmount, isHeld, refreshMembers } from './members';

const TYPES = ['subscribed', 'used', 'paid', 'canceled', 'updated'];
const PERIODS_IN_A_MONTH: Record<string, number> = { weekly: 52 / 12, monthly: 1, quarterly: 1 / 3, yearly: 1 / 12 };

/** What one member brings in each month, however often she pays. */
const monthlyOf = (member: Row) => dueAmount(member) * (PERIODS_IN_A_MONTH[member.frequency] ?? 1);

/** One whose end is still to come is a member until then. */
const wasMemberAt = (member: Row, moment: string) =>
  member.startAt <= moment && (isHeld(member) || member.endAt > moment);

/** How the memberships are doing: who joins and leaves, and what comes in. */
export function insightsOf({ records, owner, caller }: Call) {
  const isKept = isKeptFromFigures(records, caller, owner);
  refreshMembers(records, owner);
  const members = records.list('subscribers', owner);
  const activities = records.list('subscription-activities', owner);
  const clock = clockOf(records, owner);
  const months = clock.months(MONTHS);
  const [lastMonth, thisMonth] = months.slice(-2);
  const now = new Date().toISOString();
  const current = members.filter(member => wasMemberAt(member, now));
  const countNew = ({ from, next }: { from: string; next: string }) =>
    members.filter(({ startAt }) => startAt >= from && startAt < next).length;
  const atStart = members.filter(member => wasMemberAt(member, thisMonth.from));
  const left = atStart.filter(member => !isHeld(member)).length;
  const renewalOf = ({ orderId }: Row) =>
    (records.get('orders', orderId)?.products ?? []).find(({ type }: Row) => type === 'renewal');
  const paid = activities
    .filter(({ type }) => type === 'paid')
    .map(payment => ({ at: payment.createdAt as string, amount: toAmount(renewalOf(payment)?.price) }));
  return {
    kpi: {
      activeSubscribers: current.length,
      newSubscribersThisMonth: countNew(thisMonth),
      newSubscribersLastMonth: countNew({ ...lastMonth, next: asFarAsNow(clock, lastMonth) }),
      churnRate: atStart.length ? round((100 * left) / atStart.length) : 0,
      ...(!isKept && {
        mrr: round(sumOf(current, monthlyOf)),
        mrrLastMonth: round(sumOf(atStart, monthlyOf)),
      }),
    },
    activityTypes: TYPES.map(type => ({ type, count: activities.filter(one => one.type === type).length })),
    growth: months.map(({ month, from, next }) => ({
      month,
      newSubscribers: countNew({ from, next }),
      activeSubscribers: members.filter(member => wasMemberAt(member, [next, now].sort()[0])).length,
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
