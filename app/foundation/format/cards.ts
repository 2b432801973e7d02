import creditCardType from 'credit-card-type';
import { CardBrand } from '@/models/payments/PaymentMethod';
import { brand } from '../texts/brand';
import { textsOf } from '../texts/Localization';
import { insertString } from './money';

const texts = textsOf(brand);

type Text = string | null | undefined;

/** Groups a card number while it is typed; the descriptor tells how long it may get, spaces included. */
export const formatCardNumber = (typed: Text) => {
  const digits = (typed ?? '').replace(/\D/g, '');
  if (!digits) return { cardNumber: null, descriptor: null };
  const [type] = creditCardType(digits);
  if (!type) return { cardNumber: digits, descriptor: null };
  const cardNumber = type.gaps.reduce(
    (text, gap, spaces) => (digits.length > gap ? insertString(' ', text, gap + spaces) : text),
    digits,
  );
  const maxLength = Math.max(...type.lengths) + type.gaps.length;
  return { cardNumber, descriptor: { ...type, maxLength, minLength: Math.min(...type.lengths) } };
};

const prefixes = [
  [/^4/, 'VISA'],
  [/^(5[1-5]|(?=\d{6})(222[1-9]|22[3-9]|2[3-6]|27[01]|2720))/, 'MASTERCARD'],
  [/^3[47]/, 'AMERICAN_EXPRESS'],
  [/^(6011|65|64[4-9])/, 'DISCOVER'],
  [/^(30[0-5]|36|38)/, 'DINERS_CLUB'],
  [/^35/, 'JCB'],
  [/^(62|81)/, 'UNION_PAY'],
] as const;
export const getCardBrandFromBin = (digits: Text): CardBrand => {
  const [, brand] = prefixes.find(([pattern]) => pattern.test(digits ?? '')) ?? [];
  return CardBrand[brand ?? 'UNKNOWN'];
};

/** Card processors write the brand as a name, with or without its blanks. */
export const getCardBrandFromStripe = (name: Text): CardBrand => {
  switch ((name ?? '').toLowerCase()) {
    case 'visa':
      return CardBrand.VISA;
    case 'mastercard':
      return CardBrand.MASTERCARD;
    case 'american express':
    case 'americanexpress':
      return CardBrand.AMERICAN_EXPRESS;
    case 'discover':
      return CardBrand.DISCOVER;
    case 'diners club':
    case 'dinersclub':
      return CardBrand.DINERS_CLUB;
    case 'jcb':
      return CardBrand.JCB;
    case 'unionpay':
      return CardBrand.UNION_PAY;
    default:
      return CardBrand.UNKNOWN;
  }
};

export const getBrandPrettyName = (brand: Text): string | null =>
  (brand && texts.getString(`brand_${brand.replaceAll('-', '_')}`)) || null;
