import type { Address } from '@/models/places/Address';
import type { PhoneNumber } from '@/models/places/PhoneNumber';
import type { Coupon } from '@/models/prices/Coupon';
import type {
  SubscriptionSubscriber,
  SubscriptionSubscriberDetail,
} from '@/models/subscriptions/SubscriptionSubscriber';

/** The fields of a record that the server takes from a device. */
export const pick = <Record extends object, Field extends keyof Record>(record: Record, ...fields: Field[]) =>
  Object.fromEntries(fields.map(field => [field, record[field]])) as Pick<Record, Field>;

/** How phone numbers and addresses travel: the country as its id, and only what the server keeps. */
export const phoneRecord = ({ country, digits }: PhoneNumber) => ({ countryId: country?.id ?? undefined, digits });

export const addressRecord = (address: Address) => ({
  countryId: address.country?.id ?? undefined,
  ...pick(address, 'city', 'state', 'postalCode', 'firstLine', 'secondLine', 'sublocalities'),
  ...pick(address, 'formatted', 'latitude', 'longitude', 'accuracy'),
});

/** One member of a membership: a person or a vehicle, and who serves it. */
export const memberRecord = (member: SubscriptionSubscriberDetail) =>
  pick(member, 'vehicleId', 'userId', 'assignedBusinessId', 'assignedUserId', 'terminalId');

/** A membership that somebody is about to take, with the coupons that make it cheaper. */
export const membershipRecord = (subscriber: SubscriptionSubscriber, coupons: readonly Coupon[] | null) => ({
  ...pick(subscriber, 'paymentMethodId', 'userId', 'currency'),
  details: (subscriber.details ?? []).map(memberRecord),
  coupons: (coupons ?? []).map(({ id }) => ({ couponId: id })),
});
