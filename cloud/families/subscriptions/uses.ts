import { sumOf, toAmount } from '@/models/amounts';
import { hasSeenCar } from '@/models/customers/plates';
import type { SaleLine } from '@/models/orders/saleTotals';
import { isFree } from '@/models/subscriptions/terms';
import { clockOf } from '../../rest/clocks';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { wantedLines } from '../orders/lines';
import type { OrderDraft } from '../orders/sale';
import { asOfNow, isCurrent, isOwed } from './members';

type Fields = Record<string, any>;

/** What an order has taken from a membership. */
interface Use {
  benefitId: number;
  itemId: number;
  quantity: number;
  isFree: boolean;
  /** Only one of these a day. */
  isChoice: boolean;
}
type PastUse = Use & { at: string };

/** Of what an order has taken from a membership, what has not been brought back since, such as a wash that went wrong. */
export function usesIn(records: Records, order: Row): Use[] {
  const uses: Use[] = order.membershipUses ?? [];
  if (!uses.length || !order.orderRefunds) return uses;
  const kept = wantedLines(records, order, records.list('services', null, { orderId: order.id }));
  const open = new Map<number, number>();
  for (const { line, left } of kept) open.set(line.itemId, (open.get(line.itemId) ?? 0) + left);
  return uses.flatMap(use => {
    const left = open.get(use.itemId) ?? 0;
    const quantity = Math.min(use.quantity, left);
    open.set(use.itemId, left - quantity);
    return quantity > 0 ? [{ ...use, quantity }] : [];
  });
}

/** All uses since then, from the orders that stand. */
export function usesOf(records: Records, member: Row, since: string, exceptId?: number): PastUse[] {
  return records
    .list('orders', null, { requestSubscriptionSubscriberId: member.id })
    .filter(({ id, orderStatus, createdAt }) => id !== exceptId && orderStatus !== 'canceled' && createdAt >= since)
    .flatMap(order => usesIn(records, order).map(use => ({ ...use, at: order.createdAt })));
}

const units = (uses: readonly Use[]) => sumOf(uses, ({ quantity }) => quantity);
/** A limit of nothing is none. */
const rest = (most: unknown, used: number) =>
  toAmount(most) > 0 ? Math.max(0, toAmount(most) - used) : Number.POSITIVE_INFINITY;

/** How often a member may still have it. The limits of the plan itself count what is free, whichever item it is. */
export function leftOf(plan: Row, benefit: Fields, uses: readonly PastUse[], today: string) {
  const own = uses.filter(({ benefitId }) => benefitId === benefit.id);
  const free = isFree(benefit as { rate: number | null }) ? uses.filter(use => use.isFree) : [];
  const [maxUse, maxDailyUse] = isFree(benefit as { rate: number | null }) ? [plan.maxUse, plan.maxDailyUse] : [0, 0];
  const ofToday = (list: readonly PastUse[]) => units(list.filter(({ at }) => at >= today));
  const hasChosen =
    benefit.dailyChoice === true &&
    uses.some(({ at, isChoice, itemId }) => isChoice && at >= today && itemId !== benefit.itemId);
  const period = Math.min(rest(benefit.quantity, units(own)), rest(maxUse, units(free)));
  const day = Math.min(rest(benefit.maxDailyUse, ofToday(own)), rest(maxDailyUse, ofToday(free)));
  return { period, today: hasChosen ? 0 : Math.min(period, day) };
}

/** Whose prices an order has: a member's own while the membership runs, or while this very order pays for it. */
function memberOf(records: Records, owner: OwnerPath, { record, saved }: OrderDraft) {
  const known = records.getOwn(owner, 'subscribers', record.requestSubscriptionSubscriberId);
  if (!known) return null;
  const member = asOfNow(records, known);
  if (isCurrent(member)) return { member, since: member.periodStartAt as string };
  const isRenewing = ({ products = [] }: Fields) => products.some(({ type }: Fields) => type === 'renewal');
  if (isOwed(member) && isRenewing(record)) return { member, since: member.nextPaymentAt as string };
  // What was agreed while it ran stays, unless it was to run only with this very order.
  const isAgreed = saved?.order.membershipUses?.length && !isRenewing(saved.order);
  return isAgreed ? { member, since: member.periodStartAt as string } : null;
}

/** A camera has seen another car than those that the membership was sold for. */
export function isForOtherCar(records: Records, owner: OwnerPath, member: Row, { metadata }: Fields) {
  const cars = (member.details ?? []).flatMap(
    ({ vehicleId }: Fields) => records.getOwn(owner, 'customer-vehicles', vehicleId) ?? [],
  );
  const plan = records.getOwn(owner, 'subscriptions', member.subscriptionId);
  return plan?.vehicleRequired === true && hasSeenCar(cars, [metadata ?? []].flat()) === false;
}

/** By which a shop knows whoever orders for herself: she names none, and pays at the counter what members do. */
export function ownMembershipId(records: Records, owner: OwnerPath, userId: number, order: Fields): number | null {
  const held = records.list('subscribers', owner, { userId }).map(member => asOfNow(records, member));
  return held.find(member => isCurrent(member) && !isForOtherCar(records, owner, member, order))?.id ?? null;
}

/**
 * Gives the lines of an order what the buyer's membership takes off them, in the order of the plan: what is free first,
 * and the special price for whatever goes beyond. Answers what was used, and how the order tells it.
 */
export function applyMembership(records: Records, owner: OwnerPath, draft: OrderDraft, lines: SaleLine[]) {
  const uses: Use[] = [];
  const entries: Fields[] = [];
  const found = memberOf(records, owner, draft);
  const plan = found && records.getOwn(owner, 'subscriptions', found.member.subscriptionId);
  if (!plan || isForOtherCar(records, owner, found.member, draft.record)) return { uses, entries };
  const at = draft.saved?.order.createdAt ?? new Date().toISOString();
  const today = clockOf(records, owner).days(0, 0, at).from;
  const past = usesOf(records, found.member, found.since, draft.saved?.order.id);
  const open = new Map(lines.map(line => [line, line.quantity]));
  for (const benefit of plan.items ?? []) {
    const { id: benefitId, itemId, rate, value } = benefit;
    if (!toAmount(rate) && !toAmount(value)) continue;
    for (const line of lines) {
      if (line.itemId !== itemId) continue;
      const left = leftOf(plan, benefit, [...past, ...uses.map(use => ({ ...use, at }))], today).today;
      const quantity = Math.min(left, open.get(line)!);
      if (quantity <= 0) continue;
      open.set(line, open.get(line)! - quantity);
      line.benefits = [...(line.benefits ?? []), { quantity, rate: toAmount(rate), value: toAmount(value) }];
      uses.push({ benefitId, itemId, quantity, isFree: isFree(benefit), isChoice: benefit.dailyChoice === true });
      // A fraction is read as one of the whole line, so it is told as an amount where only a part gets cheaper.
      const isWhole = quantity === line.quantity && !line.modifiers.some(({ price }) => price);
      const terms = isWhole
        ? { rate: toAmount(rate), value: toAmount(rate) ? 0 : toAmount(value) * quantity }
        : { rate: 0, value: quantity * (toAmount(rate) ? line.price * toAmount(rate) : toAmount(value)) };
      // Under the number of the plan, which is nobody's discount: it comes anew with each total.
      const discount = { id: plan.id, type: 'assign', name: plan.name, lineKey: line.key, ...terms };
      entries.push({ discountId: plan.id, discount });
    }
  }
  return { uses, entries };
}
