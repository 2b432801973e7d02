import type { OneOf } from '../Model';

/** ISO 4217 codes. Bank records and payment terminals write them in capitals: compare ignoring case. */
export const Currency = {
  USD: 'usd', // assumed: lower case, for all five
  CAD: 'cad',
  DOP: 'dop',
  EUR: 'eur',
  GBP: 'gbp',
} as const;
export type Currency = OneOf<typeof Currency>;
