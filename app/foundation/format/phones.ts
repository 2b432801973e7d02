import { getCountryCallingCode, isSupportedCountry, parsePhoneNumberFromString } from 'libphonenumber-js/min';

type Text = string | null | undefined;

/** Formats a North American number while it is typed. No area code begins with 1, so a leading 1 is the country's. */
export const formatPhone = (typed: Text) => {
  const digits = (typed ?? '').replace(/\D/g, '').replace(/^1/, '');
  if (!digits) return '';
  const [area, exchange, line] = [digits.slice(0, 3), digits.slice(3, 6), digits.slice(6)];
  return `+1 (${area}${exchange && `) ${exchange}`}${line && ` - ${line}`}`;
};

/** A number as its country writes it; one of another country in the international form, as given when unreadable. */
export const formatPhoneNumer = (countryCode: Text, number: Text) => {
  const given = (number ?? '').trim();
  const code = (countryCode ?? '').toUpperCase();
  const country = isSupportedCountry(code) ? code : undefined;
  const phone = parsePhoneNumberFromString(given, country);
  if (!phone) return given;
  const local = country && phone.countryCallingCode === getCountryCallingCode(country);
  return local ? phone.formatNational() : phone.formatInternational();
};
