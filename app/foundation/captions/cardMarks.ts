/*
 * Finds the picture of a card brand and answers null for a missing brand or one without a picture.
 */
import type { ImageSourcePropType } from 'react-native';
import { CardBrand } from '@/models/payments/PaymentMethod';

/** Kept apart from the other card functions, which also run where there are no pictures. */
const marks = (): Record<string, ImageSourcePropType> => ({
  [CardBrand.VISA]: require('@/assets/cards/visa.png'),
  [CardBrand.MASTERCARD]: require('@/assets/cards/mastercard.png'),
  [CardBrand.AMERICAN_EXPRESS]: require('@/assets/cards/amex.png'),
  [CardBrand.DINERS_CLUB]: require('@/assets/cards/diners.png'),
  [CardBrand.DISCOVER]: require('@/assets/cards/discover.png'),
  [CardBrand.JCB]: require('@/assets/cards/jcb.png'),
  [CardBrand.UNION_PAY]: require('@/assets/cards/unionpay.png'),
  [CardBrand.MAESTRO]: require('@/assets/cards/maestro.png'),
  [CardBrand.MIR]: require('@/assets/cards/mir.png'),
  [CardBrand.HIPER]: require('@/assets/cards/hiper.png'),
  [CardBrand.ELO]: require('@/assets/cards/elo.png'),
});

/**
 * Filled by the first lookup and kept, so the table is built once.
 */
let known: ReturnType<typeof marks> | null = null;
/**
 * Asks for own keys, so a brand named like something every object has, such as 'constructor',
 * gives null and not a function.
 */
export const getBrandIcon = (brand: string | null | undefined): ImageSourcePropType | null => {
  known ??= marks();
  return brand && Object.hasOwn(known, brand) ? known[brand] : null;
};
