import type { TenderEntry } from '@/features/checkout/charge/tenders';
import { roundToTwoDecimals as round } from '@/foundation/format/money';
import { sumOf } from '@/models/amounts';
import { TransactionTenderType } from '@/models/payments/TransactionTender';

// What has been handed over for a document, and what of it pays.

type Tenders = readonly TenderEntry[];

const enteredTotal = (entered: Tenders) => sumOf(entered, ({ value }) => value);

/** Below zero it is the change. */
export const pendingOf = (due: number, entered: Tenders) => round(due - enteredTotal(entered));

/** The change comes out of the cash, in its order. What cash cannot give back is left for the server to refuse. */
export function withoutSurplus(due: number, entered: Tenders): { tenders: TenderEntry[]; change: number } {
  const surplus = Math.max(0, -pendingOf(due, entered));
  let rest = surplus;
  const tenders = entered.map(tender => {
    const back = tender.type === TransactionTenderType.CASH ? Math.min(rest, tender.value) : 0;
    rest = round(rest - back);
    return { ...tender, value: round(tender.value - back) };
  });
  return { tenders: tenders.filter(({ value }) => value > 0), change: round(surplus - rest) };
}

/** One with the same name takes the other's place. */
export const withTender = (entered: Tenders, tender: TenderEntry): TenderEntry[] =>
  entered.some(({ id }) => id === tender.id)
    ? entered.map(one => (one.id === tender.id ? tender : one))
    : [...entered, tender];
