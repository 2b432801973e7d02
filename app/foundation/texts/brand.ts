/*
 * Turns the names of card brands into interface texts, each from one spelling that serves all four
 * languages.
 */
import type { Text, Texts } from './Texts';

/** Card brands write their names the same way everywhere. */
const everywhere = (name: string): Text => ({ es: name, en: name, zh: name, ca: name });

/**
 * In `brand_unionpay`, `zh` must follow the spread, or the common name would overwrite it.
 */
export const brand = {
  brand_visa: everywhere('Visa'),
  brand_mastercard: everywhere('Mastercard'),
  brand_american_express: everywhere('American Express'),
  brand_diners_club: everywhere('Diners Club'),
  brand_discover: everywhere('Discover'),
  brand_jcb: everywhere('JCB'),
  brand_unionpay: { ...everywhere('UnionPay'), zh: '银联' },
  brand_maestro: everywhere('Maestro'),
  brand_mir: everywhere('Mir'),
  brand_hiper: everywhere('Hiper'),
  brand_elo: everywhere('Elo'),
} satisfies Texts;
