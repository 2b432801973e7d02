import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf, toAmount } from '@/models/amounts';
import { shareOut } from '@/models/orders/shareOut';
import { clockOf } from '../../rest/clocks';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { commissionTerms } from '../team/pastColleagues';
import { wantedLines } from './lines';
import { refundableOf, totalOf } from './owedRefunds';
import { isPurchase, paymentStateOf, servicesOf, sumOfTips, tipOnTop, transactionsOf } from './refresh';
import { CREDITS } from './SaleReader';

type Fields = Record<string, any>;

// The shares of a payment: tips, and what the team earns by commission. The rest is the business's own.

/** A share is told by its payment and by its number there, which no other share of the payment ever gets. */
export const shareId = (paymentId: number, number: number) => paymentId * 1000 + number;

/** Gives each share a number. Whoever had one of that kind before keeps it, whatever its amount is now. */
export function numberShares(
  shares: readonly Fields[],
  { transfers = [], sharesGiven = transfers.length }: Fields = {},
): { transfers: Fields[]; sharesGiven: number } {
  const before: Fields[] = transfers.map((share: Fields, at: number) => ({ number: at, ...share }));
  let given = sharesGiven;
  const numbered = shares.map(share => {
    const at = before.findIndex(one => one.type === share.type && (one.userId ?? null) === (share.userId ?? null));
    const [known] = at < 0 ? [] : before.splice(at, 1);
    return { ...share, number: known?.number ?? given++ };
  });
  return { transfers: numbered, sharesGiven: given };
}

// Commissions ----------------------------------------------------------------------------------------------------------

/** What somebody earns with one line of an order. */
interface Earned {
  userId: number;
  ids: { orderProductId?: number; serviceItemId?: number };
  itemId: number | null;
  name: string;
  amount: number;
}

/** The one for the very item comes before that for its category, and that before the one for everything. */
const ruleFor = (rules: readonly Fields[], { itemId, itemCategoryId }: Fields): Fields | undefined =>
  rules.find(rule => rule.itemId && rule.itemId === itemId && !rule.itemCategoryId) ??
  rules.find(rule => rule.itemCategoryId && rule.itemCategoryId === itemCategoryId && !rule.itemId) ??
  rules.find(rule => !rule.itemId && !rule.itemCategoryId);

const netOf = ({ subtotal, discount }: Fields) => toAmount(subtotal) - toAmount(discount);

/**
 * Whoever holds an appointment earns with it. With each of the rest, whom the order names, else who has earned with it by an
 * earlier payment, else the only one who has served the customer by that day, whoever stood at the till, else who has sold it.
 */
function earnedWith(records: Records, owner: OwnerPath, order: Row, { createdAt }: Row, earlier: Detail[]): Earned[] {
  const rules = records.list('commissions', owner);
  if (!rules.length) return [];
  const membershipOf = commissionTerms(records, owner);
  const services = servicesOf(records, order.id).filter(({ status }) => status !== 'canceled');
  const visits = services.flatMap(visit => {
    const prices = visit.serviceItems.map(({ price }: Fields) => toAmount(price));
    const membershipId = membershipOf(visit.professionalUserId, visit.startAt ?? order.createdAt);
    return shareOut(netOf(visit), prices).map(net => ({ net, userId: visit.professionalUserId, membershipId }));
  });
  const { to: today } = clockOf(records, owner).days(0, 0, createdAt);
  const begun = services.filter(({ startAt, reservationDate }) => (startAt ?? reservationDate ?? createdAt) <= today);
  const [served, ...others] = new Set(begun.map(({ professionalUserId }) => professionalUserId));
  const seller = (others.length ? null : served) ?? order.sellerUserId;
  const sold = (order.products ?? []).map((line: Fields) => {
    const known = earlier.find(({ orderProductId }) => orderProductId === line.id);
    const userId = order.commissionUserId ?? known?.userId ?? seller;
    return { net: netOf(line), userId, membershipId: membershipOf(userId, order.createdAt) };
  });
  return wantedLines(records, order, services).flatMap(({ line, ids }, at) => {
    const { net, userId, membershipId } = [...sold, ...visits][at];
    const item = line.itemId ? records.get('items', line.itemId) : null;
    // What somebody has to her credit is no sale yet.
    if (!membershipId || CREDITS.includes(item?.type ?? line.type)) return [];
    const own = rules.filter(({ businessUserId }) => businessUserId === membershipId);
    const rule = ruleFor(own, { itemId: line.itemId, itemCategoryId: item?.itemCategoryId ?? line.itemCategoryId });
    const wanted = toAmount(rule?.value) * line.quantity + toAmount(rule?.rate) * net;
    // Nobody earns more with a line than it has brought.
    const amount = round(Math.min(net, wanted));
    return amount > 0 ? [{ userId, ids, itemId: line.itemId ?? null, name: line.name ?? '', amount }] : [];
  });
}

const isSameLine = (one: Fields, other: Fields) =>
  (one.orderProductId ?? null) === (other.orderProductId ?? null) &&
  (one.serviceItemId ?? null) === (other.serviceItemId ?? null);

type Detail = Fields & { userId: number; amount: number };
const detailsOf = (payments: readonly Row[]): Detail[] =>
  payments.flatMap(({ transfers }) =>
    (transfers as Fields[]).flatMap(({ userId, commissionDetails }) =>
      (commissionDetails ?? []).map((detail: Fields) => ({ ...detail, userId })),
    ),
  );

/** How much of what an order asks for has been paid, tips and surcharges aside. */
export function paidPart(payments: readonly Row[], total: number): number {
  const beside = (payment: Row) => tipOnTop(payment) + payment.surcharge;
  const toCome = sumOf(payments, ({ tipsToCome }) => sumOf(tipsToCome as Fields[], tip => tip.amount));
  const whole = total - sumOf(payments, beside) - toCome;
  return whole > 0 ? Math.min(1, sumOf(payments, payment => payment.amount - beside(payment)) / whole) : 0;
}

/**
 * The commissions in a payment. Each takes what is left of them up to there, whoever has got the rest, so that together they
 * have all, once.
 */
function commissionsIn(records: Records, owner: OwnerPath, order: Row, payment: Row): Fields[] {
  const { paying, settled } = paymentStateOf(records, order);
  const earlier = detailsOf(paying.filter(({ id }) => id !== payment.id));
  const lines = earnedWith(records, owner, order, payment, earlier);
  const part = paidPart(paying, settled.total - sumOfTips(order.givenTips));
  const details = lines.map(({ ids, amount, ...line }) => {
    const given = earlier.filter(one => isSameLine(one, ids));
    return { ...line, ...ids, amount: round(round(amount * part) - sumOf(given, one => one.amount)) };
  });
  const due = details.filter(({ amount }) => amount > 0);
  return [...new Set(due.map(({ userId }) => userId))].map(userId => {
    const own = due.filter(one => one.userId === userId).map(({ userId: _, ...detail }) => detail);
    return {
      userId,
      type: 'commission',
      status: 'pending',
      orderId: order.id,
      currency: order.currency,
      amount: sumOf(own, ({ amount }) => amount),
      commissionDetails: own,
    };
  });
}

/** Writes them down with the payment, once that counts. */
export function addCommissions(records: Records, payment: Row): Row {
  const order = records.get('orders', payment.orderId)!;
  const commissions = commissionsIn(records, records.ownerOf(order.id)!, order, payment);
  if (!commissions.length) return payment;
  return records.update(payment, numberShares([...payment.transfers, ...commissions], payment));
}

/**
 * What the team loses again of its commissions while money of an order goes back: with a refund by item that of the
 * returned lines, else that of the payment. With the last of the money goes the last of them.
 */
export function commissionsLost(
  records: Records,
  amount: number,
  { refund, payment }: { refund: Row | null; payment?: Row },
) {
  const orderId = (refund ?? payment)?.orderId ?? null;
  const moved = orderId ? transactionsOf(records, orderId) : [];
  const given = detailsOf(moved);
  if (!given.length) return [];
  const taken = moved.flatMap(row => (row.takenBack?.commissions ?? []) as { userId: number; amount: number }[]);
  const rest = round(sumOf(moved.filter(isPurchase), refundableOf));
  const { products } = records.get('orders', orderId)!;
  const returned: Fields[] = refund ? [...refund.products, ...refund.serviceItems] : [];
  const returnedPart = (detail: Detail) => {
    const line = returned.find(one => isSameLine(one, detail));
    const sold = products?.find(({ id }: Fields) => id === detail.orderProductId);
    return line ? toAmount(line.quantity ?? 1) / toAmount(sold?.quantity ?? 1) : 0;
  };
  const [whole, before] = refund ? [totalOf(refund), refund.refunded] : [payment!.amount, payment!.refundedAmount];
  const concerned = refund ? given : detailsOf([payment!]);
  return [...new Set(given.map(({ userId }) => userId))].flatMap(userId => {
    const sumFor = <One extends { userId: number }>(list: readonly One[], amountOf: (one: One) => number) =>
      sumOf(
        list.filter(one => one.userId === userId),
        amountOf,
      );
    const left = round(sumFor(given, one => one.amount) - sumFor(taken, one => one.amount));
    const due = sumFor(concerned, detail => detail.amount * (refund ? returnedPart(detail) : 1));
    const upTo = (money: number) => round((due * money) / whole);
    const lost = amount >= rest ? left : Math.min(left, upTo(toAmount(before) + amount) - upTo(toAmount(before)));
    return lost > 0 ? [{ userId, amount: round(lost) }] : [];
  });
}
