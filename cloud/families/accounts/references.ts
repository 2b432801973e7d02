import { getCountries, getCountryCallingCode } from 'libphonenumber-js/min';
import { Address } from '@/models/places/Address';
import type { Rules } from '../../rest/family';
import { readAs } from '../../rest/fields';
import type { Row } from '../../rest/records';
import { shown } from '../../rest/shown';
import { byCustomerToo } from '../../rest/who';

/** Devices keep these lists until this date moves. */
const CHANGED_AT = '2026-01-01T00:00:00.000Z';

const numbered = <T extends object>(list: T[]) => list.map((one, at) => ({ id: at + 1, ...one }));

/** Made of the two letters, so that a list with a new country leaves the other ids alone. */
const countryId = (isoCode2: string) => Number.parseInt(isoCode2, 36);
const countryNames = new Intl.DisplayNames('en', { type: 'region' });

export const countries = getCountries()
  .map(code => ({
    id: countryId(code),
    name: countryNames.of(code) ?? code,
    isoCode2: code.toLowerCase(),
    phoneCode: String(getCountryCallingCode(code)),
  }))
  .sort((one, other) => one.name.localeCompare(other.name));

export const countryOf = (isoCode2: string) => countries.find(country => country.isoCode2 === isoCode2)!;

export const countryById = (id: unknown) => countries.find(country => country.id === Number(id)) ?? null;

/** Devices send the ids of countries, and read the countries themselves. */
export function withCountries(record: Record<string, any>): Record<string, any> {
  const inner = Object.entries(record).map(([name, value]) => [
    name,
    value?.countryId && typeof value === 'object' ? withCountries(value) : value,
  ]);
  const { countryId, ...rest } = Object.fromEntries(inner);
  return countryId === undefined ? rest : { ...rest, country: countryById(countryId) };
}

/** Where somebody is by now. What was not sent stays. */
export function changeAddress(old: Row | null | undefined, sent: object): Row {
  const { countryId, ...lines } = readAs(Address, sent);
  const country = countryId === undefined ? old?.country : countryById(countryId);
  return { ...old, ...lines, country: country ?? null } as Row;
}

const banks = numbered(
  [
    'Banco BHD',
    'Banco Popular Dominicano',
    'Banco Santander',
    'Bank of America',
    'Bank of Montreal',
    'Banreservas',
    'Bar Harbor Bank & Trust',
    'BBVA',
    'CaixaBank',
    'Camden National Bank',
    'Capital One',
    'Chase',
    'Citibank',
    'KeyBank',
    'PNC Bank',
    'Royal Bank of Canada',
    'Scotiabank',
    'TD Bank',
    'U.S. Bank',
    'Wells Fargo',
  ].map(name => ({ name })),
);

/** Coins and notes in use, by currency; the first list of each holds the coins. */
const cash: Record<string, [coins: number[], notes: number[]]> = {
  usd: [
    [0.01, 0.05, 0.1, 0.25, 0.5, 1],
    [1, 2, 5, 10, 20, 50, 100],
  ],
  cad: [
    [0.05, 0.1, 0.25, 1, 2],
    [5, 10, 20, 50, 100],
  ],
  dop: [
    [1, 5, 10, 25],
    [50, 100, 200, 500, 1000, 2000],
  ],
  eur: [
    [0.01, 0.02, 0.05, 0.1, 0.2, 0.5, 1, 2],
    [5, 10, 20, 50, 100, 200, 500],
  ],
  gbp: [
    [0.01, 0.02, 0.05, 0.1, 0.2, 0.5, 1, 2],
    [5, 10, 20, 50],
  ],
};
const denominations = numbered(
  Object.entries(cash).flatMap(([currency, [coins, notes]]) => [
    ...coins.map(value => ({ type: 'coin', currency, value })),
    ...notes.map(value => ({ type: 'billet', currency, value })),
  ]),
);

const badges = numbered([
  { nameEn: 'Friendly', nameEs: 'Amable', color: '2F9E6E', icon: 'emoticon-happy-outline', assignType: 'professional' },
  { nameEn: 'On time', nameEs: 'Puntual', color: '3E8EAF', icon: 'clock-check-outline', assignType: 'professional' },
  { nameEn: 'Great skill', nameEs: 'Gran habilidad', color: 'C98B2B', icon: 'star', assignType: 'professional' },
  { nameEn: 'Spotless', nameEs: 'Impecable', color: '6C5B7B', icon: 'spray-bottle', assignType: 'professional' },
  { nameEn: 'Kind', nameEs: 'Cordial', color: '2F9E6E', icon: 'hand-heart-outline', assignType: 'customer' },
  { nameEn: 'Punctual', nameEs: 'Puntual', color: '3E8EAF', icon: 'clock-check-outline', assignType: 'customer' },
]);

/** Restaurants, bars, cafés, bakeries and florists, as card networks number them. */
const REDUCED = ['5812', '5813', '5814', '5462', '5992'];

/** Health care, which bears none of these taxes in any of these countries. */
export const UNTAXED = ['8099'];

interface CountryTax {
  id: number;
  countryId: number;
  name: string;
  /** As shops write it that speak another language of the country. */
  names?: Record<string, string>;
  rate: number;
  trades?: string[];
}

/** Standard and reduced rates that a new business starts from, as fractions; `trades` mostly charge another than the first. */
export const countryTaxes: CountryTax[] = [
  { country: 'do', name: 'ITBIS', rate: 0.18 },
  { country: 'do', name: 'ITBIS reducido', rate: 0.16 },
  { country: 'es', name: 'IVA', rate: 0.21 },
  { country: 'es', name: 'IVA reducido', names: { ca: 'IVA reduït' }, rate: 0.1, trades: REDUCED },
  { country: 'es', name: 'IVA superreducido', names: { ca: 'IVA superreduït' }, rate: 0.04 },
  { country: 'ca', name: 'GST', rate: 0.05 },
  { country: 'gb', name: 'VAT', rate: 0.2 },
  { country: 'gb', name: 'Reduced VAT', rate: 0.05 },
].map(({ country, ...tax }, at) => ({ id: at + 1, countryId: countryOf(country).id, ...tax }));

const names = ['countries', 'business_categories', 'banks', 'timezones', 'badges'];
const caches = numbered(names.map(type => ({ type, date: CHANGED_AT })));
const timezones = numbered(Intl.supportedValuesOf('timeZone').map(code => ({ code })));

/** A list that is the same for everybody, with the date that tells devices to read it again. */
const listed = <Name extends string>(name: Name, fields: string, list: object[]) =>
  byCustomerToo({ cacheDate: true, [name]: shown(fields) }, () => ({ [name]: list, cacheDate: CHANGED_AT }));

export const referenceRules: Rules = {
  'GET SYSTEM_COUNTRIES': listed('countries', 'id name isoCode2 phoneCode', countries),
  'GET SYSTEM_BANKS': listed('banks', 'id name', banks),
  'GET SYSTEM_TIMEZONES': listed('timezones', 'id code', timezones),
  'GET SYSTEM_DENOMINATIONS': listed('denominations', 'id type currency value', denominations),
  'GET SYSTEM_BADGES': listed('badges', 'id nameEn nameEs color icon assignType', badges),
  'GET SYSTEM_CACHES': byCustomerToo({ caches: shown('id type date') }, () => ({ caches })),
  'GET SYSTEM_COUNTRY_TAX': byCustomerToo({ countriesTaxes: shown('id countryId name rate') }, ({ query }) => ({
    countriesTaxes: countryTaxes.filter(tax => tax.countryId === Number(query.get('countryId'))),
  })),
};
