import { toAmount } from '../amounts';

interface CreditTerms {
  enabled: unknown;
  /** So many points buy that much. */
  creditPoints: unknown;
  creditAmount: unknown;
  pointBalance: unknown;
  amountStillDue: unknown;
}

export interface CreditQuote {
  amount: number;
  points: number;
}

/** Far less than a cent, and more than a sum of amounts is ever off. */
const TINY = 0.00000001;
const floorToCents = (value: number) =>
  Number.isFinite(value) && value > 0 ? Math.floor((value + TINY) * 100) / 100 : 0;
const roundToCents = (value: number) => Math.round((value + Number.EPSILON) * 100) / 100;

/** What the points of a customer can pay of what is due, and how many that takes; null where they pay nothing. */
export function quoteLoyaltyCredit(terms: CreditTerms): CreditQuote | null {
  if (terms.enabled !== true) return null;
  const [points, money, balance, due] = [
    toAmount(terms.creditPoints),
    toAmount(terms.creditAmount),
    toAmount(terms.pointBalance),
    toAmount(terms.amountStillDue),
  ];
  if (!(points > 0 && money > 0 && balance > 0 && due > 0)) return null;
  const amount = floorToCents(Math.min(balance * (money / points), due));
  if (amount <= 0) return null;
  const cost = roundToCents(amount * (points / money));
  const spent = cost > balance ? floorToCents(balance) : cost;
  return spent > 0 ? { amount, points: spent } : null;
}
