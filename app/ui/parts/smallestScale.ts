/** An amount with its currency: at most a few letters among its digits. */
const AMOUNT = /^\P{L}*\p{L}{0,3}\P{L}*\d\P{L}*\p{L}{0,3}\P{L}*$/u;

/** Words stay readable and end in "…" at worst. An amount is whole, however small, or it is another amount. */
export const smallestScale = (text: unknown) => {
  const whole = Array.isArray(text) ? text.join('') : text;
  return typeof whole === 'string' && AMOUNT.test(whole) ? 0.4 : 0.7;
};
