import { TaxReceiptType } from '@/models/fiscal/values';
import { Currency } from '@/models/places/Currency';
import { session } from '../session';
import { currency } from '../texts/currency';
import { textsOf } from '../texts/Localization';

const texts = textsOf(currency);

/** Stored records may write the code in capitals. */
export type CurrencyCode = string | null | undefined;
type Numeric = number | string | null | undefined;

export interface ValidationResult {
  /** True when the input is wrong. */
  value: boolean;
  text: string;
}
export const rightInput = (): ValidationResult => ({ value: false, text: '' });
export const wrongInput = (text: string): ValidationResult => ({ value: true, text });

const isEuro = (currency: CurrencyCode) => currency?.toLowerCase() === Currency.EUR;
const toNumber = (value: Numeric) => {
  const number = Number(value);
  return Number.isFinite(number) ? number : 0;
};

// Amounts ------------------------------------------------------------------------------------------------------------

/** 0.29 is held as slightly less than 29 hundredths: fifteen digits are what a double carries faithfully. */
const scale = (value: Numeric, factor: number) => Number((toNumber(value) * factor).toPrecision(15));

/** Cuts toward zero; adding 0 turns -0 into 0. */
export const truncateToDecimals = (value: Numeric, decimals: number) => {
  const factor = 10 ** decimals;
  return Math.trunc(scale(value, factor)) / factor + 0;
};
export const truncateToTwoDecimals = (value: Numeric) => truncateToDecimals(value, 2);

/** Halves go away from zero, so that a refund mirrors its sale. */
export const roundToTwoDecimals = (value: Numeric) => {
  const hundredths = scale(value, 100);
  return (Math.sign(hundredths) * Math.round(Math.abs(hundredths))) / 100 + 0;
};

/** Splits a price into net amount and tax; the fixed part of an inclusive price is inside its tax. */
export const resolveTax = (price: Numeric, taxRate: Numeric, inclusive: boolean, fixedPart: Numeric = 0) => {
  const given = toNumber(price);
  const rate = toNumber(taxRate);
  const fixed = toNumber(fixedPart);
  let amount = given;
  let tax = 0;
  if (rate > 0 || fixed > 0) {
    if (!inclusive) tax = truncateToTwoDecimals(given * rate + fixed);
    else if (rate > 0) {
      amount = (given - fixed) / (1 + rate);
      tax = truncateToTwoDecimals(given - amount);
    } else {
      amount = given - fixed;
      tax = fixed;
    }
  }
  return { tax, amount, amountWithTax: amount + tax };
};

export const resolveLinePriceForSaleTax = (price: Numeric, rate: Numeric, fixed: Numeric, withoutTax: boolean) =>
  truncateToTwoDecimals(withoutTax ? price : resolveTax(price, rate, true, fixed).amount);

// Writing ------------------------------------------------------------------------------------------------------------

export const insertString = (piece: string, text: string, index: number) =>
  text.slice(0, index) + piece + text.slice(index);

const group = (digits: string, separator: string) => {
  let text = digits;
  for (let index = digits.length - 3; index > 0; index -= 3) text = insertString(separator, text, index);
  return text;
};

/** Plain number text ("-1234.5") in the currency's convention. */
const localize = (plain: string, currency: CurrencyCode) => {
  const negative = plain.startsWith('-');
  const [whole, decimals] = (negative ? plain.slice(1) : plain).split('.');
  const euro = isEuro(currency);
  const text = group(whole, euro ? '.' : ',') + (decimals === undefined ? '' : (euro ? ',' : '.') + decimals);
  return negative ? `-${text}` : text;
};

/** For people to read: a minus as wide as the digits. Fields, files and printers keep the hyphen. */
export const withMinus = (text: string) => text.replace(/^-/, '−');

// No digit, "." or "," may stand in a prefix: amount fields read their own text back.
const prefixes: Record<string, string> = {
  [Currency.USD]: '$',
  [Currency.CAD]: 'C$',
  [Currency.DOP]: 'RD$',
  [Currency.EUR]: '€',
  [Currency.GBP]: '£',
};
export const getCurrencyPrefix = (currency: CurrencyCode) => {
  const code = currency?.toLowerCase() ?? '';
  return Object.hasOwn(prefixes, code) ? prefixes[code] : '';
};

/** The amount cut to two decimals, as fields read it back. */
export const formatAmountWithoutPrefix = (amount: Numeric, currency?: CurrencyCode) =>
  localize(truncateToTwoDecimals(amount).toFixed(2), currency);

export const formatAmount = (currency: CurrencyCode, amount: Numeric) => {
  const text = withMinus(formatAmountWithoutPrefix(amount, currency));
  if (isEuro(currency)) return `${text} €`;
  const prefix = getCurrencyPrefix(currency);
  return text.startsWith('−') ? `−${prefix}${text.slice(1)}` : prefix + text;
};

/** Counts and quantities. A numeric text keeps its digits; a number shows at most two decimals. */
export const formatNumber = (value: Numeric, currency?: CurrencyCode) => {
  const typed = typeof value === 'string' ? value.trim() : '';
  return localize(/^-?\d+(\.\d+)?$/.test(typed) ? typed : String(roundToTwoDecimals(value)), currency);
};

/** The starting text of a euro amount field; `formatPrice` would read the point of "12.50" as a group mark. */
export const formatNumberEUR = (value: Numeric) => formatAmountWithoutPrefix(value, Currency.EUR);

/** Points have decimals only where they need them, and always a point. */
export const formatLoyaltyPoints = (value: Numeric) => {
  const points = roundToTwoDecimals(value);
  return Number.isInteger(points) ? String(points) : points.toFixed(2);
};

export const formatProcessorAmount = (amount: Numeric, currency: CurrencyCode) =>
  formatNumber(roundToTwoDecimals(amount).toFixed(2), currency).replace(/\D/g, '');

const magnitudes = [
  [1e9, 'G'],
  [1e6, 'M'],
  [1e3, 'K'],
] as const;
/** Short enough for the edge of a chart. */
export const formatNumberAbbreviate = (value: Numeric, currency: CurrencyCode = session().getCurrency()) => {
  const number = toNumber(value);
  const magnitude = magnitudes.find(([size]) => Math.abs(number) >= size);
  if (!magnitude) return withMinus(formatNumber(value, currency));
  const text = withMinus((number / magnitude[0]).toFixed(1).replace('.0', '') + magnitude[1]);
  return isEuro(currency) ? text.replace('.', ',') : text;
};

/** Percent units: 100 is all of it. A text keeps its digits. Spanish and Catalan set the sign apart. */
export const formatPercent = (percent: Numeric, currency: CurrencyCode = session().getCurrency()) =>
  withMinus(localize(typeof percent === 'string' ? percent : String(truncateToDecimals(percent, 3)), currency)) +
  (['es', 'ca'].includes(texts.getLanguage()) ? ' %' : '%');

/** The starting text of a rate field: 0.18 gives 18. In a euro field "8.5" would read back as 85. */
export const getFormattedPercentFloat = (rate: Numeric, currency: CurrencyCode = session().getCurrency()) =>
  localize(String(truncateToDecimals(toNumber(rate) * 100, 3)), currency);

export const getCurrencyAttributes = (currency: CurrencyCode) => {
  switch (currency?.toLowerCase()) {
    case Currency.CAD:
      return { name: texts.currency_name_cad };
    case Currency.DOP:
      return { name: texts.currency_name_dop };
    case Currency.EUR:
      return { name: texts.currency_name_eur };
    default:
      return { name: texts.currency_name_usd };
  }
};

// Typing and reading -------------------------------------------------------------------------------------------------

/** "." is the only mark left in the text: one point, decimals cut, no zeros in front. */
const tidy = (text: string, decimals: number) => {
  const led = text.startsWith('.') ? `0${text}` : text;
  const point = led.lastIndexOf('.');
  const whole = (point < 0 ? led : led.slice(0, point)).replaceAll('.', '').replace(/^0+(?=\d)/, '');
  return point < 0 ? whole : `${whole}.${led.slice(point + 1, point + 1 + decimals)}`;
};

/** The number pad of a keyboard has a point only. No group ends with one: at the end somebody has just typed it. */
const readPoint = (text: string) => text.replace(/^([^,]*\d)\.$/, '$1,');

/** Weights and lengths: up to three decimals, behind the mark that the currency uses. */
export const formatMeasure = (typed: Numeric, currency?: CurrencyCode, decimals = 3) => {
  const text = String(typed ?? '');
  const kept = isEuro(currency)
    ? readPoint(text)
        .replace(/[^\d,]/g, '')
        .replaceAll(',', '.')
    : text.replace(/[^\d.]/g, '');
  return kept && localize(tidy(kept, decimals), currency);
};

export const formatPrice = (currency: CurrencyCode, typed: Numeric) => {
  const amount = formatMeasure(typed, currency, 2);
  return amount && !isEuro(currency) ? getCurrencyPrefix(currency) + amount : amount;
};

export const formatRate = (typed: Numeric, currency?: CurrencyCode) => {
  const kept = String(typed ?? '')
    .replace(/[^\d.,]/g, '')
    .replace(',', '.')
    .replaceAll(',', '');
  return kept && localize(tidy(kept, 3), currency);
};

export const formatQuantity = (typed: Numeric, currency?: CurrencyCode) =>
  localize(formatNumberString(typed).replace(/^0+(?=\d)/, ''), currency);

/** Digits only: account and routing numbers. */
export const formatNumberString = (typed: Numeric) => String(typed ?? '').replace(/\D/g, '');

/** As on a cash register: the typed digits fill the amount from the right. */
export const formatPriceFromRightToLeft = (currency: CurrencyCode, typed: Numeric) => {
  // Erasing in "12,50 €" takes the sign, which is put back at once: take the last digit with it.
  const text = String(typed ?? '').replace(/(,\d)\d $/, '$1');
  const digits = formatNumberString(text).replace(/^0+/, '');
  if (!digits) return '';
  const padded = digits.padStart(3, '0');
  const amount = insertString('.', padded, padded.length - 2);
  return isEuro(currency) ? formatAmount(currency, amount) : formatPrice(currency, amount);
};

/** The reader of every amount, rate, quantity and count field. */
export const cleanFormatedNumbers = (typed: Numeric, currency?: CurrencyCode, threeDecimals = false) => {
  const text = String(typed ?? '').replace(/[^\d.,]/g, '');
  const plain = isEuro(currency) ? text.replaceAll('.', '').replaceAll(',', '.') : text.replaceAll(',', '');
  return plain ? Number(tidy(plain, threeDecimals ? 3 : 2)) : 0;
};

/** Wrong when the text holds no number, or more than one decimal mark. */
export const validateNumber = (typed: Numeric, currency?: CurrencyCode): ValidationResult => {
  const text = String(typed ?? '').replace(/[^\d.,−-]/g, '');
  const valid = (isEuro(currency) ? /^[\d.]*\d[\d.]*(,\d*)?$|^,\d+$/ : /^[\d,]*\d[\d,]*(\.\d*)?$|^\.\d+$/).test(text);
  return valid ? rightInput() : wrongInput(texts.word_wrong_value);
};

// Dominican receipts -------------------------------------------------------------------------------------------------

const sequence = (text: string | null | undefined) => (text ?? '').trim().toUpperCase();

export const getTaxReceiptTypeFromSequence = (text: string | null | undefined): TaxReceiptType | null => {
  const number = sequence(text);
  if (number.startsWith('BECF')) return TaxReceiptType.DO_ECF;
  const member = `DO_${/^[EB](\d\d)/.exec(number)?.[1]}`;
  return Object.hasOwn(TaxReceiptType, member) ? TaxReceiptType[member as keyof typeof TaxReceiptType] : null;
};

/** Electronic numbers (e-NCF) start with E, or with the series of electronic documents. */
export const isENFC = (text: string | null | undefined) => /^(E\d\d|BECF)/.test(sequence(text));
