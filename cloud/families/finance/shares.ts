import { startOfDay } from '@/foundation/format/dates';
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf, toAmount } from '@/models/amounts';
import { MONEY_BACK, MONEY_IN, moneyPartOf } from '@/models/payments/earned';
import { clockOf } from '../../rest/clocks';
import type { Period } from '../../rest/KeptDays';
import type { OwnerPath, Records, Row } from '../../rest/records';
import { findMoved } from '../orders/earned';
import { transactionsAround } from '../orders/refresh';
import { shareId } from '../orders/shares';

// What payments have given to whom, less what has gone back of each: tips, commissions, and the rest for the business. It
// is about money that is there: sales on credit bring none before somebody pays for them.

type Fields = Record<string, any>;

export interface Share {
  id: number;
  type: 'tip' | 'commission' | 'sale';
  /** None: it is the business's own. */
  userId: number | null;
  orderId: number | null;
  currency: string;
  amount: number;
  earnedAt: string;
}

/** Beyond all payments: what is left of a day for the business is told by the moment in which that begins. */
const FIRST_DAY = 1e12;
const MINUTE = 60_000;

export const paymentOfShare = (id: number) => (id < FIRST_DAY ? Math.floor(id / shareId(1, 0)) : null);
/** The day that such a share, or a payment, is about. */
export const dayAround = (records: Records, owner: OwnerPath, moment: string | number): Period =>
  clockOf(records, owner).days(0, 0, moment);

const HALF_DAY = 12 * 60 * 60 * 1000;
/**
 * Under which numbers a share was paid out. Days of the business once began by the clock of this machine: that was the
 * midnight nearest to their own.
 */
export function namesOfShare(id: number): number[] {
  if (paymentOfShare(id)) return [id];
  const own = Math.floor(id / MINUTE) * MINUTE;
  const former = startOfDay(new Date(own - HALF_DAY - 1), 1).getTime();
  return former === own ? [id] : [id, former + id - own];
}

const isSame = (transfer: Fields, lost: Fields) =>
  transfer.type === lost.type && (transfer.userId ?? null) === (lost.userId ?? null);

/** What is left of each share of a payment after all that has gone back of its order. */
function leftOf(records: Records, payment: Row): number[] {
  const { id, orderId, transfers } = payment;
  // Goods that come back may have earned somebody more than the payment that gives their money back.
  const hasLost = toAmount(payment.refundedAmount) || (orderId && records.get('orders', orderId)?.orderRefunds);
  if (payment.state !== 'voided' && !hasLost) return transfers.map((transfer: Fields) => toAmount(transfer.amount));
  const moved = transactionsAround(records, payment).filter(({ status }) => status === 'completed');
  const payments = [payment, ...moved.filter(one => MONEY_IN.includes(one.type) && one.id !== id)]
    .sort((one, other) => one.id - other.id)
    .map(({ transfers: shares, ...one }) => ({
      id: one.id,
      shares: (shares as Fields[]).map(share => ({
        ...share,
        left: one.state === 'voided' ? 0 : toAmount(share.amount),
      })) as Fields[],
    }));
  for (const { type, takenBack, originalTransactionId } of moved) {
    if (!MONEY_BACK.includes(type) || type === 'void') continue;
    const lost = [
      ...(takenBack?.tips ?? []).map((tip: Fields) => ({ ...tip, type: 'tip' })),
      ...(takenBack?.commissions ?? []).map((one: Fields) => ({ ...one, type: 'commission' })),
    ];
    // Of the very payment first; what was handed out for the whole order comes off whichever.
    const isOwn = (one: { id: number }) => Number(one.id === originalTransactionId);
    const shares = payments.toSorted((one, other) => isOwn(other) - isOwn(one)).flatMap(one => one.shares);
    for (const one of lost)
      for (const share of shares.filter(transfer => isSame(transfer, one))) {
        const part = Math.min(share.left, one.amount);
        share.left = round(share.left - part);
        one.amount = round(one.amount - part);
      }
  }
  return payments.find(one => one.id === id)!.shares.map(({ left }) => left);
}

/** What the team gets of a payment, and what that leaves. */
export function sharesOfPayment(records: Records, payment: Row): { team: Share[]; rest: number } {
  const { id, orderId = null, currency, createdAt: earnedAt, state } = payment;
  const left = leftOf(records, payment);
  const team = (payment.transfers as Fields[]).map(
    ({ type, userId = null, number }, at): Share => ({
      ...{ id: shareId(id, number ?? at), type, userId, orderId, currency, earnedAt },
      amount: left[at],
    }),
  );
  const [amount, refunded, inMoney] = ['amount', 'refundedAmount', 'refundedInMoney'].map(sum =>
    toAmount(payment[sum]),
  );
  // For goods that a gift card has paid, the drawer may have given money.
  const kept = state === 'voided' ? 0 : (amount - (refunded - inMoney)) * moneyPartOf(payment) - inMoney;
  return { team, rest: round(kept - sumOf(team, share => share.amount)) };
}

/** Goods that came back without their sale: nobody but the business loses that money, on the day on which it is handed out. */
export const isLoose = ({ type, orderId, originalTransactionId, invoiceId }: Fields) =>
  MONEY_BACK.includes(type) && !orderId && !originalTransactionId && !invoiceId;

/** All shares of a day: together they are the money that it has brought. */
export function sharesOfDay(records: Records, owner: OwnerPath, day: Period): Share[] {
  const known = findMoved(records, [owner], { createdAt: day }, null).flatMap(moved => {
    const { type, currency, amount } = moved;
    if (isLoose(moved)) return { currency, team: [], rest: -amount };
    return MONEY_IN.includes(type) ? { currency, ...sharesOfPayment(records, moved) } : [];
  });
  const id = Date.parse(dayAround(records, owner, day.from).from);
  const rests = [...new Set(known.map(({ currency }) => currency))].map(
    (currency, at): Share => ({
      ...{ id: id + at, type: 'sale', userId: null, orderId: null, currency, earnedAt: new Date(id).toISOString() },
      amount: sumOf(
        known.filter(one => one.currency === currency),
        ({ rest }) => rest,
      ),
    }),
  );
  return [...known.flatMap(({ team }) => team), ...rests];
}
