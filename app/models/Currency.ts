import type { ValueOf } from './Enumeration';

/** ISO 4217 codes. Records of other sources may write them in capitals: compare ignoring case. */
export const Currency = {
  USD: 'usd', // assumed: lower case, for all five
  CAD: 'cad',
  DOP: 'dop',
  EUR: 'eur',
  GBP: 'gbp',
} as const;
export type Currency = ValueOf<typeof Currency>;
