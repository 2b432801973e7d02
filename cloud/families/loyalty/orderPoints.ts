import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { ErrorReferences } from '@/foundation/logs/ErrorReferences';
import { sumOf, toAmount } from '@/models/amounts';
import { quoteLoyaltyCredit } from '@/models/loyalty/quoteLoyaltyCredit';
import { Refusal } from '../../http';
import type { OwnerPath, Records, Row } from '../../rest/records';
import {
  givePoints,
  hasVisitedToday,
  POINT_KINDS,
  type PointKind,
  pointsOf,
  programmeOf,
  sumTaken,
  type Taken,
  takePoints,
} from './points';

// What an order has to do with the points of its customer. All of it follows from the order, whenever that is refreshed.

const tooFewPoints = () =>
  new Refusal(409, ErrorReferences.LOYALTY_POINTS, 'The customer has not enough points for that');

/** Whom the points of an order go to. */
function earnerOf(records: Records, owner: OwnerPath, { requestCustomerId }: Row): number | null {
  const customer = requestCustomerId ? records.getOwn(owner, 'customers', requestCustomerId) : null;
  return customer && !customer.default && customer.disableLoyalty !== true ? customer.id : null;
}

export const paidByPoints = (payments: readonly Row[]) =>
  sumOf(
    payments.flatMap(({ tenders }) => tenders as Row[]),
    ({ type, amount }) => (type === 'loyalty' ? toAmount(amount) : 0),
  );

/** What of the order was bought with money that has stayed. */
function earnableOf({ total }: Row, payments: readonly Row[]): number {
  const paid = sumOf(payments, ({ amount }) => amount);
  const back = sumOf(payments, ({ refundedAmount }) => toAmount(refundedAmount));
  return paid > 0 ? Math.max(0, toAmount(total) - paidByPoints(payments)) * (1 - back / paid) : 0;
}

interface Earning {
  orderId: number;
  customerId: number;
  isVisit: boolean;
  /** The terms of the programme at that time. */
  rates: Record<PointKind, number>;
  given: Record<PointKind, number>;
  createdAt: string;
}

const NONE: Record<PointKind, number> = { pointsVisit: 0, pointsOrder: 0, pointsTotal: 0 };

function beginEarning(records: Records, owner: OwnerPath, order: Row, payments: readonly Row[]): Row | null {
  const customerId = earnerOf(records, owner, order);
  const programme = programmeOf(records, owner);
  // What was paid before there was a programme earns nothing, also when it is looked at again.
  if (!customerId || !programme || !payments.some(({ createdAt }) => createdAt >= programme.createdAt)) return null;
  const rates = Object.fromEntries(POINT_KINDS.map(kind => [kind, Math.max(0, toAmount(programme[kind]))]));
  const earning: Earning = {
    orderId: order.id,
    customerId,
    isVisit: !hasVisitedToday(records, owner, customerId),
    rates: rates as Earning['rates'],
    given: NONE,
    createdAt: new Date().toISOString(),
  };
  return records.insert('loyalty-earnings', owner, earning);
}

/** Brings what the customer has got for an order to what it is worth. Points that she has spent are not missed. */
function settle(records: Records, owner: OwnerPath, earning: Row, wanted: Record<PointKind, number>): Row {
  const { customerId, orderId, given } = earning;
  for (const kind of POINT_KINDS) {
    const more = round(wanted[kind] - given[kind]);
    if (more > 0) givePoints(records, owner, customerId, kind, more, { orderId });
    if (more < 0) takePoints(records, owner, customerId, -more, { orderId }, kind);
  }
  return records.update(earning, { given: wanted });
}

/** A paid order earns once. Whoever gets the order later gets its points. Answers how many, or null where nobody earns any. */
export function syncEarned(
  records: Records,
  owner: OwnerPath,
  order: Row,
  payments: readonly Row[],
  isKept: boolean,
): number | null {
  const [known] = records.list('loyalty-earnings', null, { orderId: order.id });
  let earning: Row | null = known ?? (isKept ? beginEarning(records, owner, order, payments) : null);
  if (!earning) return null;
  const customerId = earnerOf(records, owner, order);
  if (earning.customerId !== customerId) {
    settle(records, owner, earning, NONE);
    records.remove(earning.id);
    earning = isKept ? beginEarning(records, owner, order, payments) : null;
    if (!earning) return null;
  }
  const { rates, isVisit } = earning;
  const { given } = settle(
    records,
    owner,
    earning,
    isKept
      ? {
          pointsVisit: isVisit ? rates.pointsVisit : 0,
          pointsOrder: rates.pointsOrder,
          pointsTotal: round(rates.pointsTotal * earnableOf(order, payments)),
        }
      : NONE,
  );
  return round(sumOf(POINT_KINDS, kind => given[kind])) || null;
}

/**
 * A reward takes its points when it is put on an order, and brings them back when it is taken off, the order is canceled, or
 * all that was paid for it is given back.
 */
export function syncRewards(records: Records, owner: OwnerPath, order: Row, isGivenBack: boolean) {
  const isOver = isGivenBack || order.orderStatus === 'canceled';
  const listed: Row[] = isOver ? [] : (order.relatedDiscounts ?? []);
  const rewards = new Set(listed.flatMap(({ loyaltyRewardId }) => loyaltyRewardId ?? []));
  for (const spending of records.list('loyalty-spendings', null, { orderId: order.id })) {
    const { id, loyaltyRewardId, customerId, taken } = spending;
    if (customerId === order.requestCustomerId && rewards.delete(loyaltyRewardId)) continue;
    returnPoints(records, owner, customerId, taken, 1, order.id);
    records.remove(id);
  }
  for (const loyaltyRewardId of rewards) {
    const points = toAmount(records.getOwn(owner, 'loyalty-rewards', loyaltyRewardId)?.pointsRequired);
    const customerId = earnerOf(records, owner, order);
    const taken = customerId ? takePoints(records, owner, customerId, points, { orderId: order.id }) : {};
    if (!customerId || sumTaken(taken) < points) throw tooFewPoints();
    records.insert('loyalty-spendings', owner, { orderId: order.id, loyaltyRewardId, customerId, taken });
  }
}

/** What points pay of an order, and what that took: for a payment, which gives them back if it is refunded. */
export function payWithPoints(records: Records, owner: OwnerPath, order: Row, amountStillDue: number) {
  const customerId = earnerOf(records, owner, order);
  const programme = programmeOf(records, owner);
  const quote =
    customerId &&
    quoteLoyaltyCredit({
      enabled: programme?.pointsCreditEnabled,
      creditPoints: programme?.pointsCreditPoints,
      creditAmount: programme?.pointsCreditAmount,
      pointBalance: pointsOf(records, owner, customerId),
      amountStillDue,
    });
  if (!quote || quote.amount < round(amountStillDue)) throw tooFewPoints();
  const taken = takePoints(records, owner, customerId, quote.points, { orderId: order.id });
  return { type: 'loyalty', amount: quote.amount, customerId, taken };
}

export function returnPoints(
  records: Records,
  owner: OwnerPath,
  customerId: number,
  taken: Taken,
  part: number,
  orderId: number | null,
) {
  for (const kind of POINT_KINDS)
    if (taken[kind]) givePoints(records, owner, customerId, kind, round(taken[kind] * part), { orderId });
}
