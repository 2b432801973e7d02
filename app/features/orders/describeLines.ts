import { lineTotal } from '@/features/draft/lineTotal';
import { sumOf } from '@/models/amounts';
import type { Order } from '@/models/orders/Order';

/** A line of an order as somebody reads it who pays for it. */
export interface DescribedLine {
  key: string;
  quantity: number;
  picture: string | null | undefined;
  name: string;
  choices: string[];
  amount: number | null;
}

/** The bill of one guest may hold several shares of a line: the second one is told from the first. */
const tellApart = (lines: DescribedLine[]) => {
  const counts = new Map<string, number>();
  return lines.map(line => {
    const count = counts.get(line.key) ?? 0;
    counts.set(line.key, count + 1);
    return count ? { ...line, key: `${line.key}/${count}` } : line;
  });
};

/** Those of an order in progress do not say yet what they cost with their choices. */
export const describeLines = ({ services, products }: Order, isInProgress = false): DescribedLine[] =>
  tellApart([
    ...(services ?? []).map(one => ({
      key: `s${one.reference ?? one.id}`,
      quantity: 1,
      picture: one.serviceItems?.[0]?.resourceUrl,
      name: one.getDisplayName(),
      choices: (one.serviceItems ?? []).map(item => item.getModifiersText()).filter(Boolean),
      amount: isInProgress ? sumOf(one.serviceItems, lineTotal) : one.total,
    })),
    ...(products ?? []).map(one => ({
      key: `p${one.orderReference ?? one.id}`,
      quantity: one.quantity ?? 1,
      picture: one.resourceUrl,
      name: one.getName(),
      choices: [one.getModifiersText()].filter(Boolean),
      amount: isInProgress ? lineTotal(one) : one.getTotalPrice(),
    })),
  ]);
