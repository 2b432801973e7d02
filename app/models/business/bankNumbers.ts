import { electronicFormatIBAN, isValidIBAN } from 'ibantools';
import type { Country } from '../places/Country';
import { Currency } from '../places/Currency';

/** What a bank account is written down with, in the country where it is kept. */
type BankForm = 'iban' | 'bank' | 'transit' | 'routing';

export function bankFormOf(country: Pick<Country, 'isoCode2' | 'getCurrency'> | null): BankForm {
  const code = country?.isoCode2?.toLowerCase();
  if (code === 'do') return 'bank';
  if (code === 'ca') return 'transit';
  return country?.getCurrency() === Currency.EUR ? 'iban' : 'routing';
}

const compact = (number: string | null | undefined) => electronicFormatIBAN(number ?? '') ?? '';
const digits = (number: string | null | undefined) => (number ?? '').replace(/\D/g, '');

/** "ES91 2100 0418 …" as people read it aloud. */
export const groupIban = (typed: string) => compact(typed).replace(/(.{4})(?=.)/g, '$1 ');

/** Nine digits: times 3, 7 and 1 in turn, their sum is a multiple of ten. */
function isRoutingNumber(number: string) {
  const sum = [...number].reduce((total, digit, at) => total + Number(digit) * [3, 7, 1][at % 3], 0);
  return /^\d{9}$/.test(number) && sum > 0 && sum % 10 === 0;
}

export interface BankNumbers {
  institutionNumber?: string | null;
  transitNumber?: string | null;
  routingNumber?: string | null;
  accountNumber?: string | null;
}

type Check = (number: string) => boolean;
const accountOf =
  (least: number, most: number): Check =>
  number =>
    digits(number).length >= least && digits(number).length <= most && !/[a-z]/i.test(number);

/** Which numbers an account has there, and how each can be told from a mistyped one. */
export function checksOf(form: BankForm, isoCode2?: string | null): { [Field in keyof BankNumbers]?: Check } {
  if (form === 'iban') return { accountNumber: number => isValidIBAN(compact(number)) };
  // Some banks print the short number, others the international one.
  if (form === 'bank')
    return {
      accountNumber: number => (/^\s*[a-z]/i.test(number) ? isValidIBAN(compact(number)) : accountOf(5, 20)(number)),
    };
  if (form === 'transit')
    return {
      transitNumber: number => /^\d{5}$/.test(number),
      institutionNumber: number => /^\d{3}$/.test(number),
      accountNumber: accountOf(5, 12),
    };
  const isAmerican = isoCode2?.toLowerCase() === 'us';
  return { routingNumber: isAmerican ? isRoutingNumber : accountOf(4, 9), accountNumber: accountOf(4, 17) };
}

export const areBankNumbers = (numbers: BankNumbers, form: BankForm, isoCode2?: string | null) =>
  Object.entries(checksOf(form, isoCode2)).every(([field, check]) => check(numbers[field as keyof BankNumbers] ?? ''));
