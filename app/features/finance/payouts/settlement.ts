import type { PayoutOpenTransfer, PayoutPerson } from '@/api/finance';
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { financial } from '@/foundation/texts/financial';
import { textsOf } from '@/foundation/texts/Localization';
import { sumOf } from '@/models/amounts';
import { ApplicationManager } from '@/shell/session/ApplicationManager';

const texts = textsOf(financial);

type Named = Partial<Pick<PayoutPerson, 'firstName' | 'lastName'>>;

export const nameOf = (isBusiness: boolean, { firstName, lastName }: Named) =>
  isBusiness
    ? (ApplicationManager.getInstance().getBusiness()?.name ?? texts.financial_target_business)
    : `${firstName ?? ''} ${lastName ?? ''}`.trim();

/** What the team is owed in each currency: what the business itself has taken is paid out to nobody. */
export function owedToTeam(people: readonly PayoutPerson[]) {
  const members = people.filter(({ target }) => target !== 'business');
  return [...new Set(members.map(({ currency }) => currency))].map(currency => ({
    currency,
    total: round(sumOf(members, one => (one.currency === currency ? one.remainder : 0))),
  }));
}

/** By the number of the share, where it is not all that is open. */
export type Amounts = Record<number, number | null>;

export const amountOf = ({ id, remainder }: PayoutOpenTransfer, typed: Amounts) =>
  id in typed ? (typed[id] ?? 0) : Number(remainder);

/** What is paid now. Shares of which nothing is paid stay open. */
export const linesOf = (transfers: readonly PayoutOpenTransfer[], typed: Amounts) =>
  transfers
    .map(transfer => ({ transactionTransferId: transfer.id, amount: amountOf(transfer, typed) }))
    .filter(({ amount }) => amount > 0);

/** What somebody gets in hand, once that has come off which went back after an earlier payout. */
export const handedOut = (lines: readonly { amount: number }[], takenBack: number) =>
  Math.max(0, round(sumOf(lines, ({ amount }) => amount) - takenBack));
