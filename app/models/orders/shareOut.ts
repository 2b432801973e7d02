/** Divides an amount in proportion to the weights, to the hundredth and without losing any. */
export function shareOut(amount: number, weights: readonly number[]): number[] {
  const whole = weights.reduce((sum, weight) => sum + weight, 0);
  const hundredths = Math.round(amount * 100);
  let weight = 0;
  let given = 0;
  return weights.map(own => {
    weight += own;
    const upToHere = whole ? Math.round((hundredths * weight) / whole) : 0;
    const share = upToHere - given;
    given = upToHere;
    return share / 100;
  });
}
