import {
  AsYouType,
  getCountryCallingCode,
  isSupportedCountry,
  parsePhoneNumberFromString,
} from 'libphonenumber-js/min';
import type { PhoneNumber } from '@/models/places/PhoneNumber';

type Text = string | null | undefined;

/** Formats a North American number while it is typed. No area code begins with 1, so a leading 1 is the country's. */
export const formatPhone = (typed: Text) => {
  const digits = (typed ?? '').replace(/\D/g, '').replace(/^1/, '');
  if (!digits) return '';
  const [area, exchange, line] = [digits.slice(0, 3), digits.slice(3, 6), digits.slice(6)];
  return `+1 (${area}${exchange && `) ${exchange}`}${line && ` - ${line}`}`;
};

const supported = (countryCode: Text) => {
  const code = (countryCode ?? '').toUpperCase();
  return isSupportedCountry(code) ? code : undefined;
};

/** A number as its country writes it; one of another country in the international form, as given when unreadable. */
export const formatPhoneNumer = (countryCode: Text, number: Text) => {
  const given = (number ?? '').trim();
  const country = supported(countryCode);
  const phone = parsePhoneNumberFromString(given, country);
  if (!phone) return given;
  const local = country && phone.countryCallingCode === getCountryCallingCode(country);
  return local ? phone.formatNational() : phone.formatInternational();
};

/** What a record holds, in the same form; empty where it holds no number. */
export const writePhone = (phone: PhoneNumber | null | undefined) =>
  phone?.getDigits() ? formatPhoneNumer(phone.country?.isoCode2, phone.getFullPhoneNumber()) : '';

/** The same while it is typed. Only its end grows into form: whoever corrects the middle keeps her place there. */
export const formatTypedPhone = (countryCode: Text, typed: string, before: string) =>
  typed.length > before.length && typed.startsWith(before) ? new AsYouType(supported(countryCode)).input(typed) : typed;

/** What a typed number says; its country is known of numbers that name one, as +34 612 34 56 78. */
export function readPhone(countryCode: Text, text: string) {
  const phone = parsePhoneNumberFromString(text, supported(countryCode));
  return {
    digits: phone?.nationalNumber ?? text.replace(/\D/g, ''),
    isPossible: phone?.isPossible() ?? false,
    callingCode: phone?.countryCallingCode ?? null,
    countryCode: phone?.country?.toLowerCase() ?? null,
  };
}
