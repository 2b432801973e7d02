/*
 * Checks how a stored method gathers its registrations with processors, and which checkouts can
 * use it.
 */
import { PaymentMethod } from './PaymentMethod';

const build = (json: object) => new PaymentMethod().deserialize(json);

// Normalizing runs again on each copy; the entry already in the list must keep it from being added
// twice.
test('the latest registration joins the list once, however often the method is copied', () => {
  const method = build({ providerToken: { provider: 'godaddy', merchantId: 7 } });
  const copy = build(JSON.parse(JSON.stringify(build(method))));
  expect(copy.providers).toEqual([{ provider: 'godaddy', merchantId: 7 }]);
});

// An absent merchantId becomes null before the comparison, so it finds the entry already there.
test('a registration without a merchant equals one whose merchant is null', () => {
  const providers = [{ provider: 'godaddy', merchantId: null }];
  expect(build({ providers, providerToken: { provider: 'godaddy' } }).providers).toEqual(providers);
});

// GoDaddy without a merchant id passes even with an empty list, since there is no account to
// match.
test.each([
  [[{ provider: 'godaddy', merchantId: 7 }], 'godaddy', 7, true],
  [[{ provider: 'godaddy', merchantId: 8 }], 'godaddy', 7, false],
  [[{ provider: 'stripe', merchantId: 7 }], 'godaddy', 7, false],
  [[], 'godaddy', 7, false],
  [[], 'godaddy', null, true],
  [[], 'stripe', 7, true],
])('registered with %j, it pays through %s account %p: %p', (providers, processor, merchantId, usable) => {
  const checkoutCard = { onlineCardProcessor: processor, onlineCardMerchantId: merchantId };
  expect(build({ providers }).isUsableFor(checkoutCard)).toBe(usable);
});
