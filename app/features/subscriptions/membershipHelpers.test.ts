/*
 * Checks which name, picture and initials stand for a subscriber, and what is proposed when staff
 * enrol somebody.
 */
import { SubscriptionSubscriber } from '@/models/subscriptions/SubscriptionSubscriber';
import { getOperatorMembershipDefaults, getSubscriberDisplayIdentity } from './membershipHelpers';

const named = { fullName: 'maria lopez' };

// Only the fields named in the third column are compared. A name of blanks counts as none, so the
// customer or the general word takes over.
it.each([
  ['a first name alone', { user: { firstName: 'Ana' } }, { name: 'Ana', source: 'user', sortInitial: 'A' }],
  ['blank names', { user: { firstName: ' ' } }, { name: 'Walk-in customer', source: 'none' }],
  ['a brand without names', { user: { userBrand: { name: 'Studio 4' } } }, { name: 'Studio 4', source: 'user' }],
  [
    'a customer instead',
    { user: { firstName: ' ' }, requestCustomer: named },
    { name: 'maria lopez', sortInitial: 'M' },
  ],
  ['a picture', { user: { firstName: 'Ana', resourceUrl: 'x.png' } }, { image: 'x.png', initials: null }],
])('knows a subscriber with %s', (_, record, expected) => {
  expect(getSubscriberDisplayIdentity(new SubscriptionSubscriber().deserialize(record))).toMatchObject(expected);
});

it('proposes the first payment for the day after the trial, at the same hour', () => {
  // Months count from 0, so this is 20 December; 14 days on is 3 January of the next year.
  const now = new Date(2026, 11, 20, 9, 30);
  expect(getOperatorMembershipDefaults(null, 14, now)).toEqual({
    amount: 0,
    nextPaymentAt: new Date(2027, 0, 3, 9, 30),
  });
  // A negative trial counts as 0 days, which leaves the payment at now.
  expect(getOperatorMembershipDefaults(20, -3, now).nextPaymentAt).toEqual(now);
});
