import { formatPrice, roundToTwoDecimals } from '@/foundation/format/money';
import { Currency } from '@/models/places/Currency';

/** The amount on the keypad, as plain text like "12.5". What was not typed is replaced by the first digit. */
export interface TypedAmount {
  text: string;
  from: 'proposal' | 'keys' | 'notes';
}

const LONGEST = 9;

export const propose = (amount: number): TypedAmount => ({ text: amount.toFixed(2), from: 'proposal' });
export const toNumber = ({ text }: TypedAmount) => Number(text);

export function pressKey({ text, from }: TypedAmount, key: string): TypedAmount {
  const typed = from === 'keys' ? text : '0';
  const [whole, decimals] = typed.split('.');
  const isFull = typed.length >= LONGEST || decimals?.length === 2;
  const next = (changed: string): TypedAmount => ({ text: changed, from: 'keys' });
  if (key === '.') return next(decimals === undefined ? `${whole}.` : typed);
  if (isFull) return next(typed);
  return next(typed === '0' ? key : typed + key);
}

/** What was not typed goes as a whole. */
export const eraseKey = ({ text, from }: TypedAmount): TypedAmount => ({
  text: from === 'keys' && text.length > 1 ? text.slice(0, -1) : '0',
  from: 'keys',
});

/** Notes are counted as they come over the counter. */
export const addNote = (amount: TypedAmount, note: number): TypedAmount => ({
  text: String(roundToTwoDecimals((amount.from === 'notes' ? toNumber(amount) : 0) + note)),
  from: 'notes',
});

export const showAmount = ({ text }: TypedAmount, currency: Currency | null) =>
  currency === Currency.EUR ? `${formatPrice(currency, text.replace('.', ','))} €` : formatPrice(currency, text);
