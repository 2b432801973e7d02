/*
 * Pins how places are read and written: currency and language by country, points, phone numbers,
 * and addresses from geocoding parts or typed text. The address cases run the same data through
 * different countries, because the country decides the order of the parts.
 */
import { Address } from './Address';
import { Country } from './Country';
import { Currency } from './Currency';
import { Location } from './Location';
import { PhoneNumber } from './PhoneNumber';

// The first two rows differ only in case: the upper-case code gets USD instead of DOP, yet keeps
// Spanish.
it.each([
  ['do', Currency.DOP, 'es'],
  ['DO', Currency.USD, 'es'],
  ['ch', Currency.EUR, 'en'],
  ['mx', Currency.USD, 'es'],
  ['br', Currency.USD, 'en'],
  [null, Currency.USD, 'en'],
])('gives %s its currency and language', (isoCode2, currency, language) => {
  const country = new Country().deserialize({ isoCode2 });
  expect([country.getCurrency(), country.getLanguage()]).toEqual([currency, language]);
});

it('writes a point for requests and, shorter, for people', () => {
  const point = new Location(18.486057638574838, -69.9312117, 0);
  expect(point.toString()).toBe('18.486057638574838,-69.9312117');
  expect(point.toString(true)).toBe('18.48605763, -69.9312117');
  expect(new Location(0, 5).toString()).toBe('');
});

it('writes a phone number without a country as far as it is known', () => {
  // The digits come in as a number and must leave as text. The plus sign needs a phone code;
  // without a country the bare digits remain.
  const phone = new PhoneNumber().deserialize({ digits: 8095551234, country: { phoneCode: '1' } });
  expect([phone.getDigits(), phone.getFullPhoneNumber()]).toEqual(['8095551234', '+18095551234']);
  expect(new PhoneNumber().deserialize({ digits: '8095551234' }).getFullPhoneNumber()).toBe('8095551234');
  expect(new PhoneNumber().getCountry().isoCode2).toBeNull();
});

/**
 * The short name defaults to the long one, so a case spells out both only where the choice between
 * them matters.
 */
const part = (type: string, long_name: string, short_name = long_name) => ({ long_name, short_name, types: [type] });

// For "us" the number leads and the region is its code; for "es" the number follows and the region
// is written out. The street keeps its long name in both.
it.each([
  ['us', 'California', 'CA', '221 Main Street', 'CA'],
  ['es', 'Cataluña', 'CT', 'Main Street 221', 'Cataluña'],
])('reads a looked-up address the way it is written in %s', (code, region, short, firstLine, state) => {
  const address = new Address();
  address.buildFromGoogleGeocodingComponents([
    part('street_number', '221'),
    part('route', 'Main Street', 'Main St'),
    part('locality', 'Springfield'),
    part('administrative_area_level_1', region, short),
    part('country', 'Country', code.toUpperCase()),
  ]);
  expect(address).toMatchObject({
    firstLine,
    city: 'Springfield',
    state,
    postalCode: null,
    country: { isoCode2: code },
  });
});

// City and state are both Madrid here and must appear once: the Spanish form leaves the state out,
// the other one drops the repeated part.
it.each([
  ['es', 'Calle Mayor 1, 28004 Madrid'],
  ['us', 'Calle Mayor 1, Madrid, 28004'],
])('writes the postal code where people in %s expect it', (isoCode2, text) => {
  const place = { firstLine: 'Calle Mayor 1', city: 'Madrid', state: 'Madrid', postalCode: '28004' };
  expect(new Address().deserialize({ ...place, country: { isoCode2 } }).getSanitizedText()).toBe(text);
});

it('completes what the look-up lacks and stays where it is', () => {
  const found = new Address().deserialize({ firstLine: 'Calle 1', city: 'Santiago', latitude: 19, longitude: -70 });
  found.loadFallBackAddress(
    new Address().deserialize({ firstLine: 'c/ 1', secondLine: ' 2 B ', city: 'X', latitude: 1, longitude: 1 }),
  );
  // Only the second line was lacking, so it alone is taken over, trimmed; the typed city X and the
  // point 1, 1 lose to what was found.
  expect(found.getSanitizedText()).toBe('Calle 1, 2 B, Santiago');
  expect(found.getLocation().toString()).toBe('19,-70');
  // One degree of latitude along the same meridian is about 111.2 km.
  expect(found.distanceFromLocation(20, -70)).toBeCloseTo(111.2, 1);
  expect(found.distanceFromLocation(null, -70)).toBeNull();
});
