/** A tip as the checkout collects it. */
export interface TipInput {
  id?: number | string | null;
  userId?: number | null;
  user?: { id: number | null } | null;
  currency?: string | null;
  amount: number | null;
  rate?: number | null;
}

const receiverOf = ({ userId, user }: TipInput) => userId ?? user?.id ?? null;

/** The tips of a payment report: who gets how much. */
export const tipEntries = (tips: readonly TipInput[] | null | undefined) =>
  (tips ?? []).map(tip => ({ userId: receiverOf(tip), amount: tip.amount }));

/** The tips that another device is asked to set. */
export const tipRecords = (tips: readonly TipInput[] | null | undefined) =>
  (tips ?? []).map(tip => ({
    id: tip.id,
    userId: receiverOf(tip),
    currency: tip.currency,
    amount: tip.amount,
    rate: tip.rate,
  }));
