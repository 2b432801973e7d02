import { roundToTwoDecimals } from '@/foundation/format/money';
import { sumOf, toAmount } from '../amounts';

// What was earned: payments less what went back, each on the day on which the money moved, so that a day that is over
// stays as it was. Home, payments, statistics, cash counts and reports all count with these functions.

/** A payment, or what was later done with it: a record of the cloud or a `Transaction`. */
type Movement = Record<string, any>;

export const MONEY_IN = ['sale', 'authorization'];
export const MONEY_BACK = ['void', 'refund', 'partial-refund'];
/** No money has moved in the end. */
export const UNMOVED = ['declined', 'reversed'];
/** Stands among the ways of paying, below zero: what was earned with an earlier sale already. */
export const EARNED_BEFORE = 'earned-before';

/** 1 for money that came in, -1 for money that went back, 0 where none has moved. */
export function directionOf({ type, status, state }: Movement): 1 | 0 | -1 {
  if (!type || status !== 'completed' || (state && UNMOVED.includes(state))) return 0;
  return MONEY_IN.includes(type) ? 1 : MONEY_BACK.includes(type) ? -1 : 0;
}

/** Of these payments what was earned in all, or of a part of each. */
export const earnedIn = <Moved extends Movement>(
  payments: readonly Moved[],
  partOf: (payment: Moved) => unknown = ({ amount }) => amount,
) => sumOf(payments, payment => directionOf(payment) * toAmount(partOf(payment)));

/** With these people spend what an earlier sale has earned. */
const EARNED_WITH = ['loyalty', 'credit-note'];

/** How much of a payment was earned before: what it pays of sales on credit, and what was earned or paid for ahead. */
export const earnedBefore = (payment: Movement) =>
  toAmount(payment.repaidCredit) +
  sumOf(
    ((payment.tenders ?? []) as Movement[]).filter(
      ({ type, isPaidAhead }) => EARNED_WITH.includes(type) || isPaidAhead,
    ),
    ({ amount }) => amount,
  );

/**
 * A payment as it counts among what was earned: nothing is earned twice. The tax of a sale on credit fell due with that;
 * what is bought with a gift card is taxed now.
 */
export function asEarned<Moved extends Movement>(payment: Moved): Moved {
  const before = earnedBefore(payment);
  if (!before) return payment;
  const repaid = toAmount(payment.repaidCredit);
  const [subtotal, tax] = [toAmount(payment.subtotal), toAmount(payment.tax)];
  const taxBefore = repaid ? roundToTwoDecimals((tax * repaid) / (subtotal + tax)) : 0;
  return {
    ...payment,
    amount: roundToTwoDecimals(toAmount(payment.amount) - before),
    subtotal: roundToTwoDecimals(subtotal - (before - taxBefore)),
    tax: roundToTwoDecimals(tax - taxBefore),
    tenders: [...payment.tenders, { type: EARNED_BEFORE, amount: -before }],
  };
}

/** With these nobody hands over money: it came before, or comes later. */
const WITHOUT_MONEY = ['client-credit', 'gift-card', 'loyalty', 'credit-note'];

/** How much of a payment is money, from none to all of it. */
export function moneyPartOf({ amount, tenders }: Movement): number {
  const without = paidBy(...WITHOUT_MONEY)({ tenders });
  return without ? 1 - without / toAmount(amount) : 1;
}

/** The part of a payment that was made in one of these ways. */
export const paidBy =
  (...types: readonly string[]) =>
  ({ tenders }: Movement) =>
    sumOf(
      (tenders as Movement[]).filter(({ type }) => types.includes(type)),
      ({ amount }) => amount,
    );
