/*
 * Checks the rules for memberships on records that `deserialize` builds from plain objects: which
 * belong to a seller, what a member pays, which vehicles count, which membership is picked, and
 * what a verification holds when its lists are missing. The tests share no state, and small
 * helpers leave just the varying fields to each case.
 */
import { formatAmount } from '@/foundation/format/money';
import { User } from '../accounts/User';
import { Currency } from '../places/Currency';
import { MembershipVerificationResult, SubscriptionCode } from './SubscriptionCode';
import { getSubscriptionSubscribers, pickMembership, SubscriptionSubscriber } from './SubscriptionSubscriber';

test('a user has memberships with each seller', () => {
  // Membership 3 has a plan with no seller and 4 has no plan. Neither may turn up for find(null,
  // null), where a bare comparison of null with null would let 3 through.
  const subscriptionSubscribers = [
    { id: 1, subscription: { userId: 4 } },
    { id: 2, subscription: { businessId: 9 } },
    { id: 3, subscription: { userId: null, businessId: null } },
    { id: 4 },
  ];
  const user = new User().deserialize({ subscriptionSubscribers });
  const find = (userId: number | null, businessId: number | null) =>
    getSubscriptionSubscribers(user, userId, businessId).map(({ id }) => id);
  expect([find(4, null), find(4, 9), find(null, null)]).toEqual([[1], [1, 2], []]);
});

test("a member pays their own price, or else the plan's", () => {
  const subscription = { price: 40, currency: Currency.DOP };
  // `json` adds to the membership and not to its plan, so {} falls back to 40 DOP, while an amount
  // of 25 in USD wins over both.
  const amount = (json: object) => new SubscriptionSubscriber().deserialize({ subscription, ...json }).getAmount();
  expect([amount({}), amount({ amount: 25, currency: Currency.USD })]).toEqual([
    formatAmount(Currency.DOP, 40),
    formatAmount(Currency.USD, 25),
  ]);
});

test('only plans for vehicles have some', () => {
  // Just the first detail has a vehicle with an id; the empty vehicle and the person are dropped.
  const details = [{ userVehicle: { id: 1 } }, { userVehicle: {} }, { userId: 3 }];
  const vehicles = (vehicleRequired: boolean) =>
    new SubscriptionSubscriber().deserialize({ subscription: { vehicleRequired }, details }).getVehicles();
  expect([vehicles(true).map(({ id }) => id), vehicles(false)]).toEqual([[1], []]);
});

test('somebody comes with the membership that still gives her something today', () => {
  const held = (id: number, ...left: (number | null)[]) =>
    new SubscriptionSubscriber().deserialize({
      id,
      status: 'active',
      subscription: { items: left.map(remainingToday => ({ remainingToday })) },
    });
  // Membership 1 has 0 left of both items and ranks behind 2, which still has 4 of one.
  expect(pickMembership([held(1, 0, 0), held(2, 0, 4)])?.id).toBe(2);
  // Null is not 0: an item without a count does not make a membership used up.
  expect(pickMembership([held(1, 0), held(2, null)])?.id).toBe(2);
  // Being used up lowers the rank but excludes nothing, so a sole membership is still picked.
  expect(pickMembership([held(1, 0)])?.id).toBe(1);
});

test('a verification without memberships has none', () => {
  const read = (json?: object) => new MembershipVerificationResult().deserialize(json);
  expect(read({ subscriptionCode: { id: 1 }, memberships: {} })).toMatchObject({ card: null, memberships: [] });
  expect(read({ subscriptionCode: { id: 1 } }).subscriptionCode).toBeInstanceOf(SubscriptionCode);
  expect(read()).toEqual(new MembershipVerificationResult());
});
