import { Currency } from '@/models/places/Currency';

/** The currency to show: the one that was asked for while there is something in it, else the first that there is. */
export function resolveCurrency(currencies: readonly string[], wanted: string | null | undefined): string {
  const known = currencies.map(code => code.toLowerCase()).filter(Boolean);
  const asked = (wanted ?? Currency.USD).toLowerCase();
  return known.includes(asked) || !known.length ? asked : known[0];
}
