/** A number or the text of one; anything else gives null. */
export const toFiniteNumber = (value: unknown): number | null => {
  const number = value === null ? Number.NaN : Number(value);
  return Number.isFinite(number) ? number : null;
};
