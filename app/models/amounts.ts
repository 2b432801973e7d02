/** The server sends amounts as numbers or as decimal texts; what is absent counts as nothing. */
export const toAmount = (value: unknown) => Number(value) || 0;

/**
 * 0.1 and 0.2 make 0.3, and hundreds of lines come to whole hundredths, too: what each addition loses is kept aside, and of
 * the result those digits count that a double carries faithfully beside the largest amount on the way.
 */
export function sumOf<T>(list: readonly T[] | null | undefined, amountOf: (entry: T) => unknown): number {
  let [sum, lost, largest] = [0, 0, 0];
  for (const entry of list ?? []) {
    const amount = toAmount(amountOf(entry));
    const next = sum + amount;
    lost += Math.abs(sum) < Math.abs(amount) ? amount - next + sum : sum - next + amount;
    sum = next;
    largest = Math.max(largest, Math.abs(amount), Math.abs(sum));
  }
  const decimals = largest ? 14 - Math.floor(Math.log10(largest)) : 0;
  return Number((sum + lost).toFixed(Math.min(100, Math.max(0, decimals)))) + 0;
}

/** Less than a hundredth is a rounding difference. */
export const isDue = (amount: number) => amount > 0.009;

/** Amounts that were added up in another order end a cent apart now and then. */
export const isSameAmount = (one: number, other: number) => Math.abs(one - other) < 0.015;

/** Weights add up, without the trace that a computer leaves behind their last digit. */
export const asQuantity = (quantity: number) => Number(quantity.toFixed(6));

/** A number or the text of one; anything else gives null. */
export const toFiniteNumber = (value: unknown): number | null => {
  const number = value === null || value === '' ? Number.NaN : Number(value);
  return Number.isFinite(number) ? number : null;
};

/** One entry for each key, with all amounts and quantities of those that share it. */
export function addUp<Entry extends object>(entries: readonly Entry[], keyOf: (entry: Entry) => unknown): Entry[] {
  const summed = Object.keys(entries[0] ?? {}).filter(field => /(amount|quantity)$/i.test(field));
  const sums = new Map<unknown, any>();
  for (const entry of entries as readonly any[]) {
    const key = keyOf(entry);
    const known = sums.get(key);
    if (!known) sums.set(key, { ...entry });
    else for (const field of summed) known[field] = asQuantity(known[field] + entry[field]);
  }
  return [...sums.values()];
}
