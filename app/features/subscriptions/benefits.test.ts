/*
 * Fixes the wording of benefits and of what a member has left, and checks how a membership is
 * narrowed to one vehicle. Most cases feed partial records through deserialize and compare the
 * finished text.
 */
import { UserVehicle } from '@/models/customers/UserVehicle';
import { SubscriptionSpecial } from '@/models/subscriptions/Subscription';
import { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { describeLeft, describeSpecial, describeTerms } from './benefits';
import { membershipWithVehicle } from './membershipVehicles';

// In floating point 0.285 × 100 falls just below 28.5 and 0.575 × 100 just below 57.5, so plain
// rounding would give 28 and 58 would be missed as well. A rate of 0.995 already counts as free.
it.each([
  [0.285, 0, '−29%'],
  [0.575, 0, '−58%'],
  [0.995, 0, 'Free'],
  [0, 7.5, '−$7.50'],
  [0, 0, ''],
])('says what is taken off at the rate %d and the value %d', (rate, value, text) => {
  expect(describeTerms({ rate, value }, 'usd')).toBe(text);
});

it('says when an offer holds, with Sunday last', () => {
  // 65 is 64 + 1, two bits and hence two days. A start hour without an end adds no hours.
  const special = new SubscriptionSpecial().deserialize({ days: 65, dayStartHour: '08:00', dayEndHour: '' });
  expect(describeSpecial(special)).toBe('Saturday, Sunday');
  expect(describeSpecial(special.copyWith({ scheduled: false, followingPeriods: 2 }))).toBe('and 2 more periods');
});

it('names the two things of which most is left', () => {
  // W1 has no count and drops out. Of the remaining three, W2 and W0 are named and W3 becomes
  // "+1".
  const items = [2, null, 5, 1].map((remainingPeriod, at) => ({ remainingPeriod, item: { name: `W${at}` } }));
  expect(describeLeft(new SubscriptionSubscriber().deserialize({ subscription: { items } }))).toBe(
    '5 × W2 · 2 × W0 · +1',
  );
});

// Without a count for the period, today's count stands in. None today means tomorrow, unless the
// period is used up too.
it.each([
  [3, 0, '3 × Wash from tomorrow'],
  [null, 0, 'Wash from tomorrow'],
  [null, 1, '1 × Wash'],
  [0, 0, '0 × Wash'],
])('with %s left in the period and %d today it says "%s"', (remainingPeriod, remainingToday, text) => {
  const items = [{ remainingPeriod, remainingToday, item: { name: 'Wash' } }];
  expect(describeLeft(new SubscriptionSubscriber().deserialize({ subscription: { items } }))).toBe(text);
});

it('narrows a membership to one car, and leaves the others to the one in the list', () => {
  const details = [{ vehicleId: 4 }, { vehicleId: 9, userVehicle: { id: 9 } }];
  const membership = new SubscriptionSubscriber().deserialize({ details });
  const narrowed = membershipWithVehicle(membership, new UserVehicle().deserialize({ id: 4 }));
  // The second length shows that the original keeps both details.
  expect([narrowed.details?.length, membership.details?.length]).toEqual([1, 2]);
});
