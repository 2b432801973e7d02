import type { Address } from '@/models/places/Address';
import type { PhoneNumber } from '@/models/places/PhoneNumber';

/** How phone numbers and addresses travel: the country as its id, and only what the server keeps. */
export const phoneRecord = ({ country, digits }: PhoneNumber) => ({ countryId: country?.id ?? undefined, digits });

export const addressRecord = (address: Address) => ({
  countryId: address.country?.id ?? undefined,
  city: address.city,
  state: address.state,
  postalCode: address.postalCode,
  firstLine: address.firstLine,
  secondLine: address.secondLine,
  sublocalities: address.sublocalities,
  formatted: address.formatted,
  latitude: address.latitude,
  longitude: address.longitude,
  accuracy: address.accuracy,
});

/** The fields of a record that the server takes from a device. */
export const pick = <Record extends object, Field extends keyof Record>(record: Record, ...fields: Field[]) =>
  Object.fromEntries(fields.map(field => [field, record[field]])) as Pick<Record, Field>;
