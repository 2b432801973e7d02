/*
 * Checks that a cash payment is tied to the device profile registered under the identifier in the
 * request body, although the device header names another.
 */
import { openTestRest } from '../rest/testing';

test('what is paid in a browser belongs to that browser, whatever it calls itself', async () => {
  const { ask, records, cafe, member, itemOf } = await openTestRest();
  const tom = member('Tom');
  const headers = { 'x-tandrel-device-id': 'page-7', 'x-tandrel-business-id': String(cafe.id) };
  await ask(tom, 'POST', 'v1/devices/preferences', { identifier: 'browser-1', os: 'web', preferences: {} }, headers);
  const sale = { businessId: cafe.id, products: [{ ...itemOf('Latte'), orderReference: 'a' }] };
  const { id } = await ask(tom, 'POST', 'v1/users/me/orders', sale);
  const payment = { tenders: [{ type: 'cash', amount: 5.4 }] };
  // The order was placed without these headers; the payment carries the same ones as the
  // registration, which is what links it to the profile.
  const { transactions } = await ask(tom, 'POST', `v1/users/me/orders/${id}/pay-cash`, payment, headers);
  const [profile] = records.list('device-profiles', 'system', { identifier: 'browser-1' });
  expect(transactions).toMatchObject([{ deviceProfileId: profile.id }]);
});
